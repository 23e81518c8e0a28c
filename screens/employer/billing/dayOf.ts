import { shortDateWithYear } from '../../../utils/dates';
import { serverTime } from '../../../utils/time';

/** Writes a date as "5 Mar 2026". Other texts stay as the server sent them. */
export function dayOf(sent: string): string {
  const ms = serverTime(sent);
  return Number.isNaN(ms) ? sent || '—' : shortDateWithYear(ms);
}
