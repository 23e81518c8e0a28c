import { list, number, record, type Wire } from '../../../utils/json';
import { toServerTime } from '../../../utils/time';
import { area } from '../../kernel/area';
import { HttpFailure } from '../../kernel/http';
import { idParam, neededText, numberParam, pageParams, textParam } from '../../kernel/params';
import { member, Refusal, type RpcRoutes } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { BOX_SIZE, slotsOf } from '../giftBoxes';
import { nameFor } from '../people/members';
import {
  type Attempt,
  attemptOf,
  checkAnswer,
  diamondsPerAnswer,
  judge,
  judgedRounds,
  type Result,
  shownQuestion,
  startPractice,
  startRound,
} from './attempts';
import { CATEGORIES, type Category, categoryOf } from './bank';
import { type Config, configById, configFor, FEES, published, ROUND_LENGTH } from './configs';

const TIME_LIMIT = '2:30';
const TIME_LIMIT_SECONDS = 150;

const dollars = (cents: number): number => cents / 100;

/** What the phone is told of a round. */
const startReply = (world: World, attempt: Attempt): Wire => ({
  success: true,
  attempt_id: attempt.id,
  config_id: attempt.configId,
  category_name: configById(world, attempt.configId)?.category.name ?? '',
  fee_deducted: dollars(attempt.fee),
  coin_multiplier: diamondsPerAnswer(attempt.fee),
  questions: attempt.asked.map(shownQuestion),
});

function trendOf({ score, average }: Result): 'up' | 'down' | 'same' {
  if (average === null || score === average) return 'same';
  return score > average ? 'up' : 'down';
}

const playsOf = (world: World, config: Config): number =>
  config.plays + world.state.rounds.attempts.filter((one) => one.configId === config.id).length;

function ratingOf(world: World, configId: number): { avg: number; count: number } {
  const stars = world.state.rounds.ratings.filter((rating) => rating.configId === configId);
  const sum = stars.reduce((total, rating) => total + rating.stars, 0);
  return { avg: stars.length ? sum / stars.length : 0, count: stars.length };
}

function row(world: World, config: Config): Wire {
  const { id, name, category, difficulty, fee } = config;
  return {
    id,
    name,
    category: category.name,
    category_code: category.code,
    category_name: category.name,
    category_emoji: category.emoji,
    is_boosted: false,
    entry_fee: dollars(fee),
    questions: ROUND_LENGTH,
    time_limit: TIME_LIMIT,
    difficulty,
    plays: playsOf(world, config),
  };
}

function sorted(world: World, configs: Config[], sort: string): Config[] {
  const value = (config: Config): number => {
    if (sort === 'popular') return -playsOf(world, config);
    if (sort === 'price_low') return config.fee;
    return sort === 'price_high' ? -config.fee : -config.id;
  };
  return configs
    .map((config) => ({ config, at: value(config) }))
    .sort((a, b) => a.at - b.at)
    .map(({ config }) => config);
}

const quizCount = (world: World, { id }: Category): number =>
  published(world).filter(({ category }) => category.id === id).length;

function pageOf<T>(rows: readonly T[], params: Wire, usual: number) {
  const { limit } = pageParams(params, usual);
  const page = Math.max(1, Math.trunc(numberParam(params, 'page') ?? 1));
  const pages = Math.max(1, Math.ceil(rows.length / limit));
  return { page, pages, shown: rows.slice((page - 1) * limit, page * limit) };
}

/** A quiz that the caller made; somebody else's doesn't exist for them. */
function ownQuiz(world: World, userId: number, params: Wire) {
  const id = idParam(params, 'config_id');
  const quiz = world.state.rounds.made.find((made) => made.id === id && made.makerId === userId);
  if (!quiz) throw new Refusal('This quiz was not found.');
  return quiz;
}

const LEVELS = ['easy', 'medium', 'hard'];

