/**
 * Functions that read data from outside. They accept any JSON, and return a default if it has the
 * wrong type.
 */

/** An object from outside. Its fields can have any type. */
export type Wire = { readonly [key: string]: unknown };

const ESCAPED_BACKSLASH = '\\\\';
const DIRECTION_MARKS = /\\\\|[\u202A-\u202E\u2066-\u2069]|\\u(?:202[a-e]|206[6-9])/gi;

/**
 * Parses JSON from outside, or returns `undefined` if it is invalid. Removes characters that change
 * the direction of text: after a name with one of them, "19" would look like "91".
 */
export function readJson(content: string): unknown {
  try {
    return JSON.parse(
      content.replace(DIRECTION_MARKS, (match) => (match === ESCAPED_BACKSLASH ? match : '')),
    );
  } catch {
    return undefined;
  }
}

export function isRecord(value: unknown): value is Wire {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function record(value: unknown): Wire {
  return isRecord(value) ? value : {};
}

export function list(value: unknown): unknown[] {
  return Array.isArray(value) ? value : [];
}

export function records(value: unknown): Wire[] {
  return list(value).filter(isRecord);
}

/** Returns a text, or a number as text. Returns the default for anything else. */
export function text(value: unknown, otherwise = ''): string {
  if (typeof value === 'string') return value;
  return typeof value === 'number' && Number.isFinite(value) ? String(value) : otherwise;
}

/** Returns a finite number, which may be sent as text. */
export function number(value: unknown, otherwise = 0): number {
  const parsed = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  return typeof parsed === 'number' && Number.isFinite(parsed) ? parsed : otherwise;
}

/**
 * Returns a number, or `undefined` if it is missing. Some servers send `false` for a missing
 * number. Anything else that isn't a number counts as 0.
 */
export const maybeNumber = (value: unknown): number | undefined =>
  firstPresent(value) === undefined || value === false ? undefined : number(value);

/**
 * Returns a numeric id from a link, a push notification or another phone, or 0 for anything else.
 */
export function toNumericId(value: unknown): number {
  const idText = text(value);
  return /^\d{1,15}$/.test(idText) ? Number(idText) : 0;
}

/** Returns an id as the server sent it, as a number or text, or 0 for anything else. */
export const toSentId = (value: unknown): number | string =>
  typeof value === 'string' || typeof value === 'number' ? value : 0;

/** Returns the first value that isn't `undefined` or `null`. It may be 0, `false` or "". */
export function firstPresent(...values: unknown[]): unknown {
  return values.find((value) => value !== undefined && value !== null);
}

/** Returns the first value that isn't empty. Skips 0, `false` and "" too. */
export function firstFilled(...values: unknown[]): unknown {
  return values.find(Boolean);
}
