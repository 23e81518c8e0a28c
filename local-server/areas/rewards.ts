/*
 * Lists the membership tiers and works out which one a member holds now. Memberships are rows in
 * the world's state with an end time, so an expired one needn't be removed: the lookup skips it.
 * The route sends the full list with the caller's tier, task cash and diamonds.
 */
import { area } from '../kernel/area';
import { DAY } from '../kernel/days';
import { member, type RpcRoutes } from '../kernel/routes';
import type { World } from '../kernel/world';
import { balanceOf } from './diamonds';
import { potOf } from './wallet';

/**
 * Free must stay first, because `tierOf` falls back to the first entry. `as const` keeps the codes
 * as literal types, from which `TierCode` is built.
 */
export const TIERS = [
  {
    code: 'free',
    name: 'Free',
    price_usd: 0,
    price_kes: 0,
    is_free: true,
    is_popular: false,
    features: ['Chat and events', 'Diamonds and offers', 'Starter courses'],
    feature_rows: [
      { text: 'Chat and events', included: true },
      { text: 'Diamonds and offers', included: true },
      { text: 'Starter courses', included: true },
      { text: 'Standard tasks', included: false },
    ],
  },
  {
    code: 'standard',
    name: 'Standard',
    price_usd: 3,
    price_kes: 390,
    is_free: false,
    is_popular: true,
    features: ['Everything in Free', 'Standard tasks', 'All skills courses', 'The agent pathway'],
  },
  {
    code: 'premium',
    name: 'Premium',
    price_usd: 8,
    price_kes: 1040,
    is_free: false,
    is_popular: false,
    features: ['Everything in Standard', 'Help from a mentor'],
  },
] as const;

export type TierCode = (typeof TIERS)[number]['code'];

declare module '../kernel/world' {
  interface State {
    /** `purchase` is the payment that began it. */
    memberships: { userId: number; tier: TierCode; endsAt: number; purchase?: number }[];
  }
}

/**
 * A membership that ends exactly now no longer counts. Without a running one, the code is
 * undefined and matches no tier, which gives Free. If two run at once, the earlier row wins,
 * whatever its tier.
 */
export function tierOf(world: World, userId: number): (typeof TIERS)[number] {
  const held = world.state.memberships.find(
    (known) => known.userId === userId && known.endsAt > world.now(),
  );
  return TIERS.find((tier) => tier.code === held?.tier) ?? TIERS[0];
}

const routes: RpcRoutes = {
  '/api/v1/membership/tiers': member(({ world, caller }) => {
    const { code, name } = tierOf(world, caller.id);
    return {
      ok: true,
      tiers: TIERS,
      current: { code, name },
      earnings: {
        cash_usd: potOf(world, caller.id, 'task') / 100,
        diamonds: balanceOf(world, caller.id).total,
      },
    };
  }),
};

export default area({
  seed: (now) => ({ memberships: [{ userId: 11, tier: 'standard', endsAt: now + 20 * DAY }] }),
  routes,
});
