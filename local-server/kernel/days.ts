import { counting } from '../../utils/counting';
import { kenyanTime, serverTime } from '../../utils/time';

export const HOUR = 3600_000;
export const DAY = 24 * HOUR;

/** Paid microtasks are counted by the days of UTC. */
export const utcDay = (ms: number): number => Math.floor(ms / DAY);

/** A call waits two minutes for its answer; who then asks again means the same. */
export const LOST_MS = 180_000;

/** Of a time that ends: "60 hours", or whole days once there are more than three. */
export const timeSpan = (ms: number): string =>
  ms > 3 * DAY ? counting(Math.floor(ms / DAY), 'day') : counting(Math.ceil(ms / HOUR), 'hour');

/** Limits of a day or a month follow the Kenyan calendar, three hours ahead of UTC. */
export const kenyanDay = (ms: number): number => Math.floor((ms + 3 * HOUR) / DAY);

/** When a day begins there. */
export const kenyanMidnight = (day: number): number => day * DAY - 3 * HOUR;

/** Members are told the day on which something ends; it counts in full. */
export const endOfDay = (ms: number): number => kenyanMidnight(kenyanDay(ms) + 1) - 1_000;

/** From Monday, which is 0, to Sunday. The first day that is counted was a Thursday. */
export const weekdayOf = (day: number): number => (day + 3) % 7;

/** A time as somebody in Kenya typed it ("2026-03-05T08:00"), or NaN when there is none such. */
export const typedTime = (typed: string): number => serverTime(`${typed}Z`) - 3 * HOUR;

/** "2026-03-05" */
export const kenyanDate = (ms: number): string => kenyanTime(ms).slice(0, 10);

export const kenyanMonth = (ms: number): string => kenyanTime(ms).slice(0, 7);

/** "5 Jan, 14:05" by the clocks of Kenya. */
export const kenyanClock = (ms: number): string =>
  new Date(ms).toLocaleString('en-GB', {
    timeZone: 'Africa/Nairobi',
    day: 'numeric',
    month: 'short',
    hour: '2-digit',
    minute: '2-digit',
  });

/** The same for a time to keep: members abroad have other clocks. */
export const timeToKeep = (ms: number): string => `${kenyanClock(ms)} EAT`;
