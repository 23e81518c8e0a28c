/*
 * Tells which membership an account has now and which tiers it is shown. A membership that has
 * ended stays in the list but is passed over by its end time, so the account falls back to the
 * free tier without any clean-up. The route builds on `tierOf` and adds what the member has
 * earned.
 */
import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { balanceOf } from './diamonds';
import { potOf } from './wallet';

/**
 * The free tier has to stay first, as `tierOf` falls back to it.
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
] as const;

/** No longer on sale, but members who have it keep it until it ends. */
const PREMIUM = {
  code: 'premium',
  name: 'Premium',
  price_usd: 8,
  price_kes: 1040,
  is_free: false,
  is_popular: false,
  features: ['Everything in Standard'],
} as const;

export type Tier = (typeof TIERS)[number] | typeof PREMIUM;

interface Membership {
  userId: number;
  tier: Tier['code'];
  endsAt: number;
  boughtAt: number;
  /** The payment for it. */
  purchase?: number;
  /** The last notification about its end that was sent. */
  told?: 'soon' | 'ended';
}

declare module '@/local-server/kernel/world' {
  interface State {
    memberships: Membership[];
  }
}

/**
 * At the very moment of `endsAt` it is over. If several are still running, the first in the list
 * counts.
 */
export const membershipOf = ({ state, now }: World, userId: number): Membership | undefined =>
  state.memberships.find((one) => one.userId === userId && one.endsAt > now());

export function tierOf(world: World, userId: number): Tier {
  const code = membershipOf(world, userId)?.tier;
  // Premium is searched too, as it isn't in `TIERS`; without it those members would appear as
  // free.
  return [...TIERS, PREMIUM].find((tier) => tier.code === code) ?? TIERS[0];
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/membership/tiers': member(({ world, caller }) => {
    // This is one of the constants themselves and not a copy, so it can be compared with `PREMIUM`
    // below to decide whether that tier is listed.
    const current = tierOf(world, caller.id);
    const { code, name } = current;
    return {
      ok: true,
      tiers: current === PREMIUM ? [...TIERS, PREMIUM] : TIERS,
      current: { code, name },
      earnings: {
        cash_usd: potOf(world, caller.id, 'task') / 100,
        diamonds: balanceOf(world, caller.id).total,
      },
    };
  }),
};

/**
 * Account 11 starts ten days into a Standard membership of thirty.
 */
export default area({
  seed: (now) => ({
    memberships: [
      { userId: 11, tier: 'standard', boughtAt: now - 10 * DAY, endsAt: now + 20 * DAY },
    ],
  }),
  rpcRoutes,
});
