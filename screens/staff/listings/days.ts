import { DAY_MS } from '../../../utils/dates';
import { kenyanTime, serverTime, toServerTime } from '../../../utils/time';

/** Offers run from midnight to midnight in East Africa, whatever clock a phone has. */

const EAST_AFRICA_MS = 3 * 3_600_000;

/** The first or the last second of a day such as "2026-10-01"; none when it is no day. */
export function eatDayToUtc(day: string, end?: 'end'): string | undefined {
  const midnight = /^\d{4}-\d{2}-\d{2}$/.test(day) ? serverTime(day) - EAST_AFRICA_MS : Number.NaN;
  if (Number.isNaN(midnight)) return undefined;
  return toServerTime(end ? midnight + DAY_MS - 1_000 : midnight);
}

export const utcToEatDay = (time: string): string => kenyanTime(serverTime(time)).slice(0, 10);
