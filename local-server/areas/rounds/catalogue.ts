/*
 * Lets members browse, search and rate quizzes. The list routes start from the published quizzes,
 * filter and sort them, cut out a page and turn each quiz into a row for the app. Play counts and
 * average ratings aren't stored but worked out from the rounds and ratings in the world's state on
 * each request. Only the rating route changes that state.
 */
import { exclusionReason } from '@/local-server/areas/exclusion';
import { BOX_SIZE, boxProgressOf } from '@/local-server/areas/giftBoxes';
import { nameFor } from '@/local-server/areas/people/members';
import { dollars } from '@/local-server/areas/wallet';
import { idParam, pageOf, textParam } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { minutesAndSeconds } from '@/utils/dates';
import type { Wire } from '@/utils/json';
import { JACKPOT_LIMIT_SECONDS } from '@/utils/quizPay';
import { CATEGORIES, type Category, categoryOf } from './bank';
import {
  type Config,
  codeOf,
  configById,
  FEES,
  isVisibleTo,
  publishedConfigs,
  ROUND_LENGTH,
} from './configs';
import { sharedFor } from './shared';

/**
 * A round counts from its start, whether or not it was finished, because attempts are stored as
 * soon as they begin.
 */
const playsOf = (world: World, config: Config): number =>
  config.plays + world.state.rounds.attempts.filter((one) => one.configId === config.id).length;

/**
 * Stars of 4 and 5 give an average of 4.5 and a count of 2. Without ratings the average is 0,
 * which avoids a division by zero.
 */
function ratingOf(world: World, configId: number): { avg: number; count: number } {
  const quizRatings = world.state.rounds.ratings.filter((rating) => rating.configId === configId);
  const sum = quizRatings.reduce((total, rating) => total + rating.stars, 0);
  return { avg: quizRatings.length ? sum / quizRatings.length : 0, count: quizRatings.length };
}

/**
 * A round never has more questions than the quiz itself, so a member's quiz with three questions
 * shows 3 instead of 10.
 */
const configDetails = ({ category, difficulty, questions }: Config) => ({
  category: category.name,
  category_emoji: category.emoji,
  questions: Math.min(ROUND_LENGTH, questions.length),
  time_limit: minutesAndSeconds(JACKPOT_LIMIT_SECONDS),
  difficulty,
});

const configRow = (world: World, config: Config): Wire => ({
  id: config.id,
  name: config.name,
  ...configDetails(config),
  is_boosted: false,
  entry_fee: dollars(config.fee),
  plays: playsOf(world, config),
  ...extraFields({ category_code: codeOf(config), category_name: config.category.name }),
});

/**
 * Sorts by ascending key, so keys are negated where the highest should come first. An unknown or
 * empty `sort` puts the highest id first.
 */
function sortConfigs(world: World, configs: Config[], sort: string): Config[] {
  const sortKey = (config: Config): number => {
    if (sort === 'popular') return -playsOf(world, config);
    if (sort === 'price_low') return config.fee;
    return sort === 'price_high' ? -config.fee : -config.id;
  };
  // Each key is worked out once, before sorting, because counting plays goes through all attempts.
  // Mapping also makes a new array, so the caller's list keeps its order. Equal keys stay in
  // catalogue order.
  return configs
    .map((config) => ({ config, key: sortKey(config) }))
    .sort((a, b) => a.key - b.key)
    .map(({ config }) => config);
}

/**
 * Includes published quizzes by members, which belong to one of the same categories.
 */
const countQuizzes = (world: World, { id }: Category): number =>
  publishedConfigs(world).filter(({ category }) => category.id === id).length;

