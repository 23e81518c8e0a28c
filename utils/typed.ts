/** Texts as members type or paste them, cut down to what a field may hold. */

/**
 * Numbers and email addresses in the characters that servers know: Arabic and full-width digits become
 * 0 to 9, all hyphens "-", and the invisible marks go that come with texts copied from other apps.
 */
export const plain = (typed: string): string =>
  typed
    .replace(/[\u0660-\u0669\u06F0-\u06F9\uFF10-\uFF19]/g, (digit) => `${digit.charCodeAt(0) % 16}`)
    .replace(/[\u2010-\u2015\u2212\uFE63\uFF0D]/g, '-')
    .replace(/[\u00AD\u061C\u200B-\u200F\u202A-\u202E\u2060-\u2069\uFEFF]/g, '');

/** A one-time code, also out of the message that brought it: "Your code is 971 551". */
export function typedCode(typed: string, length: number): string {
  const alone = new RegExp(`(?<!\\d)\\d{${length}}(?!\\d)`).exec(typed)?.[0];
  const grouped = new RegExp(`(?<!\\d)(?:\\d[ -]?){${length - 1}}\\d(?!\\d)`).exec(typed)?.[0];
  return digits(alone ?? grouped ?? typed).slice(0, length);
}

/**
 * An amount of money: digits, and a point with as many places as there may be. A whole one keeps the
 * point, or what is typed after it would make it larger.
 */
export function typedAmount(typed: string, places = 0): string {
  const [whole = '', ...rest] = typed
    .replace(/[^\d.]/g, '')
    // The point of "KSh." is none of the amount's.
    .replace(/^\.+(?=\d)/, typed.trim().startsWith('.') ? '0.' : '')
    .split('.');
  if (rest.length === 0) return whole;
  return `${whole}.${rest.join('').slice(0, places)}`;
}

/** No longer than so many characters, and never half an emoji at the end. */
export const cutShort = (typed: string, longest: number): string =>
  typed.length > longest ? typed.slice(0, longest).replace(/[\uD800-\uDBFF]$/, '') : typed;

/** The amount in a field; 0 while there is none. */
export const amountIn = (typed: string): number => Number.parseFloat(typed) || 0;

/** A whole number as it is typed. */
export const digits = (typed: string) => typed.replace(/\D/g, '');

/** Whether an e-mail could arrive there: "wanjiku@gmail" lacks its end. */
export const isEmail = (typed: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(typed);
