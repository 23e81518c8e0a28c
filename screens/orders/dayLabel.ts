import { shortDate, shortWeekday } from '@/utils/dates';
import { kenyanDate, serverNow, serverTime } from '@/utils/time';

const HOUR = 3_600_000;

/**
 * Turns a date such as "2026-12-20" into "Today", "Tomorrow" or "Sun 20 Dec". Opening hours are in
 * Kenyan time, whatever time zone the phone uses.
 */
export function dayLabel(date: string, now = serverNow()): string {
  if (date === kenyanDate(now)) return 'Today';
  if (date === kenyanDate(now + 24 * HOUR)) return 'Tomorrow';
  // Noon in Kenya is on the same date in nearly all time zones.
  const noon = serverTime(date) + 9 * HOUR;
  return Number.isNaN(noon) ? date : `${shortWeekday(noon)} ${shortDate(noon)}`;
}

/** Returns a time such as "09:00–11:00". */
export const slotLabel = (slot: string) => slot.replace('-', '–');
