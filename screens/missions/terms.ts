import { serverNow } from '@/utils/time';

/** Returns Brivano's fee for the money that was raised. */
export const feeOf = (raised: number): number => Math.ceil(raised / 10);

/** Returns the last day of a mission that runs for this many days from now. */
export function lastDayIn(days: number, now = serverNow()): string {
  const end = new Date(now);
  end.setDate(end.getDate() + days);
  return end.toISOString().slice(0, 10);
}
