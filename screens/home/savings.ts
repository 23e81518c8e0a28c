import type { Redemption } from '@/member-frame/data/diamonds';
import { serverNow, serverTime } from '@/utils/time';

/** Returns how many shillings were saved since the first of this month, by the phone's calendar. */
export function savingsThisMonth(redemptions: readonly Redemption[], now = serverNow()): number {
  const monthOf = (ms: number) => [new Date(ms).getFullYear(), new Date(ms).getMonth()].join('-');
  return redemptions
    .filter(({ state, redeemedAt }) => {
      return state === 'confirmed' && monthOf(serverTime(redeemedAt)) === monthOf(now);
    })
    .reduce((sum, { shillingsSaved }) => sum + shillingsSaved, 0);
}
