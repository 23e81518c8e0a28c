/**
 * What solo quizzes cost and pay. The phone shows this, and the local server pays according to it.
 */

/** The entry fees of paid quizzes in US dollars, the lowest first. */
export const ENTRY_LADDER = [0.5, 1, 1.5, 2] as const;

/** Returns the diamonds for a right answer, which depend on the entry fee. */
export const diamondsForFee = (fee: number): number =>
  Math.max(1, ENTRY_LADDER.filter((step) => fee >= step).length);

/** The Silver for a right answer in a free quiz. */
export const SILVER_PER_ANSWER = 1_000;

/** The time limit for the jackpot, as members are told. The server allows a little more. */
export const JACKPOT_LIMIT_SECONDS = 150;

/** A perfect round pays the entry fee multiplied by this. */
export const JACKPOT_MULTIPLE = 100;

export const jackpotFor = (fee: number): number => fee * JACKPOT_MULTIPLE;
