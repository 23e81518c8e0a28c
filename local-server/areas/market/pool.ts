import { newId } from '../../kernel/ids';
import { Refusal } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { offersOf } from './offers';
import type { Offer, PoolMove } from './state';

/** What a shop starts with when staff let it in. */
export const LAUNCH_GIFT = 5_000;

export const poolMoves = (world: World, merchantId: number): PoolMove[] =>
  world.state.market.pool.filter((move) => move.merchantId === merchantId);

/** The diamonds with which the shop can still pay for its offers. */
export const poolOf = (world: World, merchantId: number): number =>
  poolMoves(world, merchantId).reduce((sum, { diamonds }) => sum + diamonds, 0);

/** The shop's diamonds have to reach for one member at least. */
export function checkFunds(
  world: World,
  { merchantId, diamonds }: Pick<Offer, 'merchantId' | 'diamonds'>,
): void {
  const left = poolOf(world, merchantId);
  if (left >= diamonds) return;
  const text = `Each redemption takes ${diamonds} diamonds, and the shop’s offer balance has ${left}.`;
  throw new Refusal('balance', text);
}

type Change = Omit<PoolMove, 'id' | 'merchantId' | 'at'> & { id?: number };

/** Gives diamonds to the shop's offers or takes some; offers pause and come back accordingly. */
export function changePool(world: World, merchantId: number, change: Change): PoolMove {
  const move = { id: newId(world), ...change, merchantId, at: world.now() };
  world.state.market.pool.push(move);
  followFunds(world, merchantId);
  return move;
}

function followFunds(world: World, merchantId: number): void {
  const left = poolOf(world, merchantId);
  for (const offer of offersOf(world, merchantId)) {
    if (offer.state === 'live' && offer.diamonds > left) {
      Object.assign(offer, { state: 'paused', outOfFunds: true });
    } else if (offer.state === 'paused' && offer.outOfFunds && offer.diamonds <= left) {
      delete offer.outOfFunds;
      offer.state = 'live';
    }
  }
}
