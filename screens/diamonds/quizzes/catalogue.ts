/*
 * Holds the pure functions behind the quiz list: filtering, sorting, grouping, and the small
 * values derived from quizzes and filters. None of them changes the array it is given.
 */
import type { DiamondQuiz } from '@/member-frame/data/quizzes';

export interface Filters {
  sort: 'popular' | 'az';
  show: 'all' | 'new' | 'played';
  topic: string | undefined;
}

export const NO_FILTERS: Filters = { sort: 'popular', show: 'all', topic: undefined };

/**
 * Counts the settings that differ from NO_FILTERS, so the two must change together. Sort "az" with
 * topic "Money" gives 2.
 */
export const countActive = ({ sort, show, topic }: Filters): number =>
  Number(sort !== 'popular') + Number(show !== 'all') + Number(topic !== undefined);

/**
 * A Set keeps insertion order, so topics come in the order in which they first occur in the
 * quizzes.
 */
export const topicsOf = (quizzes: DiamondQuiz[]): string[] => [
  ...new Set(quizzes.map(({ category }) => category)),
];

export const rewardOf = ({ questionCount, diamondsPerCorrect }: DiamondQuiz): number =>
  questionCount * diamondsPerCorrect;

/**
 * Copies first because sort() works in place and would reorder the caller's array.
 */
const byPlays = (quizzes: DiamondQuiz[]) => [...quizzes].sort((a, b) => b.plays - a.plays);

export function filterQuizzes(
  quizzes: DiamondQuiz[],
  filters: Filters,
  search: string,
): DiamondQuiz[] {
  const { sort, show, topic } = filters;
  // An empty search matches everything, since every string includes the empty string.
  const query = search.trim().toLowerCase();
  const matches = quizzes.filter(
    ({ name, category, played }) =>
      (topic === undefined || category === topic) &&
      (show === 'all' || played === (show === 'played')) &&
      [name, category].some((text) => text.toLowerCase().includes(query)),
  );
  // Sorting matches in place is fine here, because filter() has already made a new array.
  return sort === 'az' ? matches.sort((a, b) => a.name.localeCompare(b.name)) : byPlays(matches);
}

const RECOMMENDED_COUNT = 6;
const POPULAR_COUNT = 8;

/**
 * Returns the groups that are shown without a filter: quizzes that are new to the member, then
 * popular ones.
 */
export function groupsOf(quizzes: DiamondQuiz[]) {
  const sorted = byPlays(quizzes);
  const recommended = sorted.filter(({ played }) => !played).slice(0, RECOMMENDED_COUNT);
  // Compares by identity, which works because both groups hold objects from the same sorted array.
  const popular = sorted.filter((quiz) => !recommended.includes(quiz)).slice(0, POPULAR_COUNT);
  return { recommended, popular };
}
