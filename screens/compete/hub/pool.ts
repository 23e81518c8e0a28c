import type { QuizPool } from '../../../member-frame/data/pools';

/** A place in it can be booked now. */
export const isFilling = ({ state, cap, players }: QuizPool): boolean =>
  (state === 'open' || state === '') && (cap <= 0 || players < cap);
