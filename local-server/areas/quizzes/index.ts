/*
 * Runs the community quizzes, in which right answers earn diamonds up to a daily cap. Starting
 * stores an attempt with its own shuffled paper, and submitting marks the answers against that
 * same paper. `judgeQuiz` writes the result into the attempt. Daily earnings, statistics and the
 * played marks are all calculated from these results, so there is no separate counter to keep in
 * step. Seeded rounds pass through the same start and marking functions as those of members.
 */
import { addDiamonds, balanceOf } from '@/local-server/areas/diamonds';
import { area, type Past } from '@/local-server/kernel/area';
import { kenyanDay } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { idParam } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { answersParam, countRightAnswers, paperOf, shownPaper } from './paper';
import { seedQuizzes } from './seeds';
import type { Attempt } from './state';

const DIAMONDS_PER_ANSWER = 1;
export const DAILY_CAP = 30;

/**
 * The paper must be stored with the attempt: the phone gets answer ids that are only positions in
 * this shuffled order, and they can't be marked without it. An attempt without a result is a round
 * that isn't finished.
 */
function startQuiz(world: World, userId: number, quizId: number): Attempt {
  const quiz = world.state.quizzes.list.find((one) => one.id === quizId);
  if (!quiz) throw new Refusal('quiz_not_found');
  const paper = paperOf(quiz.questions);
  const attempt = { id: newId(world), userId, quizId, orders: paper };
  world.state.quizzes.attempts.push(attempt);
  return attempt;
}

/**
 * Counts by the Kenyan day on which an attempt was marked, not by when it was started. The
 * allowance returns with a new day, not after 24 hours.
 */
function earnedToday(world: World, userId: number): number {
  const today = kenyanDay(world.now());
  return world.state.quizzes.attempts
    .filter(
      ({ userId: playerId, result }) =>
        playerId === userId && result && kenyanDay(result.at) === today,
    )
    .reduce((total, attempt) => total + (attempt.result?.awarded ?? 0), 0);
}

/** Marks an attempt once. A repeated call returns the same result. */
export function judgeQuiz(world: World, attempt: Attempt, answers: Map<number, number>) {
  // Without this, sending the same attempt again would pay diamonds again.
  if (attempt.result) return attempt.result;
  const correct = countRightAnswers(attempt.orders, answers);
  // This attempt has no result yet, so it isn't part of today's sum. With 27 earned today and 5
  // right answers, 3 are left: 3 are awarded, and `capped` is true.
  const leftToday = Math.max(0, DAILY_CAP - earnedToday(world, attempt.userId));
  const awarded = Math.min(correct * DIAMONDS_PER_ANSWER, leftToday);
  const quiz = world.state.quizzes.list.find((one) => one.id === attempt.quizId);
  if (awarded)
    addDiamonds(world, attempt.userId, awarded, `Quiz: ${quiz?.name ?? ''}`, { type: 'earn_quiz' });
  // Set after the diamonds are added, so that the balance includes them. A repeated call returns
  // this stored balance, even if it has changed since. Answer ids start at 1, so an id of 0
  // doesn't count as answered.
  attempt.result = {
    correct,
    awarded,
    capped: awarded < correct * DIAMONDS_PER_ANSWER,
    balance: balanceOf(world, attempt.userId).total,
    at: world.now(),
    answered: [...answers.values()].some(Boolean),
  };
  return attempt.result;
}

const judgedAttempts = (world: World, userId: number) =>
  world.state.quizzes.attempts.filter((attempt) => attempt.userId === userId && attempt.result);

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/quiz/list': member(({ world, caller }) => {
    const { list: quizzes, attempts } = world.state.quizzes;
    // Only marked attempts make a quiz played for the caller, whereas `plays` below counts every
    // started attempt of all members.
    const playedIds = new Set(judgedAttempts(world, caller.id).map((attempt) => attempt.quizId));
    return {
      success: true,
      quizzes: quizzes.map(({ id, name, category, description, icon, plays, questions }) => ({
        id,
        name,
        category,
        description,
        icon,
        question_count: questions.length,
        diamonds_per_correct: DIAMONDS_PER_ANSWER,
        plays: plays + attempts.filter((attempt) => attempt.quizId === id).length,
        played: playedIds.has(id),
      })),
    };
  }),

  '/api/v1/community/quiz/stats': member(({ world, caller }) => {
    const results = judgedAttempts(world, caller.id).flatMap((attempt) => attempt.result ?? []);
    return {
      success: true,
      attempted: results.length,
      correct_answers: results.reduce((total, result) => total + result.correct, 0),
      diamonds_earned: results.reduce((total, result) => total + result.awarded, 0),
      daily_cap: DAILY_CAP,
      earned_today: earnedToday(world, caller.id),
    };
  }),

  '/api/v1/community/quiz/start': member(({ world, caller }, params) => {
    const quizId = idParam(params, 'category_id');
    // The key contains the id of the caller, so members don't use up each other's tries. This
    // comes before `startQuiz`, so a refused try stores no attempt.
    limitTries(world, `quiz ${caller.id}`, 20);
    const attempt = startQuiz(world, caller.id, quizId);
    const quiz = world.state.quizzes.list.find((one) => one.id === quizId);
    return {
      success: true,
      attempt_id: attempt.id,
      category: quiz?.name ?? '',
      questions: shownPaper(attempt.orders, quiz?.questions ?? []),
    };
  }),

  '/api/v1/community/quiz/submit': member(({ world, caller }, params) => {
    const id = idParam(params, 'attempt_id');
    const attempt = world.state.quizzes.attempts.find((one) => one.id === id);
    // A missing attempt and one of another member get the same refusal, so ids of others' attempts
    // can't be told from unknown ones.
    if (attempt?.userId !== caller.id) throw new Refusal('attempt_not_found');
    // In plain mode a second submission is an error. Otherwise `judgeQuiz` answers it with the
    // stored result.
    if (isPlain() && attempt.result) throw new Refusal('attempt_already_submitted');
    const result = judgeQuiz(world, attempt, answersParam(params));
    return {
      success: true,
      correct: result.correct,
      total: attempt.orders.length,
      diamonds_awarded: result.awarded,
      new_balance: result.balance,
      capped: result.capped,
      daily_cap: DAILY_CAP,
    };
  }),
};

/** Plays a round for a seeded member, with this many right answers. */
function playQuiz(world: World, userId: number, quizId: number, rightCount: number): void {
  const attempt = startQuiz(world, userId, quizId);
  // In `order`, 0 stands for the right answer, and the ids on the phone start at 1. For the order
  // [2, 0, 1] the right id is therefore 2. Questions after `rightCount` get no answer and count as
  // wrong.
  const answers = attempt.orders.slice(0, rightCount).map(({ questionId, order }) => {
    return [questionId, order.indexOf(0) + 1] as const;
  });
  judgeQuiz(world, attempt, new Map(answers));
}

export default area({
  seed: () => ({ quizzes: seedQuizzes() }),
  past: Array.from(
    { length: 19 },
    (_, day): Past => [
      day + 0.9,
      (world) => {
        // Goes through quizzes 1 to 4 with 4 to 6 right answers: day 5 is quiz 2 with 6. Member 12
        // plays quiz 6 on every fourth day. These quizzes must be in the seeds, because
        // `startQuiz` throws for an unknown id.
        playQuiz(world, 11, (day % 4) + 1, 4 + (day % 3));
        if (day % 4 === 0) playQuiz(world, 12, 6, 5);
      },
    ],
  ),
  rpcRoutes,
});
