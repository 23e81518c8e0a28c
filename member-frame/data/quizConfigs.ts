import { api } from '../../api/backend';
import { count, countOr, flag, listOf, maybeCount, recordOf, words } from '../../api/fields';
import type { QuizFilters } from '../../api/methods/quizzes';
import { minutesAndSeconds } from '../../utils/dates';
import { number, record, records, text, type Wire } from '../../utils/json';
import { answered } from '../../utils/reply';
import { readQuizCategories } from './quizEconomy';

/** A category's page sends it in seconds, everything else as "2:30". */
const limitOf = ({ time_limit }: Wire): string =>
  typeof time_limit === 'number' ? minutesAndSeconds(time_limit) : text(time_limit);

/** One quiz of the catalogue. Pages and links hand it on under the server's own names. */
export const toQuizConfig = recordOf({
  id: count('id'),
  name: words('name'),
  category: words('category'),
  category_emoji: words('category_emoji'),
  /** By which the server picks the questions. */
  category_code: words('category_code'),
  category_name: words('category_name'),
  /** In US dollars; 0 is free and pays Silver. None where the page before didn't know. */
  entry_fee: maybeCount('entry_fee'),
  questions: count('questions'),
  time_limit: limitOf,
  difficulty: words('difficulty'),
  players: count('players'),
  plays: count('plays'),
  is_boosted: flag('is_boosted'),
});

export type QuizConfig = ReturnType<typeof toQuizConfig>;

const PAGE = 40;

/** A row of a list; one without a fee is free. */
export function toQuizRow(sent: Wire): QuizConfig {
  const config = toQuizConfig(sent);
  return { ...config, entry_fee: config.entry_fee ?? 0 };
}

export async function readCatalogue(filters: QuizFilters, page: number) {
  const reply = answered((await api.getExploreQuizzes({ ...filters, page, limit: PAGE })) as Wire);
  return {
    rows: records(reply.quizzes).map(toQuizRow),
    more: page < number(reply.total_pages, 1),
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
  id: count('id'),
  name: words('name'),
  entry_fee: count('entry_fee'),
  plays: count('attempt_count'),
});

/** What the server tells of a quiz on its own page. */
const toQuizDetail = recordOf({
  name: words('name'),
  category: words('category'),
  category_emoji: words('category_emoji'),
  category_code: words('category_code'),
  /** In US dollars. */
  entry_fee: maybeCount('entry_fee'),
  /** Why the member can't pay for it; mostly empty. */
  closed: words('closed'),
  /** A battle or a cup counts the member's next round of it. */
  isAwaited: flag('is_awaited'),
  questions: count('questions'),
  time_limit: limitOf,
  difficulty: words('difficulty'),
  plays: count('attempt_count'),
  stars: count('rating.avg'),
  ratings: count('rating.count'),
  creator: words('creator.name', 'Brivano Team'),
  isOfficial: ({ creator }) => record(creator).is_official === true,
  /** How many quizzes that creator made. */
  made: count('creator.quizzes'),
  /** Rounds towards the next gift box. */
  boxNow: count('gift_progress.current'),
  boxFull: countOr('gift_progress.target', 5),
  boxLeft: countOr('gift_progress.remaining', 5),
  related: listOf('related', toRelated),
});

export type QuizDetail = Awaited<ReturnType<typeof readQuizDetail>>;

/**
 * What a quiz's own page shows, with the quiz as it is started. Its fee mostly stands in the catalogue
 * alone; it is none where that doesn't have the quiz. The quiz for a member's round in a battle or a cup
 * may not be in there, and is free.
 */
export async function readQuizDetail(config: QuizConfig, isRound = false) {
  const detail = toQuizDetail(answered((await api.getChallengeDetail(config.id)) as Wire | null));
  const quiz = await withCategory(config, detail);
  // Never what another page took it for: the server takes its own.
  const found = isRound ? { name: quiz.category_name, entry_fee: 0 } : undefined;
  const { entry_fee, name } =
    detail.entry_fee === undefined ? (found ?? (await findRow(quiz))) : detail;
  return { ...detail, quiz: { ...quiz, name: quiz.name || name, entry_fee } };
}

async function findRow({ id, name, category_code }: QuizConfig) {
  const filters = [name && { search: name }, category_code && { category: category_code }];
  for (const filter of filters) {
    for (let page = 1, more = Boolean(filter); filter && more; page += 1) {
      const read = await readCatalogue(filter, page);
      const row = read.rows.find((one) => one.id === id);
      if (row) return row;
      more = read.more;
    }
  }
  return { name: '', entry_fee: undefined };
}

/** The quiz with the category in which it is played: asked for by a wrong one, it is another quiz. */
async function withCategory(
  config: QuizConfig,
  detail: ReturnType<typeof toQuizDetail>,
): Promise<QuizConfig> {
  const name = detail.category || config.category_name || config.category;
  const code = detail.category_code || config.category_code;
  if (code) return { ...config, category_code: code, category_name: name };
  const categories = name ? await readQuizCategories() : [];
  const found = categories.find((one) => one.name.toLowerCase() === name.toLowerCase());
  return { ...config, category_code: found?.code ?? '', category_name: found?.name ?? '' };
}
