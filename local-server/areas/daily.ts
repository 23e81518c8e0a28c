import { area } from '@/local-server/kernel/area';
import { kenyanDay } from '@/local-server/kernel/days';
import { isFirstToday } from '@/local-server/kernel/limits';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { DAILY_LADDER, MILESTONE_GOLD, STREAK_CYCLE, streakMultiplier } from '@/utils/dailyLadder';
import { kenyanTime } from '@/utils/time';
import { boostProfile } from './boosts';
import { giveRareBorder } from './coinShop';
import { addDiamonds } from './diamonds';
import { giveBox } from './giftBoxes';
import { notify } from './notifications';
import { hasPractised, judgedRounds } from './rounds/attempts';
import { PRACTICE } from './rounds/configs';

/** This day also brings a freeze and a gift box. */
const FREEZE_DAY = 7;
const BOOST_DAY = 14;
const BORDER_DAY = 30;
/** Members get no reminder for a shorter streak. */
const MIN_REMINDED_STREAK = 2;
/** Bonus for doing all tasks of a day. */
const ALL_TASKS_BONUS = 50;

interface Claim {
  userId: number;
  /** By the Kenyan calendar. */
  day: number;
  /** The length of the streak after this claim. */
  step: number;
  coins: number;
  /** The milestones that this claim paid: all that were reached and not paid before. */
  milestones: number[];
}

declare module '@/local-server/kernel/world' {
  interface State {
    daily: {
      claims: Claim[];
      /** Missed days that don't break a streak. */
      frozen: { userId: number; day: number }[];
      /** Paid tasks. "all" is the bonus for doing all of them. */
      paid: { userId: number; day: number; task: string }[];
      /** Rounds that were finished before this time have been paid. */
      heardAt?: number;
    };
  }
}

interface Task {
  code: string;
  name: string;
  description: string;
  reward: number;
  isDone(world: World, userId: number, day: number): boolean;
}

const roundsOn = (world: World, userId: number, day: number) =>
  judgedRounds(world, userId).filter(({ result }) => kenyanDay(result.playedAt) === day);

const TASKS: readonly Task[] = [
  {
    code: 'claim',
    name: 'Claim your daily reward',
    description: 'It grows with every day in a row.',
    reward: 0,
    isDone: (world, userId, day) => claimsOf(world, userId).some((claim) => claim.day === day),
  },
  {
    code: 'play',
    name: 'Finish a quiz round',
    description: 'Today’s challenge counts, and any round in the quiz hub.',
    reward: 10,
    isDone: (world, userId, day) => roundsOn(world, userId, day).length > 0,
  },
  {
    code: 'right',
    name: 'Answer 10 questions right',
    description: 'All of today’s rounds count together.',
    reward: 20,
    isDone: (world, userId, day) =>
      roundsOn(world, userId, day).reduce((sum, { result }) => sum + result.score, 0) >= 10,
  },
];

const claimsOf = (world: World, userId: number): Claim[] =>
  world.state.daily.claims.filter((claim) => claim.userId === userId);

const isFrozen = (world: World, userId: number, day: number): boolean =>
  world.state.daily.frozen.some((one) => one.userId === userId && one.day === day);

/** Returns how many freezes a member has left. Day 7 of each cycle brings one. */
function freezesOf(world: World, userId: number): number {
  const claims = claimsOf(world, userId).filter((one) => one.milestones.includes(FREEZE_DAY));
  return claims.length - world.state.daily.frozen.filter((one) => one.userId === userId).length;
}

/** Uses a freeze for a missed day. Returns false if there is none left. */
function freezeDay(world: World, userId: number, day: number): boolean {
  if (freezesOf(world, userId) < 1) return false;
  world.state.daily.frozen.push({ userId, day });
  return true;
}

/** Returns the days that count for a streak: the member claimed the reward or finished a round. */
const activeDaysOf = (world: World, userId: number): Set<number> =>
  new Set([
    ...claimsOf(world, userId).map(({ day }) => day),
    ...judgedRounds(world, userId).map(({ result }) => kenyanDay(result.playedAt)),
  ]);

/** Returns the days in a row up to `lastDay`. Frozen days are left out, but don't break the row. */
function streakDaysTo(world: World, userId: number, lastDay: number, days: Set<number>): number[] {
  const streakDays: number[] = [];
  for (let day = lastDay; days.has(day) || isFrozen(world, userId, day); day -= 1) {
    if (days.has(day)) streakDays.push(day);
  }
  return streakDays;
}

