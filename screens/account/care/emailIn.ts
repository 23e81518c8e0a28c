import { text } from '@/utils/json';

/** Returns the first email address. Members without one have a phone number as their login. */
export const emailIn = (...logins: unknown[]): string =>
  logins.map((login) => text(login)).find((login) => login.includes('@')) ?? '';
