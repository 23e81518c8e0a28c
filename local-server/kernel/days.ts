import { pluralize } from '@/utils/pluralize';
import { kenyanTime, serverTime } from '@/utils/time';

export const HOUR = 3600_000;
export const DAY = 24 * HOUR;

/** The limits of paid microtasks are per UTC day. */
export const utcDay = (ms: number): number => Math.floor(ms / DAY);

/**
 * For this long, the same request counts as a repeated one. The app waits two minutes for a reply
 * before members can try again.
 */
export const LOST_MS = 180_000;

/** The time that is left: "60 hours", or whole days if it is more than three. */
export const timeSpan = (ms: number): string =>
  ms > 3 * DAY ? pluralize(Math.floor(ms / DAY), 'day') : pluralize(Math.ceil(ms / HOUR), 'hour');

/** Limits of a day or a month follow the Kenyan calendar, three hours ahead of UTC. */
export const kenyanDay = (ms: number): number => Math.floor((ms + 3 * HOUR) / DAY);

/** When a day begins in Kenya. */
export const kenyanMidnight = (day: number): number => day * DAY - 3 * HOUR;

/**
 * Returns a time about this many hours ago, but after `start`, however recent that is. Several such
 * times keep their order.
 */
export function agoSince(start: number, now: number, hours: number): number {
  const elapsed = now - start;
  return now - (elapsed * hours * HOUR) / (elapsed + hours * HOUR);
}

/** Members are told the day on which something ends, so it lasts until the end of that day. */
export const endOfDay = (ms: number): number => kenyanMidnight(kenyanDay(ms) + 1) - 1_000;

/** Returns 0 for Monday to 6 for Sunday. Day 0 was a Thursday. */
export const weekdayOf = (day: number): number => (day + 3) % 7;

/** Reads a time that was typed in Kenya ("2026-03-05T08:00"). Returns NaN if it isn't valid. */
export const parseKenyanTime = (text: string): number => serverTime(`${text}Z`) - 3 * HOUR;

export const kenyanMonth = (ms: number): string => kenyanTime(ms).slice(0, 7);

/** "5 Jan, 14:05", in Kenyan time. */
export const kenyanClock = (ms: number): string =>
  new Date(ms).toLocaleString('en-GB', {
    timeZone: 'Africa/Nairobi',
    day: 'numeric',
    month: 'short',
    hour: '2-digit',
    minute: '2-digit',
  });

/** "5 Jan, 14:05 EAT", for deadlines and starts: members abroad have another time. */
export const timeWithZone = (ms: number): string => `${kenyanClock(ms)} EAT`;