/**
 * Returns the days in a row before `today`. Uses the member's freezes for days that were missed
 * since.
 */
function streakDaysBefore(world: World, userId: number, today: number): number[] {
  const days = activeDaysOf(world, userId);
  const earlierDays = [...days].filter((day) => day < today);
  if (earlierDays.length === 0) return [];
  const lastDay = Math.max(...earlierDays);
  for (let day = lastDay + 1; day < today; day += 1) {
    if (!isFrozen(world, userId, day) && !freezeDay(world, userId, day)) return [];
  }
  return streakDaysTo(world, userId, lastDay, days);
}

/** Returns the length of the streak. Today counts once its reward is claimed. */
export function streakOf(world: World, userId: number): number {
  const today = kenyanDay(world.now());
  const lastClaim = claimsOf(world, userId).at(-1);
  return lastClaim?.day === today ? lastClaim.step : streakDaysBefore(world, userId, today).length;
}

export function bestStreak(world: World, userId: number): number {
  const days = activeDaysOf(world, userId);
  const earlierDays = [...days].filter((day) => day < kenyanDay(world.now()));
  const streakLengths = earlierDays.map((day) => streakDaysTo(world, userId, day, days).length);
  return Math.max(streakOf(world, userId), ...streakLengths);
}

function payGold(world: World, userId: number, amount: number, why: string, type: string): void {
  addDiamonds(world, userId, amount, why, { bucket: 'promo', type });
}

const rewardFor = (step: number): number =>
  Math.round(
    (DAILY_LADDER[(step - 1) % DAILY_LADDER.length] as number) * streakMultiplier(step - 1),
  );

const cycleDayOf = (step: number): number => ((step - 1) % STREAK_CYCLE) + 1;

export const canClaimDaily = (world: World, userId: number, at = world.now()): boolean =>
  (claimsOf(world, userId).at(-1)?.day ?? 0) < kenyanDay(at);

/** Returns the milestones that the next claim pays, including those of a streak that has ended. */
function milestonesDue(world: World, userId: number, today: number): number[] {
  const days = activeDaysOf(world, userId).add(today);
  const reachedDays = [...days]
    .filter((day) => day <= today)
    .map((day) => cycleDayOf(streakDaysTo(world, userId, day, days).length));
  const paidDays = claimsOf(world, userId).flatMap(({ milestones }) => milestones);
  const countIn = (list: number[], day: number) => list.filter((one) => one === day).length;
  return Object.keys(MILESTONE_GOLD)
    .map(Number)
    .flatMap((day) => {
      const dueCount = countIn(reachedDays, day) - countIn(paidDays, day);
      return Array(Math.max(0, dueCount)).fill(day);
    });
}

function claimReward(world: World, userId: number, day = kenyanDay(world.now())): Claim {
  const earlierDays = streakDaysBefore(world, userId, day);
  const step = earlierDays.length + 1;
  const milestones = milestonesDue(world, userId, day);
  const newClaim = { userId, day, step, coins: rewardFor(step), milestones };
  world.state.daily.claims.push(newClaim);
  payGold(world, userId, newClaim.coins, 'Daily reward', 'earn_daily');
  for (const milestone of milestones) payMilestone(world, userId, milestone);
  return newClaim;
}

function payMilestone(world: World, userId: number, day: number): void {
  payGold(world, userId, MILESTONE_GOLD[day] ?? 0, `${day} days in a row`, 'earn_streak');
  if (day === FREEZE_DAY) giveBox(world, userId, 'You got it for a streak of seven days.');
  if (day === BOOST_DAY) boostProfile(world, userId);
  if (day === BORDER_DAY) giveRareBorder(world, userId);
}

/** Pays for the tasks that were done on a day, each once. */
function payTasks(world: World, userId: number, day = kenyanDay(world.now())): void {
  const { paid } = world.state.daily;
  const payOnce = (task: string, reward: number, why: string) => {
    if (paid.some((one) => one.userId === userId && one.day === day && one.task === task)) return;
    paid.push({ userId, day, task });
    if (reward) payGold(world, userId, reward, why, 'earn_task');
  };
  const doneTasks = TASKS.filter((task) => task.isDone(world, userId, day));
  for (const { code, reward, name } of doneTasks) payOnce(code, reward, name);
  if (doneTasks.length === TASKS.length) payOnce('all', ALL_TASKS_BONUS, 'All daily tasks');
}

