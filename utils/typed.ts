/** Cleans up texts that members type or paste into a field. */

/**
 * Returns a number or an email address in characters that servers accept. Arabic and full-width
 * digits become 0 to 9, and all hyphens "-". Removes the invisible characters in texts copied from
 * other apps.
 */
export const normalizeTyped = (input: string): string =>
  input
    .replace(/[\u0660-\u0669\u06F0-\u06F9\uFF10-\uFF19]/g, (digit) => `${digit.charCodeAt(0) % 16}`)
    .replace(/[\u2010-\u2015\u2212\uFE63\uFF0D]/g, '-')
    .replace(/[\u00AD\u061C\u200B-\u200F\u202A-\u202E\u2060-\u2069\uFEFF]/g, '');

/** Returns a one-time code, also from a pasted message: "Your code is 971 551". */
export function codeIn(input: string, length: number): string {
  const plainCode = new RegExp(`(?:^|\\D)\\d{${length}}(?!\\d)`).exec(input)?.[0];
  const groupedCode = new RegExp(`(?:^|\\D)(?:\\d[ -]?){${length - 1}}\\d(?!\\d)`).exec(input)?.[0];
  return onlyDigits(plainCode ?? groupedCode ?? input).slice(0, length);
}

/**
 * Returns an amount of money with at most `maxDecimals` decimals. Keeps the point even without
 * decimals: otherwise, "12.5" would become "125" while the member types.
 */
export function toAmountText(input: string, maxDecimals = 0): string {
  const [whole = '', ...decimals] = input
    .replace(/[^\d.]/g, '')
    // The point in "KSh." isn't part of the amount.
    .replace(/^\.+(?=\d)/, input.trim().startsWith('.') ? '0.' : '')
    .split('.');
  if (decimals.length === 0) return whole;
  return `${whole}.${decimals.join('').slice(0, maxDecimals)}`;
}

/** Shortens a text to `maxLength` characters, without half an emoji at the end. */
export const truncate = (text: string, maxLength: number): string =>
  text.length > maxLength ? text.slice(0, maxLength).replace(/[\uD800-\uDBFF]$/, '') : text;

/**
 * Returns a text after a tap on one of the suggested phrases, which replaces another phrase, but
 * never what the member has written.
 */
export function withPhrase(text: string, phrase: string, phrases: readonly string[]): string {
  const written = text.trim();
  if (written === '' || phrases.includes(written)) return phrase;
  return written.includes(phrase) ? text : `${written} ${phrase}`;
}

/** Returns what a member has written below a sent text. Undefined if they have changed that text. */
export function additionTo(sentText: string | undefined, text: string): string | undefined {
  const draft = text.trimStart();
  if (!sentText || !draft.startsWith(sentText)) return undefined;
  const addition = draft.slice(sentText.length);
  return /^\S/.test(addition) ? undefined : addition.trimStart();
}

/** Returns the amount in a field, or 0 if it is empty. */
export const amountIn = (input: string): number => Number.parseFloat(input) || 0;

/** Returns only the digits of a text. */
export const onlyDigits = (text: string) => text.replace(/\D/g, '');

/** Returns whether a text looks like a complete email address. "wanjiku@gmail" doesn't. */
export const isEmail = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);
