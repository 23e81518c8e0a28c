import { text, type Wire } from './json';

/** A member's handles and links on other networks, under the server's names. */
export type Socials = Readonly<Record<string, string>>;

export const socialsOf = (wire: Wire): Socials =>
  Object.fromEntries(
    Object.entries(wire).flatMap(([name, entry]) =>
      name.startsWith('social_') && text(entry) ? [[name, text(entry)]] : [],
    ),
  );
