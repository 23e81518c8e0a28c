import { formatCount } from '@/utils/currency';
import { shortDate } from '@/utils/dates';

/** "9,999", "12.3K", "123K": short enough for a tile. */
export function shortCount(count: number): string {
  if (count < 10_000) return formatCount(count);
  return `${(count / 1_000).toFixed(count < 100_000 ? 1 : 0)}K`;
}

/**
 * The start of a calendar day ("2026-03-05") by the phone's clock, so that it is never shown as
 * another day.
 */
export function startOfDay(day: string): number {
  const [, year, month, date] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(day)?.map(Number) ?? [];
  return new Date(year ?? Number.NaN, (month ?? 0) - 1, date).getTime();
}

/** "5 Mar"; empty if there is no day. */
export const dayLabel = (day: string): string => shortDate(startOfDay(day));
