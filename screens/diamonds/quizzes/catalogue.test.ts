/*
 * Checks the grouping and the filtering of the quiz catalogue against one fixed list of twenty
 * quizzes.
 */
import { toDiamondQuiz } from '@/member-frame/data/quizzes';
import { filterQuizzes, groupsOf, NO_FILTERS } from './catalogue';

/**
 * Ids run from 1 to 20 and names from "Quiz Z" down to "Quiz G", so A–Z order is the reverse of id
 * order. Higher ids have more plays, even ids are played, and ids 1 to 3 are about Money.
 */
const quizzes = Array.from({ length: 20 }, (_, index) =>
  toDiamondQuiz({
    id: index + 1,
    name: `Quiz ${String.fromCharCode(90 - index)}`,
    category: index < 3 ? 'Money' : 'Kenya',
    plays: index,
    played: index % 2 === 1,
  }),
);
const ids = (list: typeof quizzes) => list.map(({ id }) => id);

test('shows quizzes that are new to the member first, and none twice', () => {
  const { recommended, popular } = groupsOf(quizzes);
  expect(ids(recommended)).toEqual([19, 17, 15, 13, 11, 9]);
  // 7 is new to the member but came seventh among the new quizzes, so it is left for the popular
  // group.
  expect(ids(popular)).toEqual([20, 18, 16, 14, 12, 10, 8, 7]);
});

test('also searches topics, and ignores case and outer spaces', () => {
  expect(ids(filterQuizzes(quizzes, NO_FILTERS, ' MONEY '))).toEqual([3, 2, 1]);
  expect(ids(filterQuizzes(quizzes, { ...NO_FILTERS, show: 'played', sort: 'az' }, 'mon'))).toEqual(
    [2],
  );
  expect(ids(filterQuizzes(quizzes, { ...NO_FILTERS, topic: 'Money', sort: 'az' }, ''))).toEqual([
    3, 2, 1,
  ]);
});
