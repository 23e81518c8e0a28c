import { DAY_MS } from '../../utils/dates';
import { kenyanTime, serverNow } from '../../utils/time';

/** Days and times in Kenya, typed as text. Which of them exist is for the server to say. */

/** Such as "2026-03-05", so many days from now. */
export const dayIn = (days: number): string => kenyanTime(serverNow() + days * DAY_MS).slice(0, 10);

export const isDay = (typed: string): boolean => /^\d{4}-\d\d-\d\d$/.test(typed);

export const isMoment = (day: string, time: string): boolean =>
  isDay(day) && /^\d\d:\d\d$/.test(time);
