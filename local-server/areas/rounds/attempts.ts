import { addDiamonds, bucketBalance, takeDiamonds } from '@/local-server/areas/diamonds';
import { refuseExcluded } from '@/local-server/areas/exclusion';
import { shuffled } from '@/local-server/areas/quizzes/paper';
import { addCash, spendPot } from '@/local-server/areas/wallet';
import { kenyanDay } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { diamondsForFee, jackpotFor, SILVER_PER_ANSWER } from '@/utils/quizPay';
import type { Question } from './bank';
import { type Config, type MadeQuiz, PRACTICE, ROUND_LENGTH } from './configs';

/** In Silver, for each practice round after the first of a day. */
const PRACTICE_PRICE = 1_000;
/** The time limit for ten answers, including the countdown before them and the pauses between. */
const JACKPOT_MS = 180_000;
/** The longest wait for each answer's verdict that isn't counted as playing time. */
const MAX_WAIT_MS = 20_000;
/** How many right answers in a row come before the first bonus. */
const BEFORE_STREAK = 2;
const RECENT_ROUNDS = 10;

export interface AskedQuestion {
  id: number;
  text: string;
  /** In the order in which they are shown; ids count from 1. */
  answers: string[];
  right: number;
}

export interface Attempt {
  id: number;
  userId: number;
  configId: number;
  /** Cents. */
  fee: number;
  asked: AskedQuestion[];
  /** The answer that counts for each question: the first one checked. */
  given: Record<number, number>;
  startedAt: number;
  /** When the last answer came in. */
  answeredAt?: number;
  /** The shared round that its questions come from, if it is played against others. */
  sharedId?: number;
  /** The used power-ups, by code, with the index of the question. */
  powerups?: Record<string, number>;
  result?: Result;
}

export interface Result {
  /** Includes an extra life. */
  score: number;
  /** Without an extra life. Decides about diamonds, jackpots and games against others. */
  right: number;
  /** All credited diamonds, including `streakBonus`. */
  diamonds: number;
  streakBonus: number;
  silver: number;
  /** Cents. */
  jackpot: number;
  average: number | null;
  at: number;
  /**
   * When the last answer arrived. The round counts for that day, even if submitted after midnight.
   */
  playedAt: number;
}

interface Rating {
  userId: number;
  configId: number;
  stars: number;
  comment: string;
}

declare module '@/local-server/kernel/world' {
  interface State {
    rounds: {
      attempts: Attempt[];
      made: MadeQuiz[];
      ratings: Rating[];
    };
  }
}

/** Returns random questions for one round. */
export function drawQuestions(questions: readonly Question[]): AskedQuestion[] {
  const indexes = new Set<number>();
  const length = Math.min(ROUND_LENGTH, questions.length);
  while (indexes.size < length) indexes.add(Math.floor(Math.random() * questions.length));
  return [...indexes].map((questionIndex, index) => {
    const [text, right, ...wrong] = questions[questionIndex] as Question;
    const answers = shuffled([right, ...wrong]);
    return { id: index + 1, text, answers, right: answers.indexOf(right) + 1 };
  });
}

/** Returns a question as the phone gets it, without the right answer. */
export const shownQuestion = ({ id, text, answers }: AskedQuestion) => ({
  id,
  text,
  answers: answers.map((answer, index) => ({ id: index + 1, text: answer })),
});

/**
 * Starts a round and takes its fee. Returns an unplayed round against others again instead of a new
 * one: with two, a player could learn the answers in one and give them in the other.
 */
export function startRound(
  world: World,
  userId: number,
  config: Config,
  shared?: { id: number; asked: AskedQuestion[] },
): Attempt {
  const { attempts } = world.state.rounds;
  const openAttempt =
    shared &&
    attempts.find((one) => one.userId === userId && one.sharedId === shared.id && isUnplayed(one));
  if (openAttempt) return Object.assign(openAttempt, { startedAt: world.now() });
  refuseExcluded(world, userId, config.fee);
  if (config.fee) spendPot(world, userId, 'deposit', config.fee, `Quiz entry: ${config.name}`);
  const attempt: Attempt = {
    id: newId(world),
    userId,
    configId: config.id,
    fee: config.fee,
    asked: shared?.asked ?? drawQuestions(config.questions),
    given: {},
    startedAt: world.now(),
    sharedId: shared?.id,
  };
  attempts.push(attempt);
  return attempt;
}

/** Starts a practice round. It costs Silver if one was already finished that day. */
export function startPractice(world: World, userId: number): Attempt {
  if (hasPractised(world, userId)) {
    if (bucketBalance(world, userId, 'silver') < PRACTICE_PRICE) {
      throw new Refusal('A practice round costs 1,000 Silver, and you have less than that.');
    }
    takeDiamonds(world, userId, PRACTICE_PRICE, 'Practice round', 'silver');
  }
  return startRound(world, userId, PRACTICE);
}

/** Returns whether a practice round was played today. */
export function hasPractised(world: World, userId: number): boolean {
  const today = kenyanDay(world.now());
  return judgedRounds(world, userId).some(
    ({ configId, result }) => configId === PRACTICE.id && kenyanDay(result.playedAt) === today,
  );
}