const routes: RpcRoutes = {
  '/api/mobile/quiz/start': member(({ world, caller }, params) => {
    const fee = Math.round((numberParam(params, 'entry_fee') ?? 0) * 100);
    const config = configFor(textParam(params, 'category_code') || 'general', fee);
    if (!config) throw new Refusal('There is no quiz at this entry fee here. Choose another one.');
    try {
      return startReply(world, startRound(world, caller.id, config));
    } catch (error) {
      // The app offers a top-up only for a call that failed.
      const isPoor = error instanceof Refusal && error.code === 'insufficient_balance';
      throw isPoor ? new HttpFailure(200, 'Insufficient balance in My Deposits') : error;
    }
  }),

  '/api/quiz/practice/start': member(({ world, caller }) =>
    startReply(world, startPractice(world, caller.id)),
  ),

  '/api/mobile/quiz/check': member(({ world, caller }, params) => {
    const attempt = attemptOf(world, caller.id, idParam(params, 'attempt_id'));
    const questionId = idParam(params, 'question_id');
    const { correct, right } = checkAnswer(attempt, questionId, idParam(params, 'answer_id'));
    return { success: true, correct, correct_id: right, correct_answer_id: right };
  }),

  '/api/mobile/quiz/submit': member(({ world, caller }, params) => {
    const attempt = attemptOf(world, caller.id, idParam(params, 'attempt_id'));
    const sent = list(params.answers).map(record);
    const result = judge(
      world,
      attempt,
      new Map(sent.map(({ question_id, answer_id }) => [number(question_id), number(answer_id)])),
    );
    return {
      success: true,
      score: result.score,
      total: attempt.asked.length,
      coins_earned: result.diamonds,
      kes_won: dollars(result.jackpot),
      jackpot_won: result.jackpot > 0,
      jackpot_coins: 0,
      avg_score: result.average,
      trend: trendOf(result),
      streak_bonus: result.streakBonus,
    };
  }),

  '/api/quiz/economy': member(() => ({
    success: true,
    diamond_value_usd: 0.01,
    jackpot_multiple: 100,
    tiers: FEES.filter((fee) => fee > 0).map((fee) => ({
      entry_fee: dollars(fee),
      diamonds_per_correct: diamondsPerAnswer(fee),
      jackpot_usd: fee,
    })),
  })),

  '/api/categories': member(({ world }) =>
    CATEGORIES.map((category) => ({
      id: category.id,
      code: category.code,
      name: category.name,
      emoji: category.emoji,
      entry_fee: 0.5,
      tiers: FEES.map(dollars),
      difficulty: category.difficulty,
      quiz_count: quizCount(world, category),
    })),
  ),

  '/api/explore': member(({ world }, params) => {
    const code = textParam(params, 'category').toLowerCase();
    const difficulty = textParam(params, 'difficulty');
    const search = textParam(params, 'search').toLowerCase();
    const found = published(world).filter(
      (config) =>
        (!code || config.category.code === code) &&
        (!difficulty || config.difficulty === difficulty) &&
        `${config.name} ${config.category.name}`.toLowerCase().includes(search),
    );
    const inOrder = sorted(world, found, textParam(params, 'sort'));
    const { pages, shown } = pageOf(inOrder, params, 20);
    const popular = sorted(world, published(world), 'popular');
    return {
      success: true,
      quizzes: shown.map((config) => row(world, config)),
      featured: popular.slice(0, 5).map((config) => row(world, config)),
      categories: CATEGORIES.map((category) => ({
        code: category.code,
        name: category.name,
        emoji: category.emoji,
        count: quizCount(world, category),
      })),
      total: found.length,
      total_pages: pages,
    };
  }),

  '/api/category/:code': member(({ world, path }, params) => {
    const category = categoryOf(path.code ?? '');
    if (!category) return { error: 'This category was not found.', redirect: true };
    const all = published(world).filter((config) => config.category === category);
    const { page, pages, shown } = pageOf(all, params, 20);
    return {
      name: category.name,
      emoji: category.emoji,
      description: category.about,
      quiz_count: all.length,
      quizzes: shown.map((config) => ({
        ...row(world, config),
        time_limit: TIME_LIMIT_SECONDS,
        rating: ratingOf(world, config.id).avg,
        bonus: config.fee,
      })),
      page,
      total_pages: pages,
      has_prev: page > 1,
      has_next: page < pages,
    };
  }),

  '/api/challenge/detail': member(({ world, caller }, params) => {
    const config = configById(world, idParam(params, 'config_id'));
    if (!config?.published && config?.makerId !== caller.id) return { error: 'Quiz not found' };
    const filled = slotsOf(world, caller.id);
    const { makerId } = config;
    const made = published(world).filter((other) => other.makerId === makerId).length;
    const related = published(world).filter(
      ({ id, category }) => id !== config.id && category === config.category,
    );
    return {
      ...row(world, config),
      attempt_count: playsOf(world, config),
      rating: ratingOf(world, config.id),
      creator: {
        name: makerId ? nameFor(world, makerId, caller.id) : 'Brivano Team',
        quizzes: made,
        is_official: !makerId,
      },
      gift_progress: { current: filled, target: BOX_SIZE, remaining: BOX_SIZE - filled },
      related: related.map((other) => ({
        id: other.id,
        name: other.name,
        entry_fee: dollars(other.fee),
        attempt_count: playsOf(world, other),
      })),
    };
  }),

  '/challenge/replay/:id/json': member(({ world, caller, path }) => {
    const attempt = attemptOf(world, caller.id, Number(path.id));
    // Who still plays must not read the answers here.
    if (!attempt.result) throw new Refusal('This round has not been finished yet.');
    const { score } = attempt.result;
    return {
      success: true,
      replay_data: attempt.asked.map(({ id, text, answers, right }, at) => ({
        question_number: at + 1,
        question_text: text,
        options: answers.map((answer, place) => ({
          text: answer,
          is_correct: place + 1 === right,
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

  '/api/my-quizzes': member(({ world, caller }, params) => {
    const { offset, limit } = pageParams(params, 20);
    const played = judgedRounds(world, caller.id).reverse();
    const wins = played.filter(hasPassed).length;
    return {
      success: true,
      quizzes: played.slice(offset, offset + limit).map((attempt) => ({
        id: attempt.id,
        config_id: attempt.configId,
        name: configById(world, attempt.configId)?.name ?? 'Quiz',
        category: configById(world, attempt.configId)?.category.name ?? '',
        category_code: configById(world, attempt.configId)?.category.code ?? '',
        score: attempt.result.score,
        total: attempt.asked.length,
        date: toServerTime(attempt.result.at),
        passed: hasPassed(attempt),
        payout: dollars(attempt.result.jackpot),
        entry_fee: dollars(attempt.fee),
      })),
      total: played.length,
      wins,
      win_rate: played.length ? Math.round((wins / played.length) * 100) : 0,
      has_more: offset + limit < played.length,
    };
  }),

  '/quiz/rating/:id': member(({ world, caller, path }) => {
    const own = world.state.rounds.ratings.find(
      ({ userId, configId }) => userId === caller.id && configId === Number(path.id),
    );
    return { stars: own?.stars ?? 0, comment: own?.comment ?? '' };
  }),

  '/quiz/rate': member(({ world, caller }, params) => {
    const configId = idParam(params, 'quiz_id');
    const stars = idParam(params, 'stars');
    if (!configById(world, configId)) throw new Refusal('This quiz was not found.');
    if (stars < 1 || stars > 5) throw new Refusal('Choose one to five stars.');
    const comment = textParam(params, 'comment', 500);
    const { ratings } = world.state.rounds;
    const own = ratings.find((one) => one.userId === caller.id && one.configId === configId);
    if (own) Object.assign(own, { stars, comment });
    else ratings.push({ userId: caller.id, configId, stars, comment });
    return { success: true };
  }),

  '/api/quiz/detail': member(({ world, caller }, params) => {
    const {
      name,
      about,
      categoryId,
      difficulty,
      questions,
      published: active,
    } = ownQuiz(world, caller.id, params);
    return {
      success: true,
      name,
      description: about,
      category_id: categoryId,
      difficulty,
      active,
      questions: questions.map(([title]) => ({ title })),
    };
  }),

  '/api/quiz/edit': member(({ world, caller }, params) => {
    const quiz = ownQuiz(world, caller.id, params);
    const name = neededText(params, 'title', 200);
    const categoryId = idParam(params, 'category_id');
    const difficulty = textParam(params, 'difficulty');
    if (!CATEGORIES.some(({ id }) => id === categoryId)) throw new Refusal('Choose a category.');
    if (!LEVELS.includes(difficulty)) throw new Refusal('Choose a difficulty.');
    Object.assign(quiz, { name, about: textParam(params, 'description'), categoryId, difficulty });
    return { success: true };
  }),

  '/api/quiz/delete': member(({ world, caller }, params) => {
    const quiz = ownQuiz(world, caller.id, params);
    if (quiz.published) throw new Refusal('A published quiz can’t be deleted.');
    const { made } = world.state.rounds;
    made.splice(made.indexOf(quiz), 1);
    return { success: true };
  }),
};

const PASS_MARK = 7;

export const hasPassed = ({ result }: { result: Result }): boolean => result.score >= PASS_MARK;

/** A seeded member's round with as many right answers. */
export function play(world: World, userId: number, code: string, fee: number, right: number): void {
  const config = configFor(code, fee);
  if (!config) return;
  const attempt = startRound(world, userId, config);
  for (const question of attempt.asked) {
    const wrong = (question.right % question.answers.length) + 1;
    checkAnswer(attempt, question.id, question.id <= right ? question.right : wrong);
  }
  judge(world, attempt, new Map());
}

export default area({
  seed: () => ({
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
    [9, (world) => play(world, 11, 'general', 0, 6)],
    [7, (world) => play(world, 15, 'kenya', 50, 8)],
    [3, (world) => play(world, 14, 'sports', 50, 7)],
    [2, (world) => play(world, 11, 'food', 0, 9)],
  ],
  routes,
});
