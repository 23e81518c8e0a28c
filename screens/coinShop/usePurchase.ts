import { api } from '@/api/backend';
import { type CoinMovement, readCoinMovements } from '@/member-frame/data/coinShop';
import { useAction } from '@/member-frame/kit/useAction';
import { text } from '@/utils/json';
import { requireSuccess } from '@/utils/reply';

export interface Item {
  id: number;
  name: string;
  /** In diamonds. */
  price: number;
  isPowerup?: boolean;
}

interface Purchase extends Item {
  /** The server's message, if there is one. */
  message?: string;
}

async function buyItem(item: Item): Promise<Purchase> {
  const { id, isPowerup } = item;
  const { message } = requireSuccess(
    await (isPowerup ? api.buyPowerup(id, 1) : api.redeemItem(id)),
  );
  return { ...item, message: text(message) };
}

/**
 * Only counts payments to the shop. Gifts, boosts, orders and expired diamonds may have the same
 * amount.
 */
const isOfShop = ({ type, about }: CoinMovement, { isPowerup, name }: Item): boolean =>
  type === 'redeem_catalog' || (isPowerup === true && type === 'spend' && about.includes(name));

/** Gold and diamonds may have paid together. Then each has its own transaction, so add them up. */
function isPaid(item: Item, fresh: readonly CoinMovement[]): boolean {
  const sums = new Map<string, number>();
  for (const movement of fresh) {
    const { about, amount } = movement;
    if (amount < 0 && isOfShop(movement, item)) sums.set(about, (sums.get(about) ?? 0) - amount);
  }
  return [...sums.values()].includes(item.price);
}

interface Options {
  /** The title of the alert if the server refuses. */
  refused: string;
  failure: string;
  onDone: (purchase: Purchase) => void;
}

export type Buying = ReturnType<typeof usePurchase>;

/**
 * Buys each item only once. If a reply was lost, looks up that purchase before the next one, even
 * if the page was closed.
 */
export function usePurchase({ refused, failure, onDone }: Options) {
  const buying = useAction(buyItem, {
    alert: { refused, failed: 'Error' },
    failure,
    once: {
      name: 'coin purchase',
      describe: ({ name }) => [name, 'bought'],
      list: readCoinMovements,
      match: (newEntries, item) => (isPaid(item, newEntries) ? item : undefined),
      // `match` doesn't find a purchase whose transaction has another type or amount.
      mayMiss: true,
    },
    onDone,
  });
  return {
    /** The item that is being bought. */
    item: buying.runningArgs?.[0],
    run: (item: Item) => void buying.run(item),
  };
}
