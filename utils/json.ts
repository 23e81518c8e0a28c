/** Readers for what comes from outside: any JSON goes in, the wrong shape gives the default. */

/** An object off the wire: nothing is known of its members until they are read. */
export type Wire = { readonly [key: string]: unknown };

const ESCAPED = '\\\\';
const TURNS = /\\\\|[\u202A-\u202E\u2066-\u2069]|\\u(?:202[a-e]|206[6-9])/gi;

/**
 * JSON from outside, without the signs that turn text round: in a name they would make the "19"
 * after it read "91". Half a text, or a page, is nothing.
 */
export function readJson(content: string): unknown {
  try {
    return JSON.parse(content.replace(TURNS, (found) => (found === ESCAPED ? found : '')));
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

/** A text; numbers are written out, anything else gives the default. */
export function text(value: unknown, otherwise = ''): string {
  if (typeof value === 'string') return value;
  return typeof value === 'number' && Number.isFinite(value) ? String(value) : otherwise;
}

/** A finite number, also from a text that holds one. */
export function number(value: unknown, otherwise = 0): number {
  const read = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  return typeof read === 'number' && Number.isFinite(read) ? read : otherwise;
}

/**
 * A number that may be left out. Some servers send `false` for one that isn't set; anything else in
 * its place counts as 0.
 */
export const maybeNumber = (value: unknown): number | undefined =>
  present(value) === undefined || value === false ? undefined : number(value);

/** The id of a record that a link, a push or another phone may have named; 0 for anything else. */
export function idFrom(value: unknown): number {
  const written = text(value);
  return /^\d{1,15}$/.test(written) ? Number(written) : 0;
}

/** An id as its server sent it, number or text; 0 for anything else. */
export const idSent = (value: unknown): number | string =>
  typeof value === 'string' || typeof value === 'number' ? value : 0;

/** The first that is present: 0, false and the empty text count. */
export function present(...values: unknown[]): unknown {
  return values.find((value) => value !== undefined && value !== null);
}

/** The first that is not empty: 0, false and the empty text fall through. */
export function filled(...values: unknown[]): unknown {
  return values.find(Boolean);
}
