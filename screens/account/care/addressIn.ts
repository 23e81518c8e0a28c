import { text } from '../../../utils/json';

/** The first that is an e-mail address: who has none signs in with a phone number in its place. */
export const addressIn = (...logins: unknown[]): string =>
  logins.map((login) => text(login)).find((login) => login.includes('@')) ?? '';
