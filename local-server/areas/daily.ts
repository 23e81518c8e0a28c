import { area } from '../kernel/area';
import { kenyanDay } from '../kernel/days';
import { member, Refusal, type RpcRoutes } from '../kernel/routes';
import type { World } from '../kernel/world';
import { boost } from './boosts';
import { giveRareBorder } from './coinShop';
import { addDiamonds } from './diamonds';
import { giveBox } from './giftBoxes';
import { hasPractised, judgedRounds } from './rounds/attempts';
import { PRACTICE } from './rounds/configs';

/** Bonus diamonds for each day of a week of claims, before the streak multiplies them. */
const LADDER = [100, 100, 150, 150, 200, 250, 500] as const;
/** What certain days of a streak pay besides, in bonus diamonds. */
const MILESTONES: Readonly<Record<number, number | undefined>> = { 7: 150, 14: 400, 30: 2_000 };
/** It brings a freeze and a gift box too. */
const FREEZE_DAY = 7;
const BOOST_DAY = 14;
const BORDER_DAY = 30;
const CYCLE = 30;
/** For all tasks of a day. */
const ALL_DONE = 50;

interface Claim {
  userId: number;
  /** By the Kenyan calendar. */
  day: number;
  /** The day of the streak that it made. */
  step: number;
  coins: number;
}

declare module '../kernel/world' {
  interface State {
    daily: {
      claims: Claim[];
      /** Days without a claim that break no streak. */
      frozen: { userId: number; day: number }[];
      /** Tasks that were paid; "all" is the bonus for the last one. */
      paid: { userId: number; day: number; task: string }[];
      /** Rounds that were finished before have brought what they bring. */
      heardAt?: number;
    };
  }
}

interface Task {
  code: string;
  name: string;
  about: string;
  reward: number;
  isDone(world: World, userId: number, day: number): boolean;
}

const roundsOn = (world: World, userId: number, day: number) =>
  judgedRounds(world, userId).filter(({ result }) => kenyanDay(result.at) === day);

const TASKS: readonly Task[] = [
  {
    code: 'claim',
    name: 'Claim your daily reward',
    about: 'It grows with every day in a row.',
    reward: 0,
    isDone: (world, userId, day) => claimsOf(world, userId).some((claim) => claim.day === day),
  },
  {
    code: 'play',
    name: 'Finish a quiz round',
    about: 'Today’s challenge counts, and any solo quiz.',
    reward: 10,
    isDone: (world, userId, day) => roundsOn(world, userId, day).length > 0,
  },
  {
    code: 'right',
    name: 'Answer 10 questions right',
    about: 'All rounds of today count together.',
    reward: 20,
    isDone: (world, userId, day) =>
      roundsOn(world, userId, day).reduce((sum, { result }) => sum + result.score, 0) >= 10,
  },
];

const claimsOf = (world: World, userId: number): Claim[] =>
  world.state.daily.claims.filter((claim) => claim.userId === userId);

const isFrozen = (world: World, userId: number, day: number): boolean =>
  world.state.daily.frozen.some((one) => one.userId === userId && one.day === day);

/** One is earned with every seventh day of a cycle; each is used once. */
function freezesOf(world: World, userId: number): number {
  const earned = claimsOf(world, userId).filter(({ step }) => inCycle(step) === FREEZE_DAY);
  return earned.length - world.state.daily.frozen.filter((one) => one.userId === userId).length;
}

/** Uses up a freeze, if there is one. */
function freeze(world: World, userId: number, day: number): boolean {
  if (freezesOf(world, userId) < 1) return false;
  world.state.daily.frozen.push({ userId, day });
  return true;
}

/**
 * The claim that a streak still stands on: yesterday's, or an earlier one over frozen days. A day
 * that was missed is frozen here, while there are freezes left.
 */
function standing(world: World, userId: number, today: number): Claim | undefined {
  const last = claimsOf(world, userId).at(-1);
  if (!last) return undefined;
  for (let day = last.day + 1; day < today; day += 1) {
    if (!isFrozen(world, userId, day) && !freeze(world, userId, day)) return undefined;
  }
  return last;
}

/** Days in a row with a claimed reward. */
export const streakOf = (world: World, userId: number): number =>
  standing(world, userId, kenyanDay(world.now()))?.step ?? 0;

export const bestStreak = (world: World, userId: number): number =>
  Math.max(0, ...claimsOf(world, userId).map(({ step }) => step));

function payGold(world: World, userId: number, amount: number, why: string, type: string): void {
  addDiamonds(world, userId, amount, why, { bucket: 'promo', type });
}

/** Grows with the days in a row up to twice the reward, and has one decimal, as pages show it. */
const multiplierFor = (streak: number): number =>
  Number((1 + Math.min(streak, CYCLE) / CYCLE).toFixed(1));

