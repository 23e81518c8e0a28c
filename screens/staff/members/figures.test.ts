import { dayLabel, figure } from './figures';

test.each([
  [9_999, '9,999'],
  [10_000, '10.0K'],
  [99_999, '100.0K'],
  [123_456, '123K'],
  [1_000_000, '1000K'],
])('%d is written %s', (count, written) => expect(figure(count)).toBe(written));

test('a calendar day stays that day', () => {
  expect(dayLabel('2026-03-05')).toBe('5 Mar');
  expect(dayLabel('')).toBe('');
});
