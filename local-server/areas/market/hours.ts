import { WEEKDAYS } from '../../../utils/week';
import { HOUR, kenyanDay, kenyanMidnight, weekdayOf } from '../../kernel/days';
import type { Hours } from './state';

const NAMES = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];
const MINUTE = 60_000;

const short = (time: string): string => time.replace(/^0/, '');

const minutesOf = (time: string): number => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

const timeOf = (minutes: number): string =>
  [minutes / 60, minutes % 60].map((part) => String(Math.trunc(part)).padStart(2, '0')).join(':');

/** "Mon–Sat 7:00–21:00, Sun 11:00–18:00": consecutive days with the same hours are combined. */
export function hoursLabel(hours: Hours): string {
  const runs: { from: number; to: number; times: string }[] = [];
  for (const [day, key] of WEEKDAYS.entries()) {
    const { open, close, closed } = hours[key];
    if (closed) continue;
    const times = `${short(open)}–${short(close)}`;
    const last = runs.at(-1);
    if (last?.times === times && last.to === day - 1) last.to = day;
    else runs.push({ from: day, to: day, times });
  }
  const days = ({ from, to }: { from: number; to: number }) => {
    if (from === 0 && to === 6) return 'Every day';
    return from === to ? NAMES[from] : `${NAMES[from]}–${NAMES[to]}`;
  };
  return runs.map((run) => `${days(run)} ${run.times}`).join(', ') || 'Closed for now';
}

/**
 * Returns opening hours in minutes of the day. If the shop closes after midnight, they end at
 * midnight.
 */
function openFrom(hours: Hours, day: number): { open: number; close: number } | undefined {
  const { open, close, closed } = hours[WEEKDAYS[weekdayOf(day)] ?? 'mon'];
  if (closed) return undefined;
  const [from, to] = [minutesOf(open), minutesOf(close)];
  return { open: from, close: to > from ? to : 24 * 60 - 1 };
}

const minuteOf = (now: number): number =>
  Math.floor((now - kenyanMidnight(kenyanDay(now))) / MINUTE);

/**
 * If the shop is still open after midnight from the day before, returns when it closes, in minutes.
 * Otherwise, returns 0.
 */
function nightBefore(hours: Hours, day: number): number {
  const { open, close, closed } = hours[WEEKDAYS[weekdayOf(day - 1)] ?? 'mon'];
  return !closed && minutesOf(close) <= minutesOf(open) ? minutesOf(close) : 0;
}

/**
 * Returns when the shop closes, in minutes of the day on which it does. Undefined if it is closed
 * now.
 */
export function closesAt(hours: Hours, now: number): number | undefined {
  const [today, minute] = [kenyanDay(now), minuteOf(now)];
  const span = openFrom(hours, today);
  const night = nightBefore(hours, today);
  if (minute < night) return night;
  const isOpen = span && span.open <= minute && minute < span.close;
  return isOpen ? nightBefore(hours, today + 1) || span.close : undefined;
}

/** Returns the latest time, up to `until`, at which the shop had been open for an hour. */
export function lastOpen(hours: Hours, until: number): number {
  const isOpen = (at: number) => closesAt(hours, at) !== undefined;
  let at = until;
  while (!isOpen(at) || !isOpen(at - HOUR)) at -= 10 * MINUTE;
  return at;
}

/** Whether the shop is open now, and until when: "Open until 21:00", "Closed until Mon 7:00". */
export function openLabel(hours: Hours, now: number): string {
  const [today, minute] = [kenyanDay(now), minuteOf(now)];
  const end = closesAt(hours, now);
  if (end !== undefined) return `Open until ${short(timeOf(end))}`;
  for (let after = 0; after <= 7; after += 1) {
    const next = openFrom(hours, today + after);
    if (!next || (after === 0 && next.open <= minute)) continue;
    const day = ['', 'tomorrow '][after] ?? `${NAMES[weekdayOf(today + after)]} `;
    return `Closed until ${day}${short(timeOf(next.open))}`;
  }
  return 'Closed for now';
}

/** Returns whether the shop is open during all of a time slot, such as "09:00-11:00". */
export function isOpenDuring(hours: Hours, day: number, window: string): boolean {
  const span = openFrom(hours, day);
  const [from = '', to = ''] = window.split('-');
  return !!span && span.open <= minutesOf(from) && minutesOf(to) <= span.close;
}

const WINDOW = 120;
const SHORTEST_WINDOW = 30;

/**
 * Returns a day's time slots for pickup and delivery, such as "09:00-11:00". The last one ends
 * `before` minutes before the shop closes.
 */
export function windowsOn(hours: Hours, day: number, before = 0): string[] {
  const span = openFrom(hours, day) ?? { open: 0, close: 0 };
  const { open, close } = { ...span, close: span.close - before };
  const windows: string[] = [];
  for (let from = open; from + SHORTEST_WINDOW <= close; from += WINDOW) {
    windows.push(`${timeOf(from)}-${timeOf(Math.min(from + WINDOW, close))}`);
  }
  return windows;
}
