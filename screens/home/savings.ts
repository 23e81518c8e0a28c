import type { Redemption } from '../../member-frame/records/diamonds';
import { serverTime } from '../../utils/time';

const DAY_MS = 86_400_000;

/** Shillings saved since the first of this month, by the phone's calendar. */
export function savedThisMonth(redemptions: readonly Redemption[], now = Date.now()): number {
  const month = (ms: number) => [new Date(ms).getFullYear(), new Date(ms).getMonth()].join('-');
  return redemptions
    .filter(({ state, redeemedAt }) => {
      return state === 'confirmed' && month(serverTime(redeemedAt)) === month(now);
    })
    .reduce((sum, { shillingsSaved }) => sum + shillingsSaved, 0);
}

/** "today", "yesterday", "5 days ago", "2 months ago"; empty when the time can't be read. */
export function longAgo(time: string, now = Date.now()): string {
  const at = serverTime(time);
  if (!at) return '';
  const days = Math.floor((now - at) / DAY_MS);
  if (days <= 0) return 'today';
  if (days === 1) return 'yesterday';
  if (days < 30) return `${days} days ago`;
  const months = Math.floor(days / 30);
  return months === 1 ? '1 month ago' : `${months} months ago`;
}
