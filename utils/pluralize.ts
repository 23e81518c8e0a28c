import { formatCount } from './currency';

/** Returns "1 item" or "2,000 items". Pass `plural` for plurals that don't just add an "s". */
export const pluralize = (count: number, noun: string, plural = `${noun}s`): string =>
  `${formatCount(count)} ${count === 1 ? noun : plural}`;

/** Returns a state from the server as members read it: "in progress" for "in_progress". */
export const withSpaces = (word: string): string => word.replaceAll('_', ' ');
