/** What solo quizzes cost and pay: the phone shows it and the server pays by it. */

/** The entry fees of paid quizzes in US dollars, the lowest first. */
export const ENTRY_LADDER = [0.5, 1, 1.5, 2] as const;

/** Diamonds for a right answer, by the step of the ladder that the fee reaches. */
export const diamondsAtStep = (fee: number): number =>
  Math.max(1, ENTRY_LADDER.filter((step) => fee >= step).length);

/** What a right answer pays in a free quiz. */
export const SILVER_PER_ANSWER = 1_000;

/** So long a round may take for its jackpot, as players are told; the server leaves some room. */
export const LIMIT_SECONDS = 150;

/** A perfect round pays the entry fee as many times. */
export const JACKPOT_MULTIPLE = 100;

export const jackpotFor = (fee: number): number => fee * JACKPOT_MULTIPLE;
