/*
 * Runs quiz rounds for the app, from start to replay. Starting a round stores an attempt and
 * returns its id, which the later calls send back. Answers can be checked one at a time or sent
 * with the submission, which marks the round and pays its rewards. Replays are open only after
 * that. The seed plays its past rounds through the same functions, so their fees, answers and
 * rewards are recorded as for real ones.
 */
import { eventBonus } from '@/local-server/areas/megaEvents';
import { answersParam } from '@/local-server/areas/quizzes/paper';
import { dollars } from '@/local-server/areas/wallet';
import { area } from '@/local-server/kernel/area';
import { HttpFailure } from '@/local-server/kernel/http';
import { idParam, numberParam, textParam } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { JACKPOT_MULTIPLE, jackpotFor } from '@/utils/quizPay';
import {
  type Attempt,
  attemptOf,
  checkAnswer,
  diamondsPerAnswer,
  judgeRound,
  type Result,
  shownQuestion,
  startPractice,
  startRound,
} from './attempts';
import { PICTURES } from './bank';
import { catalogueRoutes } from './catalogue';
import { type Config, configById, configFor, configToStart, FEES } from './configs';
import { sharedFor } from './shared';

/** Returns the round as the phone gets it. */
const startReply = (attempt: Attempt): Wire => ({
  success: true,
  attempt_id: attempt.id,
  config_id: attempt.configId,
  fee_deducted: dollars(attempt.fee),
  coin_multiplier: diamondsPerAnswer(attempt.fee),
  questions: attempt.asked.map((question) => ({
    ...shownQuestion(question),
    image_url: lookUp(PICTURES, question.text),
  })),
  ...extraFields({ is_awaited: attempt.sharedId !== undefined }),
});

/**
 * `judgeRound` works out the average before it stores the new result, so a round is compared only
 * with earlier ones. A score of 7 against an average of 6.5 is "up". The first round has no
 * average and counts as "same".
 */
function trendOf({ score, average }: Result): 'up' | 'down' | 'same' {
  if (average === null || score === average) return 'same';
  return score > average ? 'up' : 'down';
}

/**
 * If `sharedFor` returns a round, the player gets its questions. Otherwise `startRound` draws new
 * ones.
 */
const beginRound = (world: World, userId: number, config: Config): Attempt =>
  startRound(world, userId, config, sharedFor(world, userId, config.id));

