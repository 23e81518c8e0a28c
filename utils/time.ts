/** The server sends UTC times as "2026-03-05 14:05:00", which the phone's engine can't parse. */
const SERVER_TIME =
  /^(\d{4})-(\d{2})-(\d{2})(?:[T ](\d{2}):(\d{2})(?::(\d{2})(?:\.(\d{1,3})\d*)?)?)?\s*(Z|[+-]\d{2}:?\d{2})?$/i;

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

/**
 * Returns a server time in milliseconds, or NaN if the text isn't a time. Times without a zone are
 * in UTC.
 */
export function serverTime(value: unknown): number {
  if (typeof value === 'number') return value;
  const parts = typeof value === 'string' ? SERVER_TIME.exec(value.trim()) : null;
  if (!parts) return Number.NaN;
  const [, year, month, day, hour = '00', minute = '0', second = '0', fraction = '0', zone] = parts;
  const utc = Date.UTC(
    Number(year),
    Number(month) - 1,
    Number(day),
    Number(hour),
    Number(minute),
    Number(second),
    Number(fraction.padEnd(3, '0')),
  );
  // `Date.UTC` would turn a 13th month into January.
  const isReal = new Date(utc).toISOString().startsWith(`${year}-${month}-${day}T${hour}`);
  if (!isReal) return Number.NaN;
  if (!zone || /z/i.test(zone)) return utc;
  const digits = zone.slice(1).replace(':', '');
  const offset = Number(digits.slice(0, 2)) * 60 + Number(digits.slice(2));
  return utc - (zone.startsWith('-') ? -offset : offset) * MINUTE;
}

/**
 * How many milliseconds the phone's clock is behind the server's. Many phones have a wrong time.
 */
let behindMs = 0;
/** Smaller differences aren't corrected, as members would see times on the page jump. */
const TOLERANCE_MS = 30_000;

/**
 * Returns the current time by the server's clock, or by the phone's until the first reply. Use it
 * to compare with times from the server. Measure durations with `Date.now()`, which replies don't
 * change.
 */
export const serverNow = (): number => Date.now() + behindMs;

/**
 * The difference between the phone's clock and its timer at the server's last reply. Nobody can
 * change the timer.
 */
let timerDifference = Number.NaN;

/**
 * Returns whether `serverNow` is certainly right. It may be wrong before the first reply, and
 * between a change of the phone's clock and the next reply. Sleep looks like such a change, because
 * Android stops the timer.
 */
export const isTimeKnown = (): boolean =>
  Math.abs(Date.now() - performance.now() - timerDifference) < TOLERANCE_MS;

/**
 * Corrects `serverNow` by the time in a reply, which the server wrote in the last `waitedMs` ms.
 */
export function setServerTime(dateHeader: string | null, waitedMs: number): void {
  const at = Date.parse(dateHeader ?? '');
  const age = serverNow() - at;
  if (age < -TOLERANCE_MS || age > waitedMs + TOLERANCE_MS) behindMs = at - Date.now();
  // If the phone's clock was changed during the request, `waitedMs` is wrong. Only the next reply
  // can correct the time.
  if (waitedMs < TOLERANCE_MS || isTimeKnown()) timerDifference = Date.now() - performance.now();
}

/** Returns a time in the server's format. */
export function toServerTime(ms: number): string {
  return new Date(ms).toISOString().slice(0, 19).replace('T', ' ');
}

/** Returns the time in Kenya, wherever the phone is: "2026-03-05T08:00". Returns "" for NaN. */
export const kenyanTime = (ms: number): string =>
  Number.isNaN(ms) ? '' : new Date(ms + 3 * HOUR).toISOString().slice(0, 16);

/** Returns the date in Kenya: "2026-03-05". Returns "" for NaN. */
export const kenyanDate = (ms: number): string => kenyanTime(ms).slice(0, 10);
