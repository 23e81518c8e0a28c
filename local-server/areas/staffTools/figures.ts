/*
 * Computes staff figures from the world's state at the time of the call; nothing is cached or
 * written back. Finished rounds feed stakesOf, whose totals serve the operations panel, the payout
 * ratio and the coin economy alike, so a change there moves all three. Money is added up in cents
 * and converted when the reply is built. Diamonds are counted from the ledger entries, where a
 * positive amount came in and a negative one went out.
 */
import { members } from '@/local-server/areas/accounts';
import type { Entry } from '@/local-server/areas/diamonds';
import { dollars, FLOORS, inShillings, POTS, potOf } from '@/local-server/areas/wallet';
import { DAY, kenyanDay, kenyanMidnight } from '@/local-server/kernel/days';
import type { World } from '@/local-server/kernel/world';

/** The figures on the operator's panel, counted from what members have done. */

const sumOf = <T>(rows: readonly T[], value: (row: T) => number): number =>
  rows.reduce((sum, row) => sum + value(row), 0);

/**
 * Keeps one decimal, so 66.666 becomes 66.7. A division by zero gives NaN or Infinity, which
 * become 0 here, so callers needn't check for empty lists.
 */
const rounded = (ratio: number): number =>
  Number.isFinite(ratio) ? Math.round(ratio * 10) / 10 : 0;

/**
 * Rounds without a result drop out. Putting the checked result back into the copy tells the type
 * checker that it is present.
 */
const finishedRounds = ({ state }: World) =>
  state.rounds.attempts.flatMap(({ result, ...round }) => (result ? { ...round, result } : []));

/** In cents. */
function stakesOf(world: World) {
  // Free rounds would add payouts without a stake and so inflate the percentage.
  const paidRounds = finishedRounds(world).filter(({ fee }) => fee > 0);
  const jackpots = sumOf(paidRounds, ({ result }) => result.jackpot);
  // A diamond is worth a cent.
  const payouts = jackpots + sumOf(paidRounds, ({ result }) => result.diamonds);
  const stakes = sumOf(paidRounds, ({ fee }) => fee);
  // With 200 cents staked, 100 won as jackpots and 50 diamonds given, payouts are 150 and the
  // percentage is 75.
  return { paidRounds, jackpots, payouts, stakes, percent: rounded((100 * payouts) / stakes) };
}

export function operations(world: World) {
  const { earn, gifts } = world.state;
  const today = kenyanDay(world.now());
  const accounts = members(world);
  const invitedIds = new Set(earn.invites.map(({ userId }) => userId));
  // Counted among the current accounts rather than taken from the size of the set, so that
  // direct_paid, the remainder, can't fall below zero.
  const invitedCount = accounts.filter(({ id }) => invitedIds.has(id)).length;
  const { paidRounds, stakes, jackpots } = stakesOf(world);
  const playerCount = new Set(paidRounds.map(({ userId }) => userId)).size;
  const countAt = (cents: number) => paidRounds.filter(({ fee }) => fee === cents).length;
  // One row for each pair of member and pot, because the floor is compared with each pot by
  // itself, not with the member's sum.
  const pots = accounts.flatMap(({ id }) =>
    POTS.map((pot) => ({ balance: potOf(world, id, pot), floor: FLOORS[pot] })),
  );
  return {
    success: true,
    signups: {
      total: accounts.length,
      today: accounts.filter(({ joinedAt }) => kenyanDay(joinedAt) === today).length,
      guest_free: 0,
      share_gift: invitedCount,
      direct_paid: accounts.length - invitedCount,
    },
    plays: {
      total_paid: paidRounds.length,
      today_paid: paidRounds.filter(({ result }) => kenyanDay(result.at) === today).length,
      paying_users: playerCount,
      plays_per_paying_user: rounded(paidRounds.length / playerCount),
      tier_50: countAt(50),
      tier_100: countAt(100),
      tier_200: countAt(200),
    },
    burn: {
      stakes_in: dollars(stakes),
      challenge_payouts: dollars(jackpots),
      trust_payouts_total: 0,
      net: dollars(stakes - jackpots),
    },
    // Members can't withdraw this yet.
    trapped_wallet: dollars(sumOf(pots, ({ balance, floor }) => (balance < floor ? balance : 0))),
    gifts: {
      sent: gifts.length,
      claimed: gifts.filter(({ state }) => state === 'claimed').length,
    },
  };
}

export function payoutRatio(world: World) {
  const { stakes, payouts, percent } = stakesOf(world);
  return {
    success: true,
    blended_rtp: percent,
    total_stakes: inShillings(stakes),
    total_payouts: inShillings(payouts),
  };
}

/** A sample: the local server isn't told who installs the app from the browser. */
export const INSTALLS = {
  success: true,
  total_installs: 19,
  today: 1,
  this_week: 4,
  unique_users: 14,
  anonymous_installs: 5,
};

export function coinEconomy(world: World) {
  const now = world.now();
  const entries = world.state.diamonds.entries.filter(
    ({ bucket }) => bucket === 'earned' || bucket === 'promo',
  );
  const balance = sumOf(entries, ({ amount }) => amount);
  const promo = sumOf(entries, ({ bucket, amount }) => (bucket === 'promo' ? amount : 0));
  const holders = new Set(entries.filter(({ left }) => left > 0).map(({ userId }) => userId));
  /** Returns how many diamonds came in (1) or went out (-1). */
  const flow = (sign: 1 | -1) => {
    // Math.max drops the movements of the other direction: with sign -1, an amount of -30 counts
    // as 30 and an amount of 20 as 0.
    const since = (start: number) =>
      sumOf(entries, ({ amount, at }) => (at >= start ? Math.max(0, sign * amount) : 0));
    return {
      today: since(kenyanMidnight(kenyanDay(now))),
      week: since(now - 7 * DAY),
      month: since(now - 30 * DAY),
      lifetime: since(0),
    };
  };
  const [faucet, sink] = [flow(1), flow(-1)];
  const sumSpent = (isKind: (entry: Entry) => boolean) =>
    sumOf(entries, (entry) => (entry.amount < 0 && isKind(entry) ? -entry.amount : 0));
  const rounds = finishedRounds(world);
  // With 20 promo diamonds in a balance of 100 this is 20 and raises the alert; exactly 15
  // doesn't. Without entries it is NaN, which is not above 15, so there is no alert.
  const percent = Math.round((100 * promo) / balance);
  return {
    success: true,
    alerts: percent > 15 ? [{ level: 'warning', msg: `Gold is ${percent}% of all diamonds.` }] : [],
    circulation: {
      total_balance: balance,
      total_earned: balance - promo,
      total_promo: promo,
      active_wallets: holders.size,
      total_wallets: members(world).length,
    },
    faucet,
    sink,
    rtp: {
      value_rtp_pct: stakesOf(world).percent,
      avg_coins_per_play: rounded(sumOf(rounds, ({ result }) => result.diamonds) / rounds.length),
      total_plays: rounds.length,
    },
    redemptions: {
      catalog: sumSpent(({ type }) => type === 'redeem_catalog'),
      cash: sumSpent(({ type }) => type === 'redeem_cash'),
      voucher: sumOf(world.state.redemptions.made, ({ state, diamonds }) =>
        state === 'confirmed' ? diamonds : 0,
      ),
      expired: sumSpent(({ type }) => type === undefined),
    },
    faucet_sink_ratio: sink.week > 0 ? rounded(faucet.week / sink.week) : 'N/A',
  };
}
