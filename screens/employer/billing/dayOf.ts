import { shortDateWithYear } from '../../../utils/dates';
import { serverTime } from '../../../utils/time';

/** "5 Mar 2026". What is no date stays as the server wrote it. */
export function dayOf(sent: string): string {
  const ms = serverTime(sent);
  return Number.isNaN(ms) ? sent || '—' : shortDateWithYear(ms);
}
