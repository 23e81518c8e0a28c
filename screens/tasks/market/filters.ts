/*
 * Defines the choices a member can make for the task list, the options offered for them, and the
 * functions that apply them. The keys of the options are the values stored in `Choices`, which
 * `filterTasks` compares directly with the fields of a task. An empty string stands for no
 * restriction throughout.
 */
import type { Task } from '@/member-frame/data/tasks/market';
import { TIER_CODES, TIERS, type Tier } from '@/member-frame/data/tasks/tiers';
import { colors } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';

type Sort = 'best' | 'recent' | 'reward_high' | 'reward_low';

export interface Choices {
  search: string;
  tier: Tier | '';
  format: string;
  location: string;
  sort: Sort;
  page: number;
  /** The member has chosen the page, so it replaces the last one. */
  turned: boolean;
}

export const NO_CHOICES: Choices = {
  search: '',
  tier: '',
  format: '',
  location: '',
  sort: 'best',
  page: 1,
  turned: false,
};

/**
 * Being a `Record` over `Tier`, this fails to compile if a tier is added without a colour.
 */
export const TIER_COLORS: Record<Tier, HexColor> = {
  L0: colors.blueVal,
  L1: colors.greenVal,
  L2: colors.purpleSub,
  L3: colors.goldVal,
};

interface Option<Key extends string = string> {
  key: Key;
  label: string;
  color?: HexColor;
}

export const TIER_OPTIONS: readonly Option<Tier | ''>[] = [
  { key: '', label: 'All tiers' },
  ...TIER_CODES.map((key) => ({ key, label: TIERS[key].name, color: TIER_COLORS[key] })),
];

export const FORMATS: readonly Option[] = [
  { key: '', label: 'Tasks and jobs' },
  { key: 'task', label: 'Tasks — one-off' },
  { key: 'job', label: 'Jobs — recurring' },
];

export const LOCATIONS: readonly Option[] = [
  { key: '', label: 'Anywhere' },
  { key: 'remote', label: 'Remote' },
  { key: 'hybrid', label: 'Hybrid' },
  { key: 'onsite', label: 'Onsite' },
];

export const SORTS: readonly Option<Sort>[] = [
  { key: 'best', label: 'Relevance' },
  { key: 'recent', label: 'Newest' },
  { key: 'reward_high', label: 'Pay ↓' },
  { key: 'reward_low', label: 'Pay ↑' },
];

/**
 * 'best' has no comparator, which keeps the order the tasks arrived in.
 */
const COMPARATORS: Record<Sort, ((a: Task, b: Task) => number) | undefined> = {
  best: undefined,
  // Uses the id as the measure of age: a higher id is placed first.
  recent: (a, b) => b.id - a.id,
  reward_high: (a, b) => b.pay - a.pay,
  reward_low: (a, b) => a.pay - b.pay,
};

/** Filters and sorts one page of tasks from the server. */
export function filterTasks(tasks: readonly Task[], choices: Choices): readonly Task[] {
  // The search text and page are not applied here. Since only the given tasks are filtered, the
  // result can be shorter than a page, or empty.
  const { tier, format, location, sort } = choices;
  const matches = tasks.filter(
    (task) =>
      (tier === '' || task.tier === tier) &&
      (format === '' || task.format === format) &&
      (location === '' || task.location === location),
  );
  // `sort` works in place, but on the new array made by `filter`, so the caller's read-only list
  // keeps its order.
  const compare = COMPARATORS[sort];
  return compare ? matches.sort(compare) : matches;
}

/** Returns the page numbers to show. Leaves out those that are far from the current one. */
export function pageNumbers(page: number, pageCount: number): (number | '...')[] {
  // Up to 7 pages are listed in full, and 0 pages give an empty list.
  const allPages = Array.from({ length: pageCount }, (_, index) => index + 1);
  if (pageCount <= 7) return allPages;
  // Takes the current page and its neighbours, leaving out the first and last, which are added
  // below. Page 5 of 10 slices from index 3 to 6, giving 4, 5, 6 and the result 1, ..., 4, 5, 6,
  // ..., 10. Page 1 of 10 gives 1, 2, ..., 10.
  const nearPages = allPages.slice(Math.max(2, page - 1) - 1, Math.min(pageCount - 1, page + 1));
  return [
    1,
    ...(page > 3 ? (['...'] as const) : []),
    ...nearPages,
    ...(page < pageCount - 2 ? (['...'] as const) : []),
    pageCount,
  ];
}
