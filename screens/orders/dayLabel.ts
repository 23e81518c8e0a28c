import { shortDate, shortWeekday } from '../../utils/dates';
import { kenyanTime, serverNow, serverTime } from '../../utils/time';

const HOUR = 3_600_000;

/** Shops open by the clock of Kenya, wherever the phone is. */
const dayInKenya = (ms: number) => kenyanTime(ms).slice(0, 10);

/** "Today", "Tomorrow" or "Fri 20 Dec" for "2026-12-20" */
export function dayLabel(date: string, now = serverNow()): string {
  if (date === dayInKenya(now)) return 'Today';
  if (date === dayInKenya(now + 24 * HOUR)) return 'Tomorrow';
  // Noon in Kenya falls on the same day nearly everywhere.
  const noon = serverTime(date) + 9 * HOUR;
  return Number.isNaN(noon) ? date : `${shortWeekday(noon)} ${shortDate(noon)}`;
}

/** "09:00–11:00" */
export const slotLabel = (slot: string) => slot.replace('-', '–');
