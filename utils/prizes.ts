/** What the winners of a contest share of all that its players pay in. */
export const paidOut = (paidIn: number): number => (paidIn * 80) / 100;

/** Percent of it, by place. */
export const SHARES = [50, 30, 20];

export const splitPot = (pot: number): number[] => SHARES.map((share) => (pot * share) / 100);
