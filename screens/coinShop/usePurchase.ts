import { api } from '../../api/backend';
import { type CoinMovement, readCoinMovements } from '../../member-frame/data/coinShop';
import { useAction } from '../../member-frame/kit/useAction';
import { text } from '../../utils/json';
import { succeeded } from '../../utils/reply';

export interface Wanted {
  id: number;
  name: string;
  /** In diamonds. */
  price: number;
  isPowerup?: boolean;
}

interface Bought extends Wanted {
  /** The server's words, if it had any. */
  message?: string;
}

async function send(wanted: Wanted): Promise<Bought> {
  const { id, isPowerup } = wanted;
  const { message } = succeeded(await (isPowerup ? api.buyPowerup(id, 1) : api.redeemItem(id)));
  return { ...wanted, message: text(message) };
}

/** What a boost or an order took, or what lapsed, can be just as much. */
const isOfShop = ({ type }: CoinMovement, { isPowerup }: Wanted): boolean =>
  type === 'redeem_catalog' || (isPowerup === true && type === 'spend');

/** Two kinds of diamonds may have paid together, each with a movement of its own. */
function isPaid(wanted: Wanted, fresh: readonly CoinMovement[]): boolean {
  const sums = new Map<string, number>();
  for (const movement of fresh) {
    const { about, amount } = movement;
    if (amount < 0 && isOfShop(movement, wanted)) sums.set(about, (sums.get(about) ?? 0) - amount);
  }
  return [...sums.values()].includes(wanted.price);
}

interface Options {
  /** The title for what the server refused. */
  refused: string;
  failure: string;
  done: (bought: Bought) => void;
}

export type Buying = ReturnType<typeof usePurchase>;

/** Buys once: what has no answer is looked for before anything else is bought, also on a new page. */
export function usePurchase({ refused, failure, done }: Options) {
  const buying = useAction(send, {
    alert: { refused, failed: 'Error' },
    failure,
    once: {
      name: 'coin purchase',
      told: ({ name }) => [name, 'bought'],
      look: readCoinMovements,
      find: (fresh, wanted) => (isPaid(wanted, fresh) ? wanted : undefined),
      // Its movement may be of another kind or sum.
      mayMiss: true,
    },
    done,
  });
  return {
    /** What is being bought. */
    now: buying.sending?.[0],
    run: (wanted: Wanted) => void buying.run(wanted),
  };
}
