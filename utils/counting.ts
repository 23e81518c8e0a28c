import { counted } from './currency';

/** "1 item", "2,000 items"; `many` for what ends otherwise. */
export const counting = (count: number, what: string, many = `${what}s`): string =>
  `${counted(count)} ${count === 1 ? what : many}`;

/** The server's word for a state as members read it: "in_progress" is "in progress". */
export const spaced = (word: string): string => word.replaceAll('_', ' ');
