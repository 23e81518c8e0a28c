/*
 * Checks the wording of times and deadlines at the points where it changes. Each relative time is
 * measured from a fixed `now`, so the results don't depend on when the tests run. Most dates are
 * built in local time, as the functions read them, while the deadlines are compared in UTC.
 */
import {
  clockOrDay,
  dayHeading,
  daysAgo,
  daysLeft,
  shortAgo,
  shortDateAndTime,
  shortWeekday,
  timeAgo,
} from './dates';

const MINUTE = 60_000;
/**
 * Ten minutes past midnight, so that something a few minutes old can already belong to yesterday.
 */
const now = new Date(2026, 2, 5, 0, 10).getTime();

test.each([
  [-5, 'just now'],
  [59 / 60, 'just now'],
  [1, '1 min ago'],
  [40, '40 min ago'],
  [60, '1 hr ago'],
  [23 * 60 + 59, '23 hrs ago'],
  [24 * 60, '4 Mar, 00:10'],
])('%d minutes ago is "%s"', (minutes, words) => {
  expect(timeAgo(now - minutes * MINUTE, now)).toBe(words);
});

// Rounds at each step, unlike `timeAgo`: 59.7 minutes become 60 and so 1 hour, and 23 h 40 min
// become 24 hours and so "Yesterday".
test.each([
  [-5, 'now'],
  [0.45, 'now'],
  [59.7, '1h ago'],
  [90, '2h ago'],
  [23 * 60 + 40, 'Yesterday'],
  [36 * 60, '2d ago'],
  [Number.NaN, ''],
])('%d minutes ago is "%s" in short', (minutes, words) => {
  expect(shortAgo(now - minutes * MINUTE, now)).toBe(words);
});

test.each([
  [new Date(2026, 2, 5, 0, 5), '12:05 AM'],
  [new Date(2026, 2, 4, 23, 59), 'Yesterday'],
  [new Date(2025, 10, 9), '9 Nov'],
  [new Date(''), ''],
])('a chat last used at %s says "%s"', (at, words) => {
  // Some versions of `Intl` put a narrow no-break space before "AM".
  expect(clockOrDay(at.getTime(), now).replace(/\s/g, ' ')).toBe(words);
});

// Counts full periods of 24 hours, not calendar days, and months of 30 days: 59 / 30 gives 1.
test.each([
  [-2, 'today'],
  [23 / 24, 'today'],
  [1, 'yesterday'],
  [29, '29 days ago'],
  [30, '1 month ago'],
  [59, '1 month ago'],
  [60, '2 months ago'],
  [400, '13 months ago'],
  [Number.NaN, ''],
])('%d days ago is "%s"', (days, words) => {
  expect(daysAgo(now - days * 24 * 60 * MINUTE, now)).toBe(words);
});

// Here the calendar day decides: 23:30 is only 40 minutes ago.
test.each([
  [new Date(2026, 2, 5, 0, 0), 'Today'],
  [new Date(2026, 2, 4, 23, 30), 'Yesterday'],
  [new Date(2026, 2, 3, 23, 59), '3 March'],
  [new Date(2025, 2, 5, 0, 10), '5 March'],
])('%s has the heading "%s"', (day, heading) => {
  expect(dayHeading(day.getTime(), now)).toBe(heading);
});

test('September is shortened to three letters, like the other months', () => {
  const ms = new Date(2026, 8, 9, 7, 5).getTime();
  expect([shortWeekday(ms), shortDateAndTime(ms)]).toEqual(['Wed', '9 Sep, 07:05']);
});

// Rounds up from noon: 7 March is 1.5 days away, so 2. 5 March gives -0.5, which rounds to zero.
test.each([
  ['2026-03-07', '2 days left'],
  ['2026-03-06 00:00:00', '1 day left'],
  ['2026-03-05', 'Last day'],
  ['2026-03-04', 'Ended'],
  ['', 'No deadline'],
  [undefined, 'No deadline'],
  ['soon', 'No deadline'],
])('at noon of 5 March the deadline %j reads "%s"', (deadline, words) => {
  expect(daysLeft(deadline, Date.UTC(2026, 2, 5, 12))).toBe(words);
});