/** Routes for finding and rating quizzes. */
export const catalogueRoutes: RpcRoutes = {
  '/api/categories': member(({ world }) =>
    CATEGORIES.map((category) => ({
      id: category.id,
      code: category.code,
      name: category.name,
      emoji: category.emoji,
      entry_fee: 0.5,
      tiers: FEES.map(dollars),
      difficulty: category.difficulty,
      quiz_count: countQuizzes(world, category),
    })),
  ),

  '/api/explore': member(({ world }, params) => {
    // An empty category or difficulty turns its filter off, and an empty search matches every
    // quiz. The category code and search are put in lower case first, but the difficulty has to
    // match exactly.
    const code = textParam(params, 'category').toLowerCase();
    const difficulty = textParam(params, 'difficulty');
    const search = textParam(params, 'search').toLowerCase();
    const matches = publishedConfigs(world).filter(
      (config) =>
        (!code || config.category.code === code) &&
        (!difficulty || config.difficulty === difficulty) &&
        `${config.name} ${config.category.name}`.toLowerCase().includes(search),
    );
    // Sorting has to come before paging, or each page would only be sorted within itself.
    const sortedConfigs = sortConfigs(world, matches, textParam(params, 'sort'));
    const { pageCount, rows } = pageOf(params, sortedConfigs, 20);
    // The featured quizzes ignore the filters: they are the five most played of the whole
    // catalogue, so they stay the same while a member searches.
    const popularConfigs = sortConfigs(world, publishedConfigs(world), 'popular');
    return {
      success: true,
      quizzes: rows.map((config) => configRow(world, config)),
      featured: popularConfigs.slice(0, 5).map((config) => configRow(world, config)),
      categories: CATEGORIES.map((category) => ({
        code: category.code,
        name: category.name,
        emoji: category.emoji,
        count: countQuizzes(world, category),
      })),
      total: matches.length,
      total_pages: pageCount,
    };
  }),

  '/api/category/:code': member(({ world, pathParams }, params) => {
    const category = categoryOf(pathParams.code ?? '');
    if (!category) return { error: 'This category was not found.', redirect: true };
    // Compares the objects themselves, so `categoryOf` has to return the same object that the
    // quizzes hold, not a copy.
    const quizzes = publishedConfigs(world).filter((config) => config.category === category);
    // In plain mode the request's parameters aren't passed on, so it can't choose a page.
    const { page, pageCount, rows } = pageOf(isPlain() ? {} : params, quizzes, 20);
    // `time_limit` must come after the spread row: it replaces the formatted text there with a
    // number of seconds.
    return {
      name: category.name,
      emoji: category.emoji,
      description: category.about,
      quiz_count: quizzes.length,
      quizzes: rows.map((config) => ({
        ...configRow(world, config),
        time_limit: JACKPOT_LIMIT_SECONDS,
        rating: ratingOf(world, config.id).avg,
        bonus: config.fee,
      })),
      page,
      total_pages: pageCount,
      has_prev: page > 1,
      has_next: page < pageCount,
    };
  }),

  '/api/challenge/detail': member(({ world, caller }, params) => {
    // `configById` also finds drafts and the practice round, so the visibility check has to
    // follow. A hidden quiz gets the same error as a missing one, which doesn't reveal that a
    // draft exists. The practice round is unpublished and has no maker, so it is hidden from
    // everyone.
    const config = configById(world, idParam(params, 'config_id'));
    if (!isVisibleTo(caller.id, config)) return { error: 'Quiz not found' };
    const filledCount = boxProgressOf(world, caller.id);
    const { makerId } = config;
    // For built-in quizzes `makerId` is undefined on both sides, so this counts all of them. For a
    // member it leaves out drafts, so it can be 0 when makers open their own.
    const count = publishedConfigs(world).filter((other) => other.makerId === makerId).length;
    const relatedConfigs = publishedConfigs(world).filter(
      ({ id, category }) => id !== config.id && category === config.category,
    );
    return {
      ...configDetails(config),
      attempt_count: playsOf(world, config),
      rating: ratingOf(world, config.id),
      creator: {
        name: makerId ? nameFor(world, makerId, caller.id) : 'Brivano Team',
        quizzes: count,
        is_official: !makerId,
      },
      gift_progress: { current: filledCount, target: BOX_SIZE, remaining: BOX_SIZE - filledCount },
      related: relatedConfigs.map((other) => ({
        id: other.id,
        name: other.name,
        entry_fee: dollars(other.fee),
        attempt_count: playsOf(world, other),
      })),
      ...extraFields({
        ...configRow(world, config),
        closed: exclusionReason(world, caller.id, config.fee),
        is_awaited: sharedFor(world, caller.id, config.id) !== undefined,
      }),
    };
  }),

  '/quiz/rating/:id': member(({ world, caller, pathParams }) => {
    // An id that isn't a number becomes NaN, which equals nothing. The reply is then the same as
    // for an unrated quiz: 0 stars and no comment.
    const ownRating = world.state.rounds.ratings.find(
      ({ userId, configId }) => userId === caller.id && configId === Number(pathParams.id),
    );
    return { stars: ownRating?.stars ?? 0, comment: ownRating?.comment ?? '' };
  }),

  '/quiz/rate': member(({ world, caller }, params) => {
    const configId = idParam(params, 'quiz_id');
    const stars = idParam(params, 'stars');
    if (!configById(world, configId)) throw new Refusal('This quiz was not found.');
    if (stars < 1 || stars > 5) throw new Refusal('Choose one to five stars.');
    const comment = textParam(params, 'comment', 500);
    const { ratings } = world.state.rounds;
    // Keeps one rating for each member and quiz. Rating again changes the existing entry, so it
    // moves the average without raising the count.
    const ownRating = ratings.find((one) => one.userId === caller.id && one.configId === configId);
    if (ownRating) Object.assign(ownRating, { stars, comment });
    else ratings.push({ userId: caller.id, configId, stars, comment });
    return { success: true };
  }),
};
