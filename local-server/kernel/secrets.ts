import {
  createHash,
  createHmac,
  randomBytes,
  randomInt,
  scryptSync,
  timingSafeEqual,
} from 'node:crypto';

export const newToken = (): string => randomBytes(24).toString('base64url');

/** For a link that members send to each other: short, but impossible to guess. */
export const linkToken = (): string => randomBytes(12).toString('base64url');

export const sixDigits = (): string => String(randomInt(1_000_000)).padStart(6, '0');

/** Eight characters that members can send each other. */
export const newCode = (): string => randomBytes(4).toString('hex').toUpperCase();

const EASY_CHARACTERS = 'abcdefghjkmnpqrstuvwxyz23456789';

/**
 * A password that a member copies from a message by hand, so it has no characters that look alike.
 */
export const easyPassword = (): string =>
  Array.from({ length: 10 }, () => EASY_CHARACTERS[randomInt(EASY_CHARACTERS.length)]).join('');

/**
 * Only digests of tokens and codes are saved, so nobody can sign in with what is in the state file.
 */
export const digest = (secret: string): string =>
  createHash('sha256').update(secret).digest('base64url');

/** Proves that this server wrote a text in a link, such as the time when the link expires. */
export const signatureOf = (text: string, secret: string): string =>
  createHmac('sha256', secret).update(text).digest('base64url');

/** Returns capital letters and digits that are always the same for the same input. */
export const codeFor = (subject: string, length: number): string =>
  digest(subject)
    .replace(/[^a-z0-9]/gi, '')
    .slice(0, length)
    .toUpperCase();

const COST = 16_384;

/** The `cost` must be a power of 2. Lower ones are only for passwords that everybody knows. */
export function hashPassword(password: string, cost = COST): string {
  const salt = randomBytes(16);
  const key = scryptSync(password, salt, 32, { cost });
  return `${salt.toString('base64url')}.${key.toString('base64url')}.${cost}`;
}

/** Takes the same time without a hash, so that the time doesn't show whether an account exists. */
export function passwordMatches(password: string, hash = ''): boolean {
  const [salt = '', key = '', cost = COST] = hash.split('.');
  const expected = Buffer.from(key, 'base64url');
  const derived = scryptSync(password, Buffer.from(salt, 'base64url'), 32, { cost: Number(cost) });
  return expected.length === derived.length && timingSafeEqual(derived, expected);
}
