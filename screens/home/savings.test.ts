/*
 * Checks the monthly sum with six redemptions of 100 shillings each, placed around the edges of
 * March 2026 in the phone's own time zone.
 */
import { toRedemption } from '@/member-frame/data/diamonds';
import { toServerTime } from '@/utils/time';
import { savingsThisMonth } from './savings';

const HOUR = 3_600_000;
const now = new Date(2026, 2, 31, 20).getTime();

test('counts only redemptions since the first of the month that were not reversed', () => {
  const redemption = (at: number, state?: string) =>
    toRedemption({ date: toServerTime(at), state, shillings_saved: 100 });
  const redemptions = [
    redemption(now - HOUR),
    redemption(new Date(2026, 2, 1).getTime()),
    redemption(new Date(2026, 2, 1).getTime() - HOUR),
    redemption(new Date(2025, 2, 31).getTime()),
    redemption(now - HOUR, 'reversed'),
    toRedemption({ shillings_saved: 100 }),
  ];
  // The redemptions of an hour ago and of midnight on the 1st count. February's last hour, March
  // 2025, the reversed one and the undated one drop out.
  expect(savingsThisMonth(redemptions, now)).toBe(200);
});
