import { toRedemption } from '../../member-frame/data/diamonds';
import { toServerTime } from '../../utils/time';
import { savedThisMonth } from './savings';

const HOUR = 3_600_000;
const now = new Date(2026, 2, 31, 20).getTime();

test('counts only redemptions since the first of the month that were not reversed', () => {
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
