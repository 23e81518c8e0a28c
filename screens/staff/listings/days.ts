import { DAY_MS } from '@/utils/dates';
import { kenyanDate, serverTime, toServerTime } from '@/utils/time';

/** Offers start and end at midnight in East Africa, whatever time zone a phone has. */

const EAST_AFRICA_MS = 3 * 3_600_000;

/**
 * Returns the first or last second of a day such as "2026-10-01", or undefined if there is no such
 * day.
 */
export function kenyanDayToUtc(day: string, end?: 'end'): string | undefined {
  const midnight = /^\d{4}-\d{2}-\d{2}$/.test(day) ? serverTime(day) - EAST_AFRICA_MS : Number.NaN;
  if (Number.isNaN(midnight)) return undefined;
  return toServerTime(end ? midnight + DAY_MS - 1_000 : midnight);
}

export const utcToKenyanDay = (time: string): string => kenyanDate(serverTime(time));
