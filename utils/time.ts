/** Server times are UTC texts such as "2026-03-05 14:05:00", which the phone's engine can't parse. */
const SERVER_TIME =
  /^(\d{4})-(\d{2})-(\d{2})(?:[T ](\d{2}):(\d{2})(?::(\d{2})(?:\.(\d{1,3})\d*)?)?)?\s*(Z|[+-]\d{2}:?\d{2})?$/i;

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

/** Milliseconds since the epoch, or NaN when the text is no time. Without a zone it is UTC. */
export function serverTime(value: unknown): number {
  if (typeof value === 'number') return value;
  const found = typeof value === 'string' ? SERVER_TIME.exec(value.trim()) : null;
  if (!found) return Number.NaN;
  const [, year, month, day, hour = '00', minute = '0', second = '0', fraction = '0', zone] = found;
  const utc = Date.UTC(
    Number(year),
    Number(month) - 1,
    Number(day),
    Number(hour),
    Number(minute),
    Number(second),
    Number(fraction.padEnd(3, '0')),
  );
  // A 13th month or a 25th hour would run over into the next one.
  const isReal = new Date(utc).toISOString().startsWith(`${year}-${month}-${day}T${hour}`);
  if (!isReal) return Number.NaN;
  if (!zone || /z/i.test(zone)) return utc;
  const digits = zone.slice(1).replace(':', '');
  const offset = Number(digits.slice(0, 2)) * 60 + Number(digits.slice(2));
  return utc - (zone.startsWith('-') ? -offset : offset) * MINUTE;
}

/** How far the phone's clock is behind the server's: many are set by hand, or not at all. */
let behind = 0;
/** Clocks may differ so much: a correction in the middle of a page would show. */
const ALLOWED_MS = 30_000;

/**
 * What time it is, by the server's clock once it has answered. Whatever is compared with its times
 * goes by this; how long something takes is measured by `Date.now()`, which no answer moves.
 */
export const serverNow = (): number => Date.now() + behind;

/** How far the phone's clock was from its timer, which nobody can set, at the server's last reply. */
let apart = Number.NaN;

/**
 * Whether `serverNow` is sure to be right: not before the first reply, nor between a change of the
 * phone's clock and the next reply. Sleep looks like such a change, because Android stops the timer.
 */
export const isTimeKnown = (): boolean =>
  Math.abs(Date.now() - performance.now() - apart) < ALLOWED_MS;

/** Sets the clock by the time that an answer was written, some time in the last `waited` ms. */
export function hearServerTime(written: string | null, waited: number): void {
  const at = Date.parse(written ?? '');
  const age = serverNow() - at;
  if (age < -ALLOWED_MS || age > waited + ALLOWED_MS) behind = at - Date.now();
  // If the clock was set meanwhile, `waited` is wrong, and only the next reply tells the time.
  if (waited < ALLOWED_MS || isTimeKnown()) apart = Date.now() - performance.now();
}

/** The form in which the server writes times. */
export function toServerTime(ms: number): string {
  return new Date(ms).toISOString().slice(0, 19).replace('T', ' ');
}

/** By the clocks of Kenya, wherever the phone is: "2026-03-05T08:00"; nothing for NaN. */
export const kenyanTime = (ms: number): string =>
  Number.isNaN(ms) ? '' : new Date(ms + 3 * HOUR).toISOString().slice(0, 16);