/**
 * Returns whether anything was answered, in a round or a pool. Otherwise it counts as not played.
 */
export const hasAnswers = ({ given = {} }: { given?: object } = {}): boolean =>
  Object.values(given).some(Boolean);

export const isUnplayed = (attempt: Attempt): boolean => !attempt.result && !hasAnswers(attempt);

export function attemptOf(world: World, userId: number, id: number): Attempt {
  const attempt = world.state.rounds.attempts.find((one) => one.id === id);
  if (attempt?.userId !== userId) throw new Refusal('This round was not found.');
  return attempt;
}

/** Returns the round of a quiz that a member is playing, if any. */
export const currentRound = (world: World, userId: number, configId: number): Attempt | undefined =>
  world.state.rounds.attempts.findLast(
    (one) => one.userId === userId && one.configId === configId && !one.result,
  );

/** Marks one answer. Only the first answer to a question counts. */
export function checkAnswer(world: World, attempt: Attempt, questionId: number, answerId: number) {
  const question = attempt.asked.find(({ id }) => id === questionId);
  if (!question?.answers[answerId - 1]) throw new Refusal('This answer was not found.');
  if (!attempt.result) saveAnswer(world, attempt, questionId, answerId);
  const isFirstAnswerRight = attempt.given[questionId] === question.right;
  return { correct: isFirstAnswerRight && answerId === question.right, right: question.right };
}

function saveAnswer(world: World, attempt: Attempt, questionId: number, answerId: number): void {
  if (attempt.given[questionId] !== undefined) return;
  attempt.given[questionId] = answerId;
  attempt.answeredAt = world.now();
}

/**
 * Returns whether a round was played within the jackpot's time limit. Waiting for verdicts on a
 * slow connection doesn't count, nor does a jump when the phone's clock is corrected.
 */
function isInTime(attempt: Attempt, playedMs: number): boolean {
  const { startedAt, answeredAt = startedAt, asked } = attempt;
  const totalMs = answeredAt - startedAt;
  return Math.max(Math.min(playedMs, totalMs), totalMs - asked.length * MAX_WAIT_MS) <= JACKPOT_MS;
}

/** Returns the number of right answers, and how many of them earn the streak bonus. */
function countRight({ asked, given, powerups }: Attempt) {
  let right = 0;
  let inRow = 0;
  let streak = 0;
  for (const [index, question] of asked.entries()) {
    if (index === powerups?.skip && !given[question.id]) continue;
    inRow = given[question.id] === question.right ? inRow + 1 : 0;
    if (inRow) right += 1;
    if (inRow > BEFORE_STREAK) streak += 1;
  }
  return { right, streak };
}

/**
 * Marks a round and pays its rewards. Later calls return the same result. `playedMs` is the playing
 * time that the phone sent, without the waits for the server.
 */
export function judgeRound(
  world: World,
  attempt: Attempt,
  answers: Map<number, number>,
  playedMs?: number,
): Result {
  if (attempt.result) return attempt.result;
  const { userId, fee, asked, powerups } = attempt;
  const now = world.now();
  const playedAt = attempt.answeredAt ?? now;
  for (const [questionId, answerId] of answers) saveAnswer(world, attempt, questionId, answerId);
  const { right, streak } = countRight(attempt);
  const score = Math.min(asked.length, right + Number(powerups?.life !== undefined));
  const isPerfect = fee > 0 && right === ROUND_LENGTH;
  const isFast = isInTime(attempt, playedMs ?? now - attempt.startedAt);
  const streakBonus = fee ? streak : 0;
  const result: Result = {
    score,
    right,
    diamonds: fee ? right * diamondsPerAnswer(fee) + streakBonus : 0,
    streakBonus,
    silver: fee ? 0 : right * SILVER_PER_ANSWER,
    jackpot: isPerfect && isFast ? jackpotFor(fee) : 0,
    average: recentAverage(world, userId),
    at: now,
    playedAt,
  };
  attempt.result = result;
  if (result.diamonds)
    addDiamonds(world, userId, result.diamonds, 'Quiz round', { type: 'earn_play' });
  if (result.silver) {
    addDiamonds(world, userId, result.silver, 'Practice round', {
      bucket: 'silver',
      type: 'earn_play',
    });
  }
  if (result.jackpot) addCash(world, userId, 'pool', result.jackpot, 'Quiz jackpot');
  return result;
}

/** By the fee in cents. */
export const diamondsPerAnswer = (fee: number): number => diamondsForFee(fee / 100);

export const judgedRounds = (world: World, userId: number): (Attempt & { result: Result })[] =>
  world.state.rounds.attempts.filter(
    (one): one is Attempt & { result: Result } => one.userId === userId && Boolean(one.result),
  );

function recentAverage(world: World, userId: number): number | null {
  const scores = judgedRounds(world, userId)
    .slice(-RECENT_ROUNDS)
    .map(({ result }) => result.score);
  return scores.length ? scores.reduce((sum, score) => sum + score, 0) / scores.length : null;
}

export const paidRounds = (world: World, userId: number): Attempt[] =>
  world.state.rounds.attempts.filter((one) => one.userId === userId && one.fee > 0);
