import type { StoreProfile } from '@/screens/merchant/calls';
import { type DayHours, type Hours, weekOf } from '@/screens/merchant/week';
import { onlyDigits } from '@/utils/typed';
import { isTime, WEEKDAYS } from '@/utils/week';

/** Returns the hours of all seven days, with the usual times for days that have none. */
export const hoursOf = (storedHours: StoreProfile['hours']): Hours =>
  weekOf((day) => {
    const hours = storedHours[day];
    return {
      open: hours?.open || '08:00',
      close: hours?.close || '20:00',
      closed: hours ? hours.closed : day === 'sun',
    };
  });

export const hasInvalidTimes = ({ open, close, closed }: DayHours): boolean =>
  !closed && !(isTime(open) && isTime(close) && open < close);

/** The weekend stays as it is. */
export const copyMonday = (hours: Hours): Hours =>
  weekOf((day) => (day === 'sat' || day === 'sun' ? hours[day] : hours.mon));

export const toHoursParam = (hours: Hours) =>
  Object.fromEntries(
    WEEKDAYS.map((day) => [day, hours[day].closed ? { closed: true } : hours[day]]),
  );

/** Adds the colon: "0830" becomes "08:30". */
export function withColon(text: string): string {
  const time = onlyDigits(text).slice(0, 4);
  return time.length > 2 ? `${time.slice(0, 2)}:${time.slice(2)}` : time;
}
