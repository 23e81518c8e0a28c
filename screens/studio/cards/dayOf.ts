import { shortDateWithYear } from '../../../utils/dates';
import { serverTime } from '../../../utils/time';

/** Returns "5 Mar 2026" for a time from the server. Empty if it isn't a time. */
export function dayOf(sent: string): string {
  const ms = serverTime(sent);
  return Number.isNaN(ms) ? '' : shortDateWithYear(ms);
}
