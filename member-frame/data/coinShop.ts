import { api } from '@/api/backend';
import { number, text, type Wire } from '@/utils/json';
import { rowsIn, rowsOf } from './unwrap';

/** What the coin shop sells for diamonds. */
export interface ShopItem {
  /** 0 if the item can't be bought. */
  id: number;
  name: string;
  icon: string;
  about: string;
  /** A second text that some items have. */
  sub: string;
  /** For a gift, its rarity. */
  category: string;
  price: number;
}

/**
 * Returns the shop's items. Each page reads the price from a different field, so it passes
 * `priceOf`.
 */
export async function readShopItems(
  priceOf: (data: Wire) => unknown,
  category?: string,
): Promise<ShopItem[]> {
  return rowsOf(await api.getCoinShopItems(category), 'items').map((data) => ({
    id: number(data.id),
    name: text(data.name),
    icon: text(data.icon),
    about: text(data.description),
    sub: text(data.sub),
    category: text(data.category),
    price: number(priceOf(data)),
  }));
}

/** Returns the ids of the items that the member owns permanently. */
export async function readOwnedItems(): Promise<number[]> {
  return rowsIn(await api.getMyShopItems(), 'items').map(({ id }) => number(id));
}

/** A transaction of the coin wallet. */
export interface CoinMovement {
  id: string;
  /** Such as "redeem_catalog", or "". */
  type: string;
  about: string;
  /** Negative if diamonds left the wallet. */
  amount: number;
}

/** Enough transactions to find a purchase whose reply was lost. */
const LATEST_COUNT = 50;

/** Returns the newest transactions first. */
export async function readCoinMovements(): Promise<CoinMovement[]> {
  const reply = await api.getCoinTransactions(LATEST_COUNT);
  const counts = new Map<string, number>();
  // Counts equal transactions from the oldest, so that a new one doesn't change the ids of the
  // others.
  const transactions = rowsIn(reply, 'transactions')
    .reverse()
    .map(({ id, type, date, description, is_promo, amount }) => {
      const name = [date, description, is_promo, amount].map(String).join(' ');
      const count = (counts.get(name) ?? 0) + 1;
      counts.set(name, count);
      return {
        id: text(id) || `${name} ${count}`,
        type: text(type),
        about: text(description),
        amount: number(amount),
      };
    });
  return transactions.reverse();
}
