/** The first that is an e-mail address: who has none signs in with a phone number in its place. */
export const addressIn = (...logins: (string | undefined)[]): string =>
  logins.find((login) => login?.includes('@')) ?? '';