const rpcRoutes: RpcRoutes = {
  ...catalogueRoutes,

  '/api/mobile/quiz/start': member(({ world, caller }, params) => {
    // The app sends dollars, but fees are compared in whole cents. Without rounding, 0.29 * 100
    // would be 28.999999999999996 and never equal 29. A missing fee means a free round.
    const fee = Math.round((numberParam(params, 'entry_fee') ?? 0) * 100);
    const code = textParam(params, 'category_code') || 'general';
    // Code and fee must both match. Makers can also start their own drafts this way, since those
    // are visible to them.
    const config = configToStart(world, caller.id, code, fee);
    if (!config) throw new Refusal('There is no quiz at this entry fee here. Choose another one.');
    try {
      return startReply(beginRound(world, caller.id, config));
    } catch (error) {
      // The app offers a top-up only if the call fails with an error.
      const isBalanceTooLow = error instanceof Refusal && error.code === 'insufficient_balance';
      // Only a low balance is turned into this failure. Other errors are thrown again unchanged.
      throw isBalanceTooLow ? new HttpFailure(200, 'Insufficient balance in My Deposits') : error;
    }
  }),

  '/api/quiz/practice/start': member(({ world, caller }) => {
    // The practice round isn't among the quizzes that `configToStart` searches, so it needs its
    // own route.
    const { id, asked } = startPractice(world, caller.id);
    return { success: true, attempt_id: id, questions: asked.map(shownQuestion) };
  }),

  '/api/mobile/quiz/check': member(({ world, caller }, params) => {
    const attempt = attemptOf(world, caller.id, idParam(params, 'attempt_id'));
    const questionId = idParam(params, 'question_id');
    // Outside plain mode a repeated check is allowed and gets a reply, but the first answer still
    // counts. If 3 is right and a player sends 2 and then 3, the second reply isn't correct
    // either. Answer ids start at 1, so a saved answer is always truthy here.
    if (isPlain() && (attempt.result || attempt.given[questionId])) {
      throw new Refusal('This question has already been answered.');
    }
    const { correct, right } = checkAnswer(
      world,
      attempt,
      questionId,
      idParam(params, 'answer_id'),
    );
    return { correct, correct_id: right };
  }),

  '/api/mobile/quiz/submit': member(({ world, caller }, params) => {
    const attempt = attemptOf(world, caller.id, idParam(params, 'attempt_id'));
    if (isPlain() && attempt.result) throw new Refusal('You have already submitted this round.');
    const seconds = numberParam(params, 'time_spent');
    // Submitted answers only fill in questions that weren't checked before. A missing time stays
    // undefined, so that `judgeRound` uses the time since the start instead. Submitting again
    // returns the stored result and pays nothing more.
    const result = judgeRound(world, attempt, answersParam(params), seconds && seconds * 1000);
    return {
      success: true,
      coins_earned: result.diamonds,
      kes_won: dollars(result.jackpot),
      jackpot_won: result.jackpot > 0,
      jackpot_coins: 0,
      avg_score: result.average,
      trend: trendOf(result),
      streak_bonus: result.streakBonus,
      ...extraFields({
        score: result.score,
        event_bonus: eventBonus(world, attempt.id),
      }),
    };
  }),

  '/api/quiz/economy': member(() => ({
    success: true,
    diamond_value_usd: 0.01,
    jackpot_multiple: JACKPOT_MULTIPLE,
    tiers: FEES.filter((fee) => fee > 0).map((fee) => ({ jackpot_usd: jackpotFor(dollars(fee)) })),
  })),

  '/challenge/replay/:id/json': member(({ world, caller, pathParams }) => {
    const attempt = attemptOf(world, caller.id, Number(pathParams.id));
    // Players must not read the answers here during the round.
    if (!attempt.result) throw new Refusal('This round has not been finished yet.');
    // This score includes an extra life, so it can be one higher than the number of questions
    // marked as correct below.
    const { score } = attempt.result;
    // Answer ids count from 1, so answer 3 is at index 2. An unanswered question leads to index
    // -1, which finds nothing and gives an empty text.
    return {
      success: true,
      replay_data: attempt.asked.map(({ id, text, answers, right }, index) => ({
        question_number: index + 1,
        question_text: text,
        options: answers.map((answer, index) => ({
          text: answer,
          is_correct: index + 1 === right,
        })),
        user_answer: answers[(attempt.given[id] ?? 0) - 1] ?? '',
        is_correct: attempt.given[id] === right,
        skipped: attempt.given[id] === undefined,
      })),
      summary: {
        correct_count: score,
        total_questions: attempt.asked.length,
        accuracy: Math.round((score / attempt.asked.length) * 100),
        category_name: configById(world, attempt.configId)?.category.name ?? '',
      },
    };
  }),
};

/** Plays a round for a seeded member, with this many right answers. */
export function playRound(
  world: World,
  userId: number,
  code: string,
  fee: number,
  rightCount: number,
): void {
  const config = configFor(code, fee);
  if (!config) return;
  // Takes the entry fee as in a real round, so the member needs enough in the deposit pot before
  // this runs.
  const attempt = beginRound(world, userId, config);
  for (const question of attempt.asked) {
    // Picks the answer after the right one and wraps around at the end: with three answers, 1
    // gives 2 and 3 gives 1. A question needs at least two answers for this to be wrong.
    const wrongId = (question.right % question.answers.length) + 1;
    // Question ids count from 1, so the right answers come first and in a row. With 8 right, 6 of
    // them earn the streak bonus if the round has a fee.
    checkAnswer(world, attempt, question.id, question.id <= rightCount ? question.right : wrongId);
  }
  // The map is empty because `checkAnswer` has already saved the answers.
  judgeRound(world, attempt, new Map());
}

/**
 * Made quizzes share their ids with the built-in ones and the practice round, and `configById`
 * looks through them first. A seeded id must therefore not be in use there.
 */
export default area({
  seed: () => ({
    sharedRounds: [],
    rounds: {
      attempts: [],
      made: [
        {
          id: 901,
          makerId: 11,
          name: 'Nairobi by matatu',
          about: 'Routes, stages and manners.',
          categoryId: 6,
          difficulty: 'medium',
          published: false,
          questions: [
            ['Which estate does route 46 serve?', 'Kawangware', 'Rongai', 'Githurai'],
            ['What is the fare collector called?', 'Conductor', 'Caddie', 'Usher'],
            ['Where do matatus wait for passengers?', 'At the stage', 'At the weighbridge'],
          ],
        },
      ],
      ratings: [{ userId: 12, configId: 2, stars: 4, comment: 'Good mix of questions.' }],
    },
  }),
  past: [
    [9, (world) => playRound(world, 11, 'general', 0, 6)],
    [7, (world) => playRound(world, 15, 'kenya', 50, 8)],
    [3, (world) => playRound(world, 14, 'sports', 50, 7)],
    [2, (world) => playRound(world, 11, 'food', 0, 9)],
  ],
  rpcRoutes,
});
