/*
 * Checks counts on both sides of each change of format, and the labels of days.
 */
import { dayLabel, shortCount } from './figures';

test.each([
  [9_999, '9,999'],
  [10_000, '10.0K'],
  [99_999, '100.0K'],
  [123_456, '123K'],
  [1_000_000, '1000K'],
])('writes %d as %s', (count, text) => expect(shortCount(count)).toBe(text));

// The second case covers a missing day, which has to give empty text.
test('writes a date without shifting it to another day', () => {
  expect(dayLabel('2026-03-05')).toBe('5 Mar');
  expect(dayLabel('')).toBe('');
});
