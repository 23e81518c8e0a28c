import { badgeTestsOf } from '@/local-server/areas/badges';
import { isOver, standings } from '@/local-server/areas/pools/contest';
import { judgedRounds } from '@/local-server/areas/rounds/attempts';
import { configById } from '@/local-server/areas/rounds/configs';
import { isSecret } from '@/local-server/areas/rounds/shared';
import { byId } from '@/local-server/kernel/ids';
import type { World } from '@/local-server/kernel/world';

/** A quiz that a member has finished, on any page. */
export interface FinishedQuiz {
  id: number;
  name: string;
  /** Empty for pools, which have questions from all categories. */
  category: string;
  right: number;
  total: number;
  won: boolean;
  diamonds: number;
  /** In cents. */
  payout: number;
  at: number;
  /** Whether the player had money at stake. */
  isPaid?: boolean;
  /** Whether somebody still has to beat this result, so that others must not see it. */
  isSecret?: boolean;
  /** Only for rounds that are played alone: the fee in cents, and which quiz it was. */
  fee?: number;
  configId?: number;
}

/** The share of right answers that counts as a win. */
const WIN_SHARE = 0.7;

const isWin = (right: number, total: number): boolean => right >= total * WIN_SHARE;

const roundsOf = (world: World, userId: number): FinishedQuiz[] =>
  judgedRounds(world, userId).map(({ id, configId, fee, asked, result, sharedId = 0 }) => ({
    id,
    name: configById(world, configId)?.name ?? 'Quiz',
    category: configById(world, configId)?.category.name ?? '',
    right: result.score,
    total: asked.length,
    won: isWin(result.score, asked.length),
    diamonds: result.diamonds,
    payout: result.jackpot,
    at: result.at,
    isPaid: fee > 0 || byId(world.state.sharedRounds, sharedId)?.isPaid,
    isSecret: isSecret(world, sharedId),
    fee,
    configId,
  }));

const diamondQuizzesOf = ({ state }: World, userId: number): FinishedQuiz[] =>
  state.quizzes.attempts.flatMap(({ id, userId: playerId, quizId, orders, result }) => {
    const quiz = state.quizzes.list.find((one) => one.id === quizId);
    if (playerId !== userId || !result || !quiz) return [];
    const { correct: right, awarded: diamonds, at } = result;
    const { name, category } = quiz;
    const total = orders.length;
    return { id, name, category, right, total, won: isWin(right, total), diamonds, payout: 0, at };
  });

function poolsOf(world: World, userId: number): FinishedQuiz[] {
  const now = world.now();
  return world.state.pools.list
    .filter((pool) => isOver(pool, now))
    .flatMap((pool) => {
      const ownStanding = standings(pool, now).find(({ seat }) => seat.userId === userId);
      if (!ownStanding || Object.keys(ownStanding.seat.given).length === 0) return [];
      const { id, name, startsAt: at } = pool;
      const { score: right } = ownStanding;
      const total = pool.asked.length;
      const blank = { category: '', diamonds: 0, payout: 0 };
      return { id, name, ...blank, right, total, won: isWin(right, total), at, isPaid: true };
    });
}

/**
 * Returns all quizzes that a member has finished, oldest first. Every figure about what members
 * have played comes from this list.
 */
export const finishedQuizzesOf = (world: World, userId: number): FinishedQuiz[] =>
  [
    ...roundsOf(world, userId),
    ...diamondQuizzesOf(world, userId),
    ...poolsOf(world, userId),
    ...badgeTestsOf(world, userId),
  ].sort((one, other) => one.at - other.at);

export const winCountIn = (quizzes: readonly FinishedQuiz[]): number =>
  quizzes.filter(({ won }) => won).length;

export const winRate = (quizzes: readonly FinishedQuiz[]): number =>
  quizzes.length ? Math.round((winCountIn(quizzes) / quizzes.length) * 100) : 0;

export const rightCountIn = (quizzes: readonly FinishedQuiz[]): number =>
  quizzes.reduce((total, { right }) => total + right, 0);

/** By the number of right answers so far. */
const LEVELS: readonly (readonly [from: number, name: string])[] = [
  [0, 'Newcomer'],
  [20, 'Explorer'],
  [100, 'Challenger'],
  [300, 'Expert'],
  [1_000, 'Master'],
];

/** Returns the level, starting at 1, and the progress to the next one in per cent. */
export function levelOf(quizzes: readonly FinishedQuiz[]) {
  const rightCount = rightCountIn(quizzes);
  const index = LEVELS.findLastIndex(([from]) => rightCount >= from);
  const [from = 0, name = ''] = LEVELS[index] ?? [];
  const [next] = LEVELS[index + 1] ?? [];
  const progress = next ? Math.round(((rightCount - from) / (next - from)) * 100) : 100;
  return { level: index + 1, name, progress };
}

/** Groups quizzes by category. The category with the most quizzes comes first. */
export function categoriesOf(quizzes: readonly FinishedQuiz[]) {
  const names = new Set(quizzes.map(({ category }) => category).filter(Boolean));
  return [...names]
    .map((name) => ({ name, quizzes: quizzes.filter(({ category }) => category === name) }))
    .sort((one, other) => other.quizzes.length - one.quizzes.length);
}
