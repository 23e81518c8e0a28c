import { DAY, kenyanMonth } from '../../kernel/days';
import type { World } from '../../kernel/world';
import { type Invite, invitesOf } from '../referrals';
import { judgedRounds } from '../rounds/attempts';
import { addCash } from '../wallet';

/** What creators earn with the members who joined by their code. */

export const VESTING_DAYS = 14;

interface Rule {
  /** Paid once for each member who joined. */
  cents: number;
  why: string;
  isDone: (world: World, userId: number) => boolean;
}

const hasPlace = ({ state }: World, userId: number, paid = false) =>
  state.tasks.places.some((place) => place.userId === userId && (!paid || place.state === 'paid'));

const paidPools = ({ state }: World, userId: number) =>
  state.pools.list.filter(
    ({ fee, seats }) => fee > 0 && seats.some((one) => one.userId === userId),
  );

const RULES = {
  pool: {
    cents: 2,
    why: 'Clip conversion: a pool was joined',
    isDone: (world, userId) => paidPools(world, userId).length > 0,
  },
  application: {
    cents: 10,
    why: 'Clip conversion: a task was applied for',
    isDone: (world, userId) => hasPlace(world, userId),
  },
  /** The first paid task makes a member a tasker. */
  tasker: {
    cents: 10,
    why: 'Tasker bounty',
    isDone: (world, userId) => hasPlace(world, userId, true),
  },
} satisfies Record<string, Rule>;

export type Step = keyof typeof RULES;

const STEPS = Object.keys(RULES) as Step[];

/** Notes how far those who joined have come, and pays for what has stood long enough. */
export function followInvites(world: World): void {
  for (const invite of world.state.earn.invites) {
    invite.steps ??= {};
    for (const step of STEPS) {
      const { cents, why, isDone } = RULES[step];
      const reached = invite.steps[step];
      if (!reached) {
        if (isDone(world, invite.userId)) invite.steps[step] = { at: world.now() };
      } else if (!reached.paid && reached.at + VESTING_DAYS * DAY <= world.now()) {
        reached.paid = true;
        addCash(world, invite.by, 'creator', cents, why);
      }
    }
  }
}

/** Cents for some of the steps; what still vests alone when asked for. */
export function earnedBy(world: World, userId: number, steps = STEPS, vesting = false): number {
  const invites = invitesOf(world, userId);
  return steps.reduce((sum, step) => {
    const reached = invites.filter((invite) => {
      const known = invite.steps?.[step];
      return known && !(vesting && known.paid);
    });
    return sum + reached.length * RULES[step].cents;
  }, 0);
}

const taskerAt = ({ steps }: Invite) => steps?.tasker?.at ?? Number.NaN;

/** When each of those whom a member brought became a tasker. */
export const taskerTimes = (world: World, userId: number, from = 0, to = Number.MAX_VALUE) =>
  invitesOf(world, userId)
    .map(taskerAt)
    .filter((at) => at >= from && at < to);

export const taskersOf = (world: World, userId: number, from?: number): number =>
  taskerTimes(world, userId, from).length;

/** Everybody by whose code somebody joined. */
export const inviters = ({ state }: World): number[] => [
  ...new Set(state.earn.invites.map(({ by }) => by)),
];

/** What those who joined by a member's code did this month. */
export function funnelOf(world: World, userId: number) {
  const month = kenyanMonth(world.now());
  const isRecent = (at: number) => kenyanMonth(at) === month;
  const invites = invitesOf(world, userId);
  const count = (of: (invited: number) => number) =>
    invites.reduce((sum, invite) => sum + of(invite.userId), 0);
  const signups = invites.filter(({ at }) => isRecent(at)).length;
  return {
    // Nobody counts visits here, but whoever joined has come by.
    funnel_site_visits: signups,
    funnel_signups: signups,
    funnel_solo_tests: count(
      (id) =>
        judgedRounds(world, id).filter(({ fee, result }) => fee > 0 && isRecent(result.at)).length,
    ),
    funnel_pools_joined: count(
      (id) => paidPools(world, id).filter(({ startsAt }) => isRecent(startsAt)).length,
    ),
    funnel_task_applications: count(
      (id) =>
        world.state.tasks.places.filter(({ userId: by, at }) => by === id && isRecent(at)).length,
    ),
  };
}

/** Who joined by whose code, and has done a paid task since. */
const SEEDED: [by: number, taskers: number[]][] = [
  [103, [108, 109, 110, 111]],
  [106, [112, 113]],
  [104, [114]],
];

export function seedTaskers(world: World): void {
  const { invites } = world.state.earn;
  const steps = () => ({ application: { at: world.now() }, tasker: { at: world.now() } });
  for (const [by, taskers] of SEEDED) {
    for (const userId of taskers) invites.push({ by, userId, at: world.now(), steps: steps() });
  }
  const first = invites.find((invite) => invite.by === 11);
  if (first) first.steps = steps();
}
