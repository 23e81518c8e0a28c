/*
 * Turns the end of a wait into approximate words, rounding up at each step so that the text never
 * names a shorter wait than the real one.
 */
import { pluralize } from '@/utils/pluralize';
import { serverNow, serverTime } from '@/utils/time';

/** Returns the words after "Your next attempt opens". */
export function timeUntil(cooldownEnd: string | undefined, now = serverNow()): string {
  if (!cooldownEnd) return 'soon';
  const left = serverTime(cooldownEnd) - now;
  // Negated so that `NaN` ends here too, as well as a time that has passed.
  if (!(left > 0)) return 'shortly';
  const minutes = Math.ceil(left / 60_000);
  if (minutes < 60) return `in ${pluralize(minutes, 'minute')}`;
  // Rounds the rounded minutes up again: 61 minutes become 2 hours, and 49 hours become 3 days.
  const hours = Math.ceil(minutes / 60);
  if (hours < 48) return `in ${pluralize(hours, 'hour')}`;
  return `in ${Math.ceil(hours / 24)} days`;
}
