import { toRedemption } from '../../member-frame/records/diamonds';
import { toServerTime } from '../../utils/time';
import { longAgo, savedThisMonth } from './savings';

const HOUR = 3_600_000;
const now = new Date(2026, 2, 31, 20).getTime();

test.each([
  ['', ''],
  ['soon', ''],
  ['1970-01-01 00:00:00', ''],
  [toServerTime(now + 50 * HOUR), 'today'],
  [toServerTime(now - 23 * HOUR), 'today'],
  [toServerTime(now - 24 * HOUR), 'yesterday'],
  [toServerTime(now - 29 * 24 * HOUR), '29 days ago'],
  [toServerTime(now - 30 * 24 * HOUR), '1 month ago'],
  [toServerTime(now - 59 * 24 * HOUR), '1 month ago'],
  [toServerTime(now - 60 * 24 * HOUR), '2 months ago'],
  [toServerTime(now - 400 * 24 * HOUR), '13 months ago'],
])('%s reads "%s"', (time, words) => expect(longAgo(time, now)).toBe(words));

test('only what was confirmed since the first of the month counts as saved', () => {
  const saved = (at: number, state?: string) =>
    toRedemption({ date: toServerTime(at), state, shillings_saved: 100 });
  const redemptions = [
    saved(now - HOUR),
    saved(new Date(2026, 2, 1).getTime()),
    saved(new Date(2026, 2, 1).getTime() - HOUR),
    saved(new Date(2025, 2, 31).getTime()),
    saved(now - HOUR, 'reversed'),
    toRedemption({ shillings_saved: 100 }),
  ];
  expect(savedThisMonth(redemptions, now)).toBe(200);
});
