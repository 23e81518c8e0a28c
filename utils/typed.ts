/** Cleans up texts that members type or paste into a field. */

/**
 * Returns a number or an email address in characters that servers accept. Arabic and full-width
 * digits become 0 to 9, and all hyphens "-". Removes the invisible characters in texts copied from
 * other apps.
 */
export const normalizeTyped = (typed: string): string =>
  typed
    .replace(/[\u0660-\u0669\u06F0-\u06F9\uFF10-\uFF19]/g, (digit) => `${digit.charCodeAt(0) % 16}`)
    .replace(/[\u2010-\u2015\u2212\uFE63\uFF0D]/g, '-')
    .replace(/[\u00AD\u061C\u200B-\u200F\u202A-\u202E\u2060-\u2069\uFEFF]/g, '');

/** Returns a one-time code, also from a pasted message: "Your code is 971 551". */
export function typedCode(typed: string, length: number): string {
  const alone = new RegExp(`(?<!\\d)\\d{${length}}(?!\\d)`).exec(typed)?.[0];
  const grouped = new RegExp(`(?<!\\d)(?:\\d[ -]?){${length - 1}}\\d(?!\\d)`).exec(typed)?.[0];
  return digits(alone ?? grouped ?? typed).slice(0, length);
}

/**
 * Returns an amount of money with at most `places` decimals. Keeps the point even without decimals:
 * otherwise, "12.5" would become "125" while the member types.
 */
export function typedAmount(typed: string, places = 0): string {
  const [whole = '', ...rest] = typed
    .replace(/[^\d.]/g, '')
    // The point in "KSh." isn't part of the amount.
    .replace(/^\.+(?=\d)/, typed.trim().startsWith('.') ? '0.' : '')
    .split('.');
  if (rest.length === 0) return whole;
  return `${whole}.${rest.join('').slice(0, places)}`;
}

/** Shortens a text to `longest` characters, without half an emoji at the end. */
export const truncate = (typed: string, longest: number): string =>
  typed.length > longest ? typed.slice(0, longest).replace(/[\uD800-\uDBFF]$/, '') : typed;

/** Returns the amount in a field, or 0 if it is empty. */
export const amountIn = (typed: string): number => Number.parseFloat(typed) || 0;

/** Returns only the digits of a text. */
export const digits = (typed: string) => typed.replace(/\D/g, '');

/** Returns whether a text looks like a complete email address. "wanjiku@gmail" doesn't. */
export const isEmail = (typed: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(typed);
