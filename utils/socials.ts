import { text, type Wire } from './json';

/** Where else a member can be found: handles and links, by the names that the server gives them. */
export type Socials = Readonly<Record<string, string>>;

export const socialsOf = (wire: Wire): Socials =>
  Object.fromEntries(
    Object.entries(wire).flatMap(([name, entry]) =>
      name.startsWith('social_') && text(entry) ? [[name, text(entry)]] : [],
    ),
  );
