import { serverNow } from '../../utils/time';

/** What the service keeps of the money that was raised. */
export const feeOf = (raised: number): number => Math.ceil(raised / 10);

/** The last day of a mission that collects for so many days from now. */
export function lastDayIn(days: number, now = serverNow()): string {
  const end = new Date(now);
  end.setDate(end.getDate() + days);
  return end.toISOString().slice(0, 10);
}
