import { flag, recordOf, textFrom } from '@/api/fields';
import { WEEKDAYS, type Weekday } from '@/utils/week';

/** Times such as "08:00" on the 24-hour clock, or as typed in a form. */
export type DayHours = ReturnType<typeof toDay>;

export type Hours = Record<Weekday, DayHours>;

export const toDay = recordOf({
  open: textFrom('open'),
  close: textFrom('close'),
  closed: flag('closed'),
});

/** Calls `hoursOf` for each day of the week. */
export const weekOf = (hoursOf: (key: Weekday) => DayHours): Hours =>
  Object.fromEntries(WEEKDAYS.map((key) => [key, hoursOf(key)])) as Hours;