function tasksReply(world: World, userId: number) {
  const day = kenyanDay(world.now());
  return TASKS.map(({ name, description, reward, isDone }) => ({
    name,
    description,
    coins_reward: reward,
    completed: isDone(world, userId, day),
  }));
}

const rpcRoutes: RpcRoutes = {
  '/api/daily-rewards': member(({ world, caller }) => {
    const claims = claimsOf(world, caller.id);
    const streak = streakOf(world, caller.id);
    return {
      success: true,
      streak,
      current_day: streak,
      multiplier: streakMultiplier(streak),
      total_claims: claims.length,
      coins_earned: claims.reduce((total, { coins }) => total + coins, 0),
      can_claim: canClaimDaily(world, caller.id),
      next_day: streak + 1,
      next_reward: rewardFor(streak + 1),
      ...extraFields({ played_today: hasPractised(world, caller.id) }),
      tasks: tasksReply(world, caller.id),
    };
  }),

  '/api/daily-rewards/claim': member(({ world, caller }) => {
    if (!canClaimDaily(world, caller.id)) {
      throw new Refusal('You have already claimed today’s reward. Come back tomorrow.');
    }
    const { step, coins } = claimReward(world, caller.id);
    payTasks(world, caller.id);
    return { success: true, day: step, coins };
  }),

  '/api/daily-tasks': member(({ world, caller }) => ({
    success: true,
    tasks: tasksReply(world, caller.id),
  })),

  '/api/streak/freeze-count': member(({ world, caller }) => {
    // This uses freezes for days that were missed.
    streakOf(world, caller.id);
    return { success: true, freeze_count: freezesOf(world, caller.id) };
  }),

  '/api/streak/freeze': member(({ world, caller }) => {
    const day = kenyanDay(world.now());
    if (isFrozen(world, caller.id, day)) {
      throw new Refusal('Your streak is already protected for today.');
    }
    if (activeDaysOf(world, caller.id).has(day)) {
      throw new Refusal('Today already counts. Keep the freeze for a day when you can’t play.');
    }
    streakOf(world, caller.id);
    if (!freezeDay(world, caller.id, day)) throw new Refusal('You have no streak freeze left.');
    return { success: true, freeze_count: freezesOf(world, caller.id) };
  }),
};

const EVENING = 18;

/** Reminds members whose streak ends tonight. */
function remindOfStreaks(world: World): void {
  const now = world.now();
  if (Number(kenyanTime(now).slice(11, 13)) < EVENING) return;
  if (!isFirstToday(world, 'streak reminders')) return;
  const today = kenyanDay(now);
  const { daily, rounds } = world.state;
  for (const userId of new Set([...daily.claims, ...rounds.attempts].map((one) => one.userId))) {
    if (activeDaysOf(world, userId).has(today) || isFrozen(world, userId, today)) continue;
    const streak = streakDaysBefore(world, userId, today).length;
    if (streak < MIN_REMINDED_STREAK || freezesOf(world, userId) > 0) continue;
    notify(
      world,
      userId,
      'quiz',
      `Your streak of ${streak} days ends tonight`,
      'To keep it, claim your daily reward or finish a round before midnight.',
      { url: '/streak', switchNames: ['notif_streaks'] },
    );
  }
}

/**
 * Pays for finished rounds: the tasks that they complete, and the daily reward for the practice
 * round. They count for the day on which they were played, even if midnight has passed.
 */
function catchUp(world: World): void {
  const { daily, rounds } = world.state;
  const { heardAt = world.now() } = daily;
  daily.heardAt = world.now();
  for (const { userId, configId, result } of rounds.attempts) {
    if (!result || result.at < heardAt) continue;
    const day = kenyanDay(result.playedAt);
    // This uses freezes for days that were missed, so that the streak goes on.
    streakDaysBefore(world, userId, day);
    if (configId === PRACTICE.id && canClaimDaily(world, userId, result.playedAt)) {
      claimReward(world, userId, day);
    }
    payTasks(world, userId, day);
  }
  remindOfStreaks(world);
}

export default area({
  seed: () => ({ daily: { claims: [], frozen: [], paid: [] } }),
  rpcRoutes,
  catchUp,
});
