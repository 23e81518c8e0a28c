import {
  createHash,
  createHmac,
  randomBytes,
  randomInt,
  scryptSync,
  timingSafeEqual,
} from 'node:crypto';

export const newToken = (): string => randomBytes(24).toString('base64url');

/** For a link that members send to each other: short, and not to be guessed. */
export const linkToken = (): string => randomBytes(12).toString('base64url');

export const sixDigits = (): string => String(randomInt(1_000_000)).padStart(6, '0');

/** Eight signs that members send each other. */
export const newCode = (): string => randomBytes(4).toString('hex').toUpperCase();

const EASY = 'abcdefghjkmnpqrstuvwxyz23456789';

/** One that a member copies from a message by hand, so without signs that look alike. */
export const easyPassword = (): string =>
  Array.from({ length: 10 }, () => EASY[randomInt(EASY.length)]).join('');

/** Tokens and codes are kept as digests, so the state file opens nothing. */
export const digest = (secret: string): string =>
  createHash('sha256').update(secret).digest('base64url');

/** Proves that a text in a link, such as the time when it expires, was written by this server. */
export const signatureOf = (text: string, secret: string): string =>
  createHmac('sha256', secret).update(text).digest('base64url');

/** Capital letters and digits that are always the same for the same thing. */
export const codeFor = (what: string, length: number): string =>
  digest(what)
    .replace(/[^a-z0-9]/gi, '')
    .slice(0, length)
    .toUpperCase();

export function hashPassword(password: string): string {
  const salt = randomBytes(16);
  return `${salt.toString('base64url')}.${scryptSync(password, salt, 32).toString('base64url')}`;
}

/** Takes as long where there is no hash: the time tells nobody whether there is an account. */
export function passwordMatches(password: string, hash = ''): boolean {
  const [salt = '', key = ''] = hash.split('.');
  const expected = Buffer.from(key, 'base64url');
  const derived = scryptSync(password, Buffer.from(salt, 'base64url'), 32);
  return expected.length === derived.length && timingSafeEqual(derived, expected);
}
