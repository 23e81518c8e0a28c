import { kenyanTime, serverTime } from '../../utils/time';

export const HOUR = 3600_000;
export const DAY = 24 * HOUR;

/** Limits of a day or a month follow the Kenyan calendar, three hours ahead of UTC. */
export const kenyanDay = (ms: number): number => Math.floor((ms + 3 * HOUR) / DAY);

/** A time as somebody in Kenya typed it ("2026-03-05T08:00"), or NaN when there is none such. */
export const typedTime = (typed: string): number => serverTime(`${typed}Z`) - 3 * HOUR;

export const kenyanMonth = (ms: number): string => kenyanTime(ms).slice(0, 7);