const rewardFor = (step: number): number =>
  Math.round((LADDER[(step - 1) % LADDER.length] as number) * multiplierFor(step - 1));

const inCycle = (step: number): number => ((step - 1) % CYCLE) + 1;

export const canClaimDaily = (world: World, userId: number, at = world.now()): boolean =>
  (claimsOf(world, userId).at(-1)?.day ?? 0) < kenyanDay(at);

function claim(world: World, userId: number, day = kenyanDay(world.now())): Claim {
  const step = (standing(world, userId, day)?.step ?? 0) + 1;
  const made = { userId, day, step, coins: rewardFor(step) };
  world.state.daily.claims.push(made);
  payGold(world, userId, made.coins, 'Daily reward', 'earn_daily');
  const extra = MILESTONES[inCycle(step)];
  if (extra) payGold(world, userId, extra, `${inCycle(step)} days in a row`, 'earn_streak');
  if (inCycle(step) === FREEZE_DAY) giveBox(world, userId, 'Seven days in a row brought it.');
  if (inCycle(step) === BOOST_DAY) boost(world, userId);
  if (inCycle(step) === BORDER_DAY) giveRareBorder(world, userId);
  return made;
}

/** Pays what was done on a day, each thing once. */
function payTasks(world: World, userId: number, day = kenyanDay(world.now())): void {
  const { paid } = world.state.daily;
  const payOnce = (task: string, reward: number, why: string) => {
    if (paid.some((one) => one.userId === userId && one.day === day && one.task === task)) return;
    paid.push({ userId, day, task });
    if (reward) payGold(world, userId, reward, why, 'earn_task');
  };
  const done = TASKS.filter((task) => task.isDone(world, userId, day));
  for (const { code, reward, name } of done) payOnce(code, reward, name);
  if (done.length === TASKS.length) payOnce('all', ALL_DONE, 'All daily tasks');
}

function tasksReply(world: World, userId: number) {
  const day = kenyanDay(world.now());
  return TASKS.map(({ name, about, reward, isDone }) => ({
    name,
    description: about,
    coins_reward: reward,
    completed: isDone(world, userId, day),
  }));
}

const routes: RpcRoutes = {
  '/api/daily-rewards': member(({ world, caller }) => {
    const claims = claimsOf(world, caller.id);
    const streak = streakOf(world, caller.id);
    return {
      success: true,
      streak,
      current_day: streak,
      multiplier: multiplierFor(streak),
      total_claims: claims.length,
      coins_earned: claims.reduce((total, { coins }) => total + coins, 0),
      can_claim: canClaimDaily(world, caller.id),
      next_day: streak + 1,
      next_reward: rewardFor(streak + 1),
      played_today: hasPractised(world, caller.id),
      tasks: tasksReply(world, caller.id),
    };
  }),

  '/api/daily-rewards/claim': member(({ world, caller }) => {
    if (!canClaimDaily(world, caller.id)) {
      throw new Refusal('You have claimed today’s reward already. Come back tomorrow.');
    }
    const { step, coins } = claim(world, caller.id);
    payTasks(world, caller.id);
    return { success: true, day: step, coins };
  }),

  '/api/daily-tasks': member(({ world, caller }) => ({
    success: true,
    tasks: tasksReply(world, caller.id),
  })),

  '/api/streak/freeze-count': member(({ world, caller }) => {
    // Days that were missed since may have used some.
    streakOf(world, caller.id);
    return { success: true, freeze_count: freezesOf(world, caller.id) };
  }),

  '/api/streak/freeze': member(({ world, caller }) => {
    const day = kenyanDay(world.now());
    if (isFrozen(world, caller.id, day)) {
      throw new Refusal('Your streak is protected for today already.');
    }
    if (!canClaimDaily(world, caller.id)) {
      throw new Refusal('Today counts already. Keep the freeze for a day that you would miss.');
    }
    streakOf(world, caller.id);
    if (!freeze(world, caller.id, day)) throw new Refusal('You have no streak freeze left.');
    return { success: true, freeze_count: freezesOf(world, caller.id) };
  }),
};

/**
 * Finished rounds pay their tasks, and the practice round brings the reward: those of the day on
 * which they were finished, also when midnight has come since.
 */
function catchUp(world: World): void {
  const { daily, rounds } = world.state;
  const { heardAt = world.now() } = daily;
  daily.heardAt = world.now();
  for (const { userId, configId, result } of rounds.attempts) {
    if (!result || result.at < heardAt) continue;
    const day = kenyanDay(result.at);
    if (configId === PRACTICE.id && canClaimDaily(world, userId, result.at)) {
      claim(world, userId, day);
    }
    payTasks(world, userId, day);
  }
}

export default area({
  seed: () => ({ daily: { claims: [], frozen: [], paid: [] } }),
  routes,
  catchUp,
});
