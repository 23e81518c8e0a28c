/*
 * Checks the words that `timeLeft` gives for an end date, measured from the fixed moment `NOW`.
 */
import { toContest } from '@/member-frame/data/creatorContests';
import { timeLeft } from './Contests';

const NOW = Date.parse('2026-03-05T12:00:00Z');

// A day that has begun counts in full: 2 days and 23 hours give "3d left", and a single second
// gives "1d left". The exact end already counts as over.
test.each([
  ['2026-03-08 11:00:00', '3d left'],
  ['2026-03-05 12:00:01', '1d left'],
  ['2026-03-05 12:00:00', 'Ended'],
  ['soon', 'Ended'],
  ['', ''],
])('for a contest that ends on "%s", it says "%s"', (end_date, words) =>
  expect(timeLeft(toContest({ end_date }), NOW)).toBe(words),
);
