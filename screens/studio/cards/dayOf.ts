import { shortDateWithYear } from '../../../utils/dates';
import { serverTime } from '../../../utils/time';

/** "5 Mar 2026" for a time of the server; empty when it is none. */
export function dayOf(sent: string): string {
  const ms = serverTime(sent);
  return Number.isNaN(ms) ? '' : shortDateWithYear(ms);
}
