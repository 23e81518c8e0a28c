/*
 * Checks how raw server fields become discussions, threads and replies when two names for a field
 * compete, or one is empty or zero.
 */
import { toDiscussion, toReply, toThread } from './records';

test('reads both names of each field, in a different order for the list and the page', () => {
  const data = { category: 'Tips', tag: 'Payments', time_ago: '2 days ago', time: 'Monday' };
  expect(toDiscussion(data)).toMatchObject({ tag: 'Tips', time: '2 days ago' });
  expect(toThread(data)).toMatchObject({ tag: 'Payments', time: 'Monday' });
  expect(toDiscussion({ category: '', tag: 'Tips' }).tag).toBe('Tips');
  // A zero under the first name doesn't settle the count, so the 4 under the second is taken.
  expect(toThread({ reply_count: 0, replies: 4 }).replyCount).toBe(4);
});

// Either sign is enough: an open state with a true flag still counts as solved.
test.each([
  [{ state: 'solved', solved: false }, true],
  [{ state: 'open', solved: true }, true],
  [{ state: 'open' }, false],
])('reads %j as solved: %s', (data, isSolved) => {
  expect(toDiscussion(data).isSolved).toBe(isSolved);
});

test('also reads the older name for the best reply', () => {
  expect(toReply({ is_best: true }).isBest).toBe(true);
});
