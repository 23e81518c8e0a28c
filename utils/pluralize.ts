import { formatCount } from './currency';

/** Returns "1 item" or "2,000 items". Pass `many` for plurals that don't just add an "s". */
export const pluralize = (count: number, what: string, many = `${what}s`): string =>
  `${formatCount(count)} ${count === 1 ? what : many}`;

/** Returns a state from the server as members read it: "in progress" for "in_progress". */
export const spaced = (word: string): string => word.replaceAll('_', ' ');
