import { text } from './json';
import { serverNow, serverTime } from './time';

/**
 * Dates as members read them, in the phone's time zone. Each function is named after what it shows.
 */

const DAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

export const DAY_MS = 86_400_000;

const nameOf = (names: readonly string[], index: number) => names[index] ?? '';
export const twoDigits = (value: number) => String(value).padStart(2, '0');

/** "Thu" */
export function shortWeekday(ms: number): string {
  return nameOf(DAYS, new Date(ms).getDay()).slice(0, 3);
}

/** "Mar" */
export function shortMonth(ms: number): string {
  return nameOf(MONTHS, new Date(ms).getMonth()).slice(0, 3);
}

/** "5 March" */
export function dayAndMonth(ms: number): string {
  const date = new Date(ms);
  return `${date.getDate()} ${nameOf(MONTHS, date.getMonth())}`;
}

/** "5 Mar". Empty if `ms` isn't a time. */
export function shortDate(ms: number): string {
  return Number.isFinite(ms) ? `${new Date(ms).getDate()} ${shortMonth(ms)}` : '';
}

/** "5 Mar 2026". Empty if `ms` isn't a time. */
export function shortDateWithYear(ms: number): string {
  return Number.isFinite(ms) ? `${shortDate(ms)} ${new Date(ms).getFullYear()}` : '';
}

/** "14:05" */
export function timeOfDay(ms: number): string {
  const date = new Date(ms);
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

let clock: Intl.DateTimeFormat | undefined;

/** "2:05 PM" or "14:05", depending on the phone's language. Empty if `ms` isn't a time. */
export function clockTime(ms: number): string {
  // Creating a format takes longer than using it a hundred times.
  clock ??= new Intl.DateTimeFormat(undefined, { hour: 'numeric', minute: '2-digit' });
  return Number.isFinite(ms) ? clock.format(ms) : '';
}

/** A duration in minutes and seconds, without hours: "4:05" or "75:00". */
export function minutesAndSeconds(seconds: number): string {
  return `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
}

/**
 * "5 March 2026" in the phone's language, for a time from the server. Empty if it isn't a time. A
 * date without a time of day is the same in every time zone.
 */
export const longDate = (value: unknown, weekday?: 'weekday'): string =>
  monthText(value, { weekday: weekday && 'long', day: 'numeric' });

/** "March 2025" in the phone's language, for a time from the server. */
export const monthAndYear = (value: unknown): string => monthText(value, {});

function monthText(value: unknown, options: Intl.DateTimeFormatOptions): string {
  const ms = serverTime(value);
  if (Number.isNaN(ms)) return '';
  return new Date(ms).toLocaleDateString(undefined, {
    ...options,
    month: 'long',
    year: 'numeric',
    timeZone: text(value).trim().length > 10 ? undefined : 'UTC',
  });
}

/** "5 Mar, 14:05" */
export function shortDateAndTime(ms: number): string {
  return `${shortDate(ms)}, ${timeOfDay(ms)}`;
}

export function isSameDay(ms: number, otherMs: number): boolean {
  return new Date(ms).toDateString() === new Date(otherMs).toDateString();
}

/** "Today", "Yesterday" or "5 March" */
export function dayHeading(ms: number, now = serverNow()): string {
  if (isSameDay(ms, now)) return 'Today';
  return isSameDay(ms, now - DAY_MS) ? 'Yesterday' : dayAndMonth(ms);
}

/** "2:05 PM", "Yesterday" or "5 Mar". Empty if `ms` isn't a time. */
export function clockOrDay(ms: number, now = serverNow()): string {
  if (!Number.isFinite(ms) || isSameDay(ms, now)) return clockTime(ms);
  return isSameDay(ms, now - DAY_MS) ? 'Yesterday' : shortDate(ms);
}

/** "2:05 PM" for today, "5 Mar · 2:05 PM" for other days. Empty if `ms` isn't a time. */
export function clockWithDay(ms: number): string {
  if (!Number.isFinite(ms) || isSameDay(ms, serverNow())) return clockTime(ms);
  return `${shortDate(ms)} · ${clockTime(ms)}`;
}

/** `agoText` adds " ago" to minutes, hours and days. */
const SHORT_UNITS = { now: 'now', minutes: 'm', hours: 'h', yesterday: 'Yesterday', days: 'd' };
const LONG_UNITS = {
  now: 'just now',
  minutes: ' min',
  hours: ' hr',
  yesterday: 'yesterday',
  days: ' days',
};

/** Returns how long ago a time was, rounded to the nearest unit. Empty if `ms` isn't a time. */
function agoText(ms: number, now: number, units: typeof SHORT_UNITS): string {
  if (!ms) return '';
  const minutes = Math.max(0, Math.round((now - ms) / 60_000));
  if (minutes < 1) return units.now;
  if (minutes < 60) return `${minutes}${units.minutes} ago`;
  const hours = Math.round(minutes / 60);
  if (hours < 24) return `${hours}${units.hours} ago`;
  const days = Math.round(hours / 24);
  return days === 1 ? units.yesterday : `${days}${units.days} ago`;
}

/** "now", "7m ago", "5h ago", "Yesterday", "3d ago" */
export const shortAgo = (ms: number, now = serverNow()): string => agoText(ms, now, SHORT_UNITS);

/** "just now", "7 min ago", "5 hr ago", "yesterday", "3 days ago" */
export const roundedAgo = (ms: number, now = serverNow()): string => agoText(ms, now, LONG_UNITS);

/** "just now", "7 min ago" or "5 hrs ago". After a day, the date and the time. */
export function timeAgo(ms: number, now = serverNow()): string {
  const minutes = Math.floor((now - ms) / 60_000);
  if (minutes < 1) return 'just now';
  if (minutes < 60) return `${minutes} min ago`;
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return `${hours} ${hours === 1 ? 'hr' : 'hrs'} ago`;
  return shortDateAndTime(ms);
}

/** "today", "yesterday", "5 days ago" or "2 months ago". Empty if `ms` isn't a time. */
export function daysAgo(ms: number, now = serverNow()): string {
  if (!ms) return '';
  const days = Math.floor((now - ms) / DAY_MS);
  if (days <= 0) return 'today';
  if (days === 1) return 'yesterday';
  if (days < 30) return `${days} days ago`;
  const months = Math.floor(days / 30);
  return months === 1 ? '1 month ago' : `${months} months ago`;
}

/** "3 days left", "Last day" or "Ended", for a date from the server. */
export function daysLeft(deadline?: string | null, now = serverNow()): string {
  const days = Math.ceil((serverTime(deadline) - now) / DAY_MS);
  if (Number.isNaN(days)) return 'No deadline';
  if (days < 0) return 'Ended';
  if (days === 0) return 'Last day';
  return days === 1 ? '1 day left' : `${days} days left`;
}
