/*
 * Keeps a shop's opening times as a full week, from the stored profile through typing to what is
 * sent. A closed day loses its times only in the sent object, so the form still has them if the
 * day is opened again.
 */
import { digits } from '../../../utils/typed';
import { type DayHours, type StoreProfile, WEEKDAYS, type Weekday } from '../records';

export type Hours = Record<Weekday, DayHours>;

const week = (day: (key: Weekday) => DayHours): Hours =>
  Object.fromEntries(WEEKDAYS.map((key) => [key, day(key)])) as Hours;

/** All seven days to fill in; what is not known has usual times. */
export const hoursOf = (stored: StoreProfile['hours']): Hours =>
  week((day) => {
    // A day that isn't stored gets 08:00 to 20:00, and starts closed if it is Sunday.
    const known = stored[day];
    return {
      open: known?.open || '08:00',
      close: known?.close || '20:00',
      closed: known ? known.closed : day === 'sun',
    };
  });

const isTime = (typed: string): boolean => /^([01]\d|2[0-3]):[0-5]\d$/.test(typed);

/**
 * Times compare correctly as text because both have two-digit hours: "09:00" < "17:30". Equal
 * times, or 20:00 to 02:00, are wrong.
 */
export const isWrong = ({ open, close, closed }: DayHours): boolean =>
  !closed && !(isTime(open) && isTime(close) && open < close);

/** The weekend stays as it is. */
export const copyMonday = (hours: Hours): Hours =>
  week((day) => (day === 'sat' || day === 'sun' ? hours[day] : hours.mon));

export const sentHours = (hours: Hours) =>
  Object.fromEntries(
    WEEKDAYS.map((day) => [day, hours[day].closed ? { closed: true } : hours[day]]),
  );

/** Sets the colon by itself: "0830" becomes "08:30". */
export function typedTime(typed: string): string {
  const four = digits(typed).slice(0, 4);
  return four.length > 2 ? `${four.slice(0, 2)}:${four.slice(2)}` : four;
}
