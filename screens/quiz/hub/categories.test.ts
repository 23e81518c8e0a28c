/*
 * Checks the functions behind the quiz hub, from converting the server's categories to filtering,
 * sorting and finding them. The tests share three sample categories, so a change to one of them
 * can alter the expected results of several tests.
 */
import {
  cardFeeOf,
  countActiveFilters,
  filterCategories,
  findCategory,
  NO_FILTERS,
  sortCategories,
  toHubCategories,
} from './categories';

/**
 * Each sample also offers the tiers 0 and 1, so the "free" filter alone keeps all three.
 */
const category = (
  code: string,
  name: string,
  entryFee: number,
  difficulty = '',
  quizCount = 0,
) => ({
  id: 1,
  code,
  name,
  emoji: '',
  entryFee,
  tiers: [0, 1, entryFee],
  difficulty,
  quizCount,
});

const categories = toHubCategories([
  category('kenya', 'Kenyan History', 0.5, 'hard', 3),
  category('law', 'Law', 2, 'easy', 9),
  category('food', 'Food', 0, 'mixed', 9),
]);
test('a category without a list of entry fees has only its own', () => {
  const [hub] = toHubCategories([{ ...category('kenya', 'Kenyan History', 0.5), tiers: [] }]);
  expect(hub?.tiers).toEqual([0.5]);
});

const codes = (list: readonly { code: string }[]) => list.map(({ code }) => code).join(' ');

// The case "free" and "hard" drops only law, which is easy; food stays, because "mixed" fits every
// level.
test.each([
  [{}, 'kenya law food'],
  [{ group: 'academic' }, 'law'],
  [{ price: '0.5' }, 'kenya'],
  [{ price: 'free', difficulty: 'hard' }, 'kenya food'],
  [{ search: '  KENYA ' }, 'kenya'],
  [{ search: 'law', group: 'fun' }, ''],
])('the filters %j leave "%s"', (filters, expected) => {
  expect(codes(filterCategories(categories, { ...NO_FILTERS, ...filters }))).toBe(expected);
});

// Law and food tie at 9 quizzes, so "popular" expects the stable sort to keep their input order.
test.each([
  ['popular', 'law food kenya'],
  ['low', 'food kenya law'],
  ['high', 'law kenya food'],
  ['az', 'food kenya law'],
])('sorted by %s: %s', (sort, order) => {
  expect(codes(sortCategories(categories, sort))).toBe(order);
});

test('finds a category by its code or part of its name, and shows the fee for the chosen price', () => {
  expect(findCategory(categories, 'HISTORY')?.code).toBe('kenya');
  expect(findCategory(categories, 'kenyan-history')?.code).toBe('kenya');
  expect(findCategory(categories, 'history of art')).toBeUndefined();
  const [kenya] = categories;
  expect(kenya && ['all', 'free', '1'].map((price) => cardFeeOf(kenya, price))).toEqual([
    0.5, 0, 1,
  ]);
  expect(countActiveFilters({ ...NO_FILTERS, difficulty: 'easy', sort: 'az', search: 'x' })).toBe(
    2,
  );
  expect(toHubCategories([])).toHaveLength(12);
});
