/*
 * Sells a boost that puts a profile first in lists, and counts how often that profile is seen and
 * opened. Boosts stay in the world state after they end, and whether one is running follows only
 * from comparing its end with the world's clock. The routes take the payment, whereas boostProfile
 * itself charges nothing.
 */
import { area } from '@/local-server/kernel/area';
import { HOUR } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { isFirstToday } from '@/local-server/kernel/limits';
import { idParam } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { balanceOf, payDiamonds } from './diamonds';

/**
 * In diamonds. The balance it is compared with includes the promotional ones, which the app calls
 * gold.
 */
const COST = 60;
const HOURS = 24;
const PLACEMENT = 'Your profile is shown first when members look for people.';

interface Boost {
  id: number;
  userId: number;
  endsAt: number;
  /** How many members saw the profile in a list, and how many opened it. Each counts once a day. */
  shown: number;
  opened: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    boosts: Boost[];
  }
}

/**
 * A boost that ends at this very moment is already over. There is at most one running boost for
 * each member, because boostProfile extends it instead of adding another.
 */
const runningBoost = (world: World, userId: number): Boost | undefined =>
  world.state.boosts.find((boost) => boost.userId === userId && boost.endsAt > world.now());

export const isBoosted = (world: World, userId: number): boolean =>
  runningBoost(world, userId) !== undefined;

export function countBoostEvent(
  world: World,
  userId: number,
  viewerId: number,
  event: 'shown' | 'opened',
): void {
  const boost = runningBoost(world, userId);
  // The key holds the boost, the event and the viewer, so seeing and opening count separately and
  // a new boost starts its own count. Nothing is noted for profiles without a boost.
  if (boost && isFirstToday(world, `boost ${boost.id} ${event} by ${viewerId}`)) boost[event] += 1;
}

/** Puts members with a boost first, and keeps the order otherwise. */
export const boostedFirst = (world: World, accounts: readonly Account[]): Account[] =>
  [true, false].flatMap((hasBoost) =>
    accounts.filter(({ id }) => isBoosted(world, id) === hasBoost),
  );

/** Boosts a profile for a day. If it is already boosted, the boost lasts a day longer. */
export function boostProfile(world: World, userId: number): void {
  const currentBoost = runningBoost(world, userId);
  // A boost with 5 hours left then ends in 29 hours. Without one, the day starts now.
  const endsAt = (currentBoost?.endsAt ?? world.now()) + HOURS * HOUR;
  if (currentBoost) currentBoost.endsAt = endsAt;
  else world.state.boosts.push({ id: newId(world), userId, endsAt, shown: 0, opened: 0 });
}

const rpcRoutes: RpcRoutes = {
  '/boost/check-profile': member(({ world, caller }) => {
    // With a total of 45, the member is 15 short. With 80, the shortfall is 0 rather than
    // negative.
    const { earned, promo, total } = balanceOf(world, caller.id);
    const isRunning = isBoosted(world, caller.id);
    return {
      success: true,
      cost: COST,
      duration_hours: HOURS,
      placement: PLACEMENT,
      gold: promo,
      diamonds: earned,
      payable: total,
      eligible: !isRunning,
      reason: isRunning ? 'Your profile is already boosted.' : '',
      affordable: total >= COST,
      short_by: Math.max(0, COST - total),
    };
  }),

  '/boost/profile-ajax': member(({ world, caller }) => {
    // Members can't extend a running boost here, although boostProfile could do so.
    if (isBoosted(world, caller.id)) throw new Refusal('Your profile is already boosted.');
    // Payment comes first, so that no boost is stored if it throws.
    payDiamonds(world, caller.id, COST, 'Profile boost', { withBonus: true });
    boostProfile(world, caller.id);
    // Read again after the payment, so that the app gets the new balance.
    const { earned, promo } = balanceOf(world, caller.id);
    return { success: true, duration_hours: HOURS, cost: COST, gold: promo, diamonds: earned };
  }),

  '/boost/my-boosts': member(({ world, caller }) => ({
    success: true,
    boosts: world.state.boosts
      .filter(({ userId }) => userId === caller.id)
      .map(({ id, endsAt, shown, opened }) => ({
        id,
        type: 'profile',
        is_active: endsAt > world.now(),
        impressions: shown,
        clicks: opened,
        end: toServerTime(endsAt),
      })),
  })),

  '/boost/cancel-ajax': member(({ world, caller }, params) => {
    const boost = runningBoost(world, caller.id);
    // If no boost is running, the left side is undefined and matches no id, so the request is
    // refused.
    if (boost?.id !== idParam(params, 'boost_id')) throw new Refusal('This boost is over.');
    // Ends the boost at once but keeps it in the list of the member's boosts. No diamonds are paid
    // back here.
    boost.endsAt = world.now();
    return { success: true };
  }),
};

export default area({ seed: () => ({ boosts: [] }), rpcRoutes });
