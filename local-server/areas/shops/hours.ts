import { HOUR, kenyanDay, kenyanMidnight, weekdayOf } from '@/local-server/kernel/days';
import { WEEKDAYS } from '@/utils/week';
import type { Hours } from './state';

const DAY_NAMES = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];
const MINUTE = 60_000;

const shortTime = (time: string): string => time.replace(/^0/, '');

const minutesOf = (time: string): number => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

const timeOf = (minutes: number): string =>
  [minutes / 60, minutes % 60].map((part) => String(Math.trunc(part)).padStart(2, '0')).join(':');

/** "Mon–Sat 7:00–21:00, Sun 11:00–18:00": consecutive days with the same hours are combined. */
export function hoursLabel(hours: Hours): string {
  const runs: { from: number; to: number; times: string }[] = [];
  for (const [day, key] of WEEKDAYS.entries()) {
    const { open, close, closed } = hours[key];
    if (closed) continue;
    const times = `${shortTime(open)}–${shortTime(close)}`;
    const last = runs.at(-1);
    if (last?.times === times && last.to === day - 1) last.to = day;
    else runs.push({ from: day, to: day, times });
  }
  const daysText = ({ from, to }: { from: number; to: number }) => {
    if (from === 0 && to === 6) return 'Every day';
    return from === to ? DAY_NAMES[from] : `${DAY_NAMES[from]}–${DAY_NAMES[to]}`;
  };
  return runs.map((run) => `${daysText(run)} ${run.times}`).join(', ') || 'Closed for now';
}

/**
 * Returns opening hours in minutes of the day. If the shop closes after midnight, they end at
 * midnight.
 */
function openMinutesOn(hours: Hours, day: number): { open: number; close: number } | undefined {
  const { open, close, closed } = hours[WEEKDAYS[weekdayOf(day)] ?? 'mon'];
  if (closed) return undefined;
  const [from, to] = [minutesOf(open), minutesOf(close)];
  return { open: from, close: to > from ? to : 24 * 60 - 1 };
}

const minuteOfDay = (now: number): number =>
  Math.floor((now - kenyanMidnight(kenyanDay(now))) / MINUTE);

/**
 * If the shop is still open after midnight from the day before, returns when it closes, in minutes.
 * Otherwise, returns 0.
 */
function nightEndOn(hours: Hours, day: number): number {
  const { open, close, closed } = hours[WEEKDAYS[weekdayOf(day - 1)] ?? 'mon'];
  return !closed && minutesOf(close) <= minutesOf(open) ? minutesOf(close) : 0;
}

/**
 * Returns when the shop closes, in minutes of the day on which it does. Undefined if it is closed
 * now.
 */
export function closingTime(hours: Hours, now: number): number | undefined {
  const [today, minute] = [kenyanDay(now), minuteOfDay(now)];
  const span = openMinutesOn(hours, today);
  const nightEnd = nightEndOn(hours, today);
  if (minute < nightEnd) return nightEnd;
  const isOpen = span && span.open <= minute && minute < span.close;
  return isOpen ? nightEndOn(hours, today + 1) || span.close : undefined;
}

/** Returns the latest time, up to `until`, at which the shop had been open for an hour. */
export function lastOpenTime(hours: Hours, until: number): number {
  const isOpen = (at: number) => closingTime(hours, at) !== undefined;
  let at = until;
  while (!isOpen(at) || !isOpen(at - HOUR)) at -= 10 * MINUTE;
  return at;
}

/** Whether the shop is open now, and until when: "Open until 21:00", "Closed until Mon 7:00". */
export function openLabel(hours: Hours, now: number): string {
  const [today, minute] = [kenyanDay(now), minuteOfDay(now)];
  const closingMinute = closingTime(hours, now);
  if (closingMinute !== undefined) return `Open until ${shortTime(timeOf(closingMinute))}`;
  for (let daysAhead = 0; daysAhead <= 7; daysAhead += 1) {
    const next = openMinutesOn(hours, today + daysAhead);
    if (!next || (daysAhead === 0 && next.open <= minute)) continue;
    const day = ['', 'tomorrow '][daysAhead] ?? `${DAY_NAMES[weekdayOf(today + daysAhead)]} `;
    return `Closed until ${day}${shortTime(timeOf(next.open))}`;
  }
  return 'Closed for now';
}

/** Returns whether the shop is open during all of a time slot, such as "09:00-11:00". */
export function isOpenDuring(hours: Hours, day: number, window: string): boolean {
  const span = openMinutesOn(hours, day);
  const [from = '', to = ''] = window.split('-');
  return !!span && span.open <= minutesOf(from) && minutesOf(to) <= span.close;
}

const WINDOW_MINUTES = 120;
const MIN_WINDOW_MINUTES = 30;

/** Returns a day's time slots for pickup and delivery, such as "09:00-11:00". */
export function windowsOn(hours: Hours, day: number): string[] {
  const { open, close } = openMinutesOn(hours, day) ?? { open: 0, close: 0 };
  const windows: string[] = [];
  for (let from = open; from + MIN_WINDOW_MINUTES <= close; from += WINDOW_MINUTES) {
    windows.push(`${timeOf(from)}-${timeOf(Math.min(from + WINDOW_MINUTES, close))}`);
  }
  return windows;
}
