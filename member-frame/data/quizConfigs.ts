import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeNumberFrom,
  numberFrom,
  numberOr,
  recordOf,
  textFrom,
} from '@/api/fields';
import type { QuizFilters } from '@/api/methods/quizzes';
import { minutesAndSeconds } from '@/utils/dates';
import { number, record, records, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { readQuizCategories } from './quizEconomy';

/** Returns the time limit, such as "2:30". The category page gets it in seconds. */
const timeLimitOf = ({ time_limit }: Wire): string =>
  typeof time_limit === 'number' ? minutesAndSeconds(time_limit) : text(time_limit);

/**
 * A quiz of the catalogue. The fields keep the server's names, because pages and links pass it on.
 */
export const toQuizConfig = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  category: textFrom('category'),
  category_emoji: textFrom('category_emoji'),
  /** The server uses this code to choose the questions. */
  category_code: textFrom('category_code'),
  category_name: textFrom('category_name'),
  /**
   * In US dollars. Quizzes for 0 are free and pay Silver. Undefined if the previous page didn't
   * know the fee.
   */
  entry_fee: maybeNumberFrom('entry_fee'),
  questions: numberFrom('questions'),
  time_limit: timeLimitOf,
  difficulty: textFrom('difficulty'),
  players: numberFrom('players'),
  plays: numberFrom('plays'),
  is_boosted: flag('is_boosted'),
});

export type QuizConfig = ReturnType<typeof toQuizConfig>;

const PAGE_SIZE = 40;

/** Reads a row of a list. A quiz without a fee is free. */
export function toQuizRow(data: Wire): QuizConfig {
  const config = toQuizConfig(data);
  return { ...config, entry_fee: config.entry_fee ?? 0 };
}

export async function readCatalogue(filters: QuizFilters, page: number) {
  const reply = requireReply(
    (await api.getExploreQuizzes({ ...filters, page, limit: PAGE_SIZE })) as Wire,
  );
  return {
    rows: records(reply.quizzes).map(toQuizRow),
    hasMore: page < number(reply.total_pages, 1),
    total: number(reply.total),
    featured: records(reply.featured).map(toQuizRow),
    categories: records(reply.categories).map((category) => ({
      code: text(category.code).toLowerCase(),
      name: text(category.name),
      emoji: text(category.emoji),
      count: number(category.count),
    })),
  };
}

const toRelated = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  entry_fee: numberFrom('entry_fee'),
  playCount: numberFrom('attempt_count'),
});

/** What the server sends for the quiz's own page. */
const toQuizDetail = recordOf({
  name: textFrom('name'),
  category: textFrom('category'),
  category_emoji: textFrom('category_emoji'),
  category_code: textFrom('category_code'),
  /** In US dollars. */
  entry_fee: maybeNumberFrom('entry_fee'),
  /** Why the member can't pay for the quiz. Usually empty. */
  closedReason: textFrom('closed'),
  /** The member's next round of this quiz counts for a battle or a cup. */
  isAwaited: flag('is_awaited'),
  questions: numberFrom('questions'),
  time_limit: timeLimitOf,
  difficulty: textFrom('difficulty'),
  playCount: numberFrom('attempt_count'),
  stars: numberFrom('rating.avg'),
  ratingCount: numberFrom('rating.count'),
  creator: textFrom('creator.name', 'Brivano Team'),
  isOfficial: ({ creator }) => record(creator).is_official === true,
  /** How many quizzes the creator has made. */
  creatorQuizCount: numberFrom('creator.quizzes'),
  /** Rounds towards the next gift box. */
  boxGameCount: numberFrom('gift_progress.current'),
  gamesPerBox: numberOr('gift_progress.target', 5),
  gamesToNextBox: numberOr('gift_progress.remaining', 5),
  related: listOf('related', toRelated),
});

export type QuizDetail = Awaited<ReturnType<typeof readQuizDetail>>;

/**
 * Returns what a quiz's own page shows, and the config with which the quiz is started. Usually,
 * only the catalogue has the fee. It is `undefined` if the quiz isn't in the catalogue. With
 * `isRound`, the quiz is for a battle or a cup: it is free, and may not be in the catalogue.
 */
export async function readQuizDetail(config: QuizConfig, isRound = false) {
  const detail = toQuizDetail(requireReply(await api.getChallengeDetail(config.id)));
  const quiz = await withCategory(config, detail);
  // Ignores the fee that another page passed on, as the server charges the current one.
  const category = isRound ? { name: quiz.category_name, entry_fee: 0 } : undefined;
  const { entry_fee, name } =
    detail.entry_fee === undefined ? (category ?? (await findRow(quiz))) : detail;
  return { ...detail, quiz: { ...quiz, name: quiz.name || name, entry_fee } };
}

async function findRow({ id, name, category_code }: QuizConfig) {
  const filters = [name && { search: name }, category_code && { category: category_code }];
  for (const filter of filters) {
    for (let page = 1, hasMore = Boolean(filter); filter && hasMore; page += 1) {
      const catalogue = await readCatalogue(filter, page);
      const row = catalogue.rows.find((one) => one.id === id);
      if (row) return row;
      hasMore = catalogue.hasMore;
    }
  }
  return { name: '', entry_fee: undefined };
}

/** Adds the quiz's category. With a wrong one, the server would start another quiz. */
async function withCategory(
  config: QuizConfig,
  detail: ReturnType<typeof toQuizDetail>,
): Promise<QuizConfig> {
  const name = detail.category || config.category_name || config.category;
  const code = detail.category_code || config.category_code;
  if (code) return { ...config, category_code: code, category_name: name };
  const categories = name ? await readQuizCategories() : [];
  const category = categories.find((one) => one.name.toLowerCase() === name.toLowerCase());
  return { ...config, category_code: category?.code ?? '', category_name: category?.name ?? '' };
}
