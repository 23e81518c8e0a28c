/** Returns the part of the players' entry fees that the winners of a contest get. */
export const potFromFees = (fees: number): number => (fees * 80) / 100;

/** The winners' shares by place, in percent. */
export const WINNER_SHARES = [50, 30, 20];

export const splitPot = (pot: number): number[] =>
  WINNER_SHARES.map((share) => (pot * share) / 100);
