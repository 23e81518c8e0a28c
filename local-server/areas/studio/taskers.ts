import { addDiamonds } from '@/local-server/areas/diamonds';
import { type Invite, invitesOf } from '@/local-server/areas/referrals';
import { judgedRounds } from '@/local-server/areas/rounds/attempts';
import { addCash } from '@/local-server/areas/wallet';
import { DAY, kenyanMonth } from '@/local-server/kernel/days';
import { extraFields } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';

/** What creators earn from members who joined with their code. */

export const VESTING_DAYS = 14;

/** The ledger type of Gold for clips, and for members who joined. */
export const GOLD_TYPE = 'earn_clip';

/** Pays Gold for a clip or a proof, and notes there how much it was. */
export function payGold(
  world: World,
  work: { ownerId: number; gold?: number },
  amount: number,
  why: string,
): void {
  addDiamonds(world, work.ownerId, amount, why, { bucket: 'promo', type: GOLD_TYPE });
  work.gold = (work.gold ?? 0) + amount;
}

interface Rule {
  /** Paid once for each member who joined: Gold at once, cash after the vesting time. */
  cents?: number;
  gold?: number;
  why: string;
  isDone: (world: World, userId: number) => boolean;
}

const hasPlace = ({ state }: World, userId: number) =>
  state.tasks.places.some((place) => place.userId === userId);

const hasBeenPaid = ({ state }: World, userId: number) =>
  state.tasks.activities.some((work) => work.userId === userId && work.paidAt !== undefined);

const enteredPools = ({ state }: World, userId: number) =>
  state.pools.list.filter(
    ({ fee, seats }) => fee > 0 && seats.some((one) => one.userId === userId),
  );

const RULES = {
  // This server doesn't count visits, but everyone who joined has visited.
  visit: { gold: 1, why: 'Somebody visited with your code', isDone: () => true },
  signup: { gold: 10, why: 'Somebody joined with your code', isDone: () => true },
  test: {
    gold: 2,
    why: 'Somebody who joined with your code played a paid quiz',
    isDone: (world, userId) => judgedRounds(world, userId).some(({ fee }) => fee > 0),
  },
  pool: {
    cents: 2,
    why: 'Clip conversion: a pool was joined',
    isDone: (world, userId) => enteredPools(world, userId).length > 0,
  },
  application: {
    cents: 10,
    why: 'Clip conversion: a task was applied for',
    isDone: hasPlace,
  },
  /** The first paid task makes a member a tasker. */
  tasker: {
    cents: 10,
    why: 'Tasker bounty',
    isDone: hasBeenPaid,
  },
} satisfies Record<string, Rule>;

type Step = keyof typeof RULES;

const STEPS = Object.keys(RULES) as Step[];

const ruleOf = (step: Step): Rule => RULES[step];

/** Notes which steps the members who joined have reached, and pays for them. */
export function payInviteSteps(world: World): void {
  for (const invite of world.state.earn.invites) {
    invite.steps ??= {};
    for (const step of STEPS) {
      const { cents = 0, gold = 0, why, isDone } = ruleOf(step);
      const progress = invite.steps[step];
      if (!progress) {
        if (!isDone(world, invite.userId)) continue;
        invite.steps[step] = { at: world.now() };
        if (gold) addDiamonds(world, invite.by, gold, why, { bucket: 'promo', type: GOLD_TYPE });
      } else if (cents && !progress.paid && progress.at + VESTING_DAYS * DAY <= world.now()) {
        progress.paid = true;
        addCash(world, invite.by, 'creator', cents, why);
      }
    }
  }
}

/**
 * Returns the cents that were earned with some of the steps. With `onlyUnpaid`, only those not paid
 * out yet.
 */
export function earnedBy(world: World, userId: number, steps = STEPS, onlyUnpaid = false): number {
  const invites = invitesOf(world, userId);
  return steps.reduce((sum, step) => {
    const matches = invites.filter((invite) => {
      const entry = invite.steps?.[step];
      return entry && !(onlyUnpaid && entry.paid);
    });
    return sum + matches.length * (ruleOf(step).cents ?? 0);
  }, 0);
}

const taskerAt = ({ steps }: Invite) => steps?.tasker?.at ?? Number.NaN;

/** Returns when each of the members who joined with this member's code became a tasker. */
export const taskerTimes = (world: World, userId: number, from = 0, to = Number.MAX_VALUE) =>
  invitesOf(world, userId)
    .map(taskerAt)
    .filter((at) => at >= from && at < to);

export const taskersOf = (world: World, userId: number, from?: number): number =>
  taskerTimes(world, userId, from).length;

/**
 * Returns how many of the members who joined with this member's code in a certain time have become
 * taskers.
 */
export const joinedTaskers = (world: World, userId: number, from: number, to: number): number =>
  invitesOf(world, userId).filter(({ at, steps }) => at >= from && at < to && steps?.tasker).length;

/** Returns everyone whose code somebody has used to join. */
export const inviters = ({ state }: World): number[] => [
  ...new Set(state.earn.invites.map(({ by }) => by)),
];

/**
 * Returns how many members who joined with this member's code reached each step this month, and
 * what that paid.
 */
export function funnelOf(world: World, userId: number) {
  const month = kenyanMonth(world.now());
  const invites = invitesOf(world, userId);
  const count = (step: Step): number =>
    invites.filter(({ steps }) => {
      const at = steps?.[step]?.at;
      return at !== undefined && kenyanMonth(at) === month;
    }).length;
  const goldFor = (step: Step) => count(step) * (ruleOf(step).gold ?? 0);
  const dollarsFor = (step: Step) => (count(step) * (ruleOf(step).cents ?? 0)) / 100;
  return {
    funnel_site_visits: count('visit'),
    funnel_signups: count('signup'),
    funnel_solo_tests: count('test'),
    funnel_pools_joined: count('pool'),
    funnel_task_applications: count('application'),
    ...extraFields({
      funnel_paid: {
        site_visits: goldFor('visit'),
        signups: goldFor('signup'),
        solo_tests: goldFor('test'),
        pools_joined: dollarsFor('pool'),
        task_applications: dollarsFor('application'),
      },
    }),
  };
}

/** Members who joined with somebody's code, and have since done a paid task. */
const SEEDED_TASKERS: [by: number, taskers: number[]][] = [
  [103, [108, 109, 110, 111]],
  [106, [112, 113]],
  [104, [114]],
];

/**
 * Adds what the seeded members who joined have done. Nobody gets Gold for it, as it would have
 * expired or been spent by now.
 */
export function seedTaskers(world: World): void {
  const { invites } = world.state.earn;
  const joinSteps = (at: number) => ({ visit: { at }, signup: { at }, test: { at } });
  const workSteps = () => ({ application: { at: world.now() }, tasker: { at: world.now() } });
  for (const invite of invites) invite.steps = joinSteps(invite.at);
  const firstInvite = invites.find((invite) => invite.by === 11);
  if (firstInvite) firstInvite.steps = { ...firstInvite.steps, ...workSteps() };
  for (const [inviterId, taskerIds] of SEEDED_TASKERS) {
    for (const userId of taskerIds) {
      const at = world.now();
      invites.push({ by: inviterId, userId, at, steps: { ...joinSteps(at), ...workSteps() } });
    }
  }
}
