import { api } from '../../api/backend';
import { number, text, type Wire } from '../../utils/json';
import { rowsIn, rowsOf } from './unwrap';

/** What the coin shop sells for diamonds. */
export interface ShopItem {
  /** 0 for one that can't be bought. */
  id: number;
  name: string;
  icon: string;
  about: string;
  /** A second text that some items carry. */
  sub: string;
  /** Of a gift it is the rarity. */
  category: string;
  price: number;
}

/** The pages read an item's price under different names: each says how. */
export async function readShopItems(
  priceOf: (sent: Wire) => unknown,
  category?: string,
): Promise<ShopItem[]> {
  return rowsOf(await api.getCoinShopItems(category), 'items').map((sent) => ({
    id: number(sent.id),
    name: text(sent.name),
    icon: text(sent.icon),
    about: text(sent.description),
    sub: text(sent.sub),
    category: text(sent.category),
    price: number(priceOf(sent)),
  }));
}

/** The ids of what the member has bought for good. */
export async function readOwnedItems(): Promise<number[]> {
  return rowsIn(await api.getMyShopItems(), 'items').map(({ id }) => number(id));
}

/** One movement of the coin wallet. */
export interface CoinMovement {
  id: string;
  /** Such as "redeem_catalog"; empty when it is of no kind. */
  type: string;
  about: string;
  /** Below 0 for diamonds that left. */
  amount: number;
}

/** More than a member moves while one purchase has no answer. */
const LATEST = 50;

/** The newest first. */
export async function readCoinMovements(): Promise<CoinMovement[]> {
  const reply = await api.getCoinTransactions(LATEST);
  const alike = new Map<string, number>();
  // Counted from the oldest on, so that a new one changes no other's name.
  const named = rowsIn(reply, 'transactions')
    .reverse()
    .map(({ id, type, date, description, is_promo, amount }) => {
      const name = [date, description, is_promo, amount].map(String).join(' ');
      const count = (alike.get(name) ?? 0) + 1;
      alike.set(name, count);
      return {
        id: text(id) || `${name} ${count}`,
        type: text(type),
        about: text(description),
        amount: number(amount),
      };
    });
  return named.reverse();
}
