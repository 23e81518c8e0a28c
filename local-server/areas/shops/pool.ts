import { newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { offersOf } from './offers';
import type { Offer, PoolMove } from './state';

/** The diamonds that a shop gets when staff approve it. */
export const LAUNCH_GIFT = 5_000;

export const poolMoves = (world: World, merchantId: number): PoolMove[] =>
  world.state.market.pool.filter((move) => move.merchantId === merchantId);

/** Returns the shop's offer balance: the diamonds that can still pay for its offers. */
export const poolOf = (world: World, merchantId: number): number =>
  poolMoves(world, merchantId).reduce((sum, { diamonds }) => sum + diamonds, 0);

/** Throws if the offer balance doesn't cover even one redemption. */
export function checkFunds(
  world: World,
  { merchantId, diamonds }: Pick<Offer, 'merchantId' | 'diamonds'>,
): void {
  const left = poolOf(world, merchantId);
  if (left >= diamonds) return;
  const text = `Each redemption takes ${diamonds} diamonds, and the shop’s offer balance has ${left}.`;
  throw new Refusal('balance', text);
}

type PoolChange = Omit<PoolMove, 'id' | 'merchantId' | 'at'> & { id?: number };

/**
 * Adds diamonds to a shop's offer balance or takes some. Its offers pause or resume accordingly.
 */
export function changePool(world: World, merchantId: number, change: PoolChange): PoolMove {
  const move = { id: newId(world), ...change, merchantId, at: world.now() };
  world.state.market.pool.push(move);
  pauseOrResumeOffers(world, merchantId);
  return move;
}

function pauseOrResumeOffers(world: World, merchantId: number): void {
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
