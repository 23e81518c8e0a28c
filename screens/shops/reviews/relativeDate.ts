import { DAY_MS, shortDateWithYear } from '@/utils/dates';
import { pluralize } from '@/utils/pluralize';
import { serverNow, serverTime } from '@/utils/time';

/**
 * Returns how long ago a date was in days or weeks, or the date itself after a month. Empty if it
 * is invalid.
 */
export function relativeDate(date: string, now = serverNow()): string {
  const at = serverTime(date);
  if (Number.isNaN(at)) return '';
  const days = Math.max(0, Math.floor((now - at) / DAY_MS));
  if (days === 0) return 'Today';
  if (days === 1) return 'Yesterday';
  if (days < 7) return `${days} days ago`;
  if (days >= 30) return shortDateWithYear(at);
  const weeks = Math.floor(days / 7);
  return `${pluralize(weeks, 'week')} ago`;
}
