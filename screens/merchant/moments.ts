import { DAY_MS } from '@/utils/dates';
import { kenyanDate, serverNow } from '@/utils/time';

/** Dates and times in Kenya, typed as text. The server checks whether they exist. */

/** Returns the date in this many days, such as "2026-03-05". */
export const dayIn = (days: number): string => kenyanDate(serverNow() + days * DAY_MS);

export const isDay = (typed: string): boolean => /^\d{4}-\d\d-\d\d$/.test(typed);

export const isMoment = (day: string, time: string): boolean =>
  isDay(day) && /^\d\d:\d\d$/.test(time);
