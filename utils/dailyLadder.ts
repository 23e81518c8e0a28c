/** What the daily reward pays in Gold. The app shows these amounts, the local server pays them. */

/** The rewards for seven days in a row, before the streak multiplies them. Then they repeat. */
export const DAILY_LADDER = [100, 100, 150, 150, 200, 250, 500] as const;

/** What certain days of a streak pay on top. */
export const MILESTONE_GOLD: Readonly<Record<number, number | undefined>> = {
  7: 150,
  14: 400,
  30: 2_000,
};

/** The multiplier grows until this day. Then the milestones start again. */
export const STREAK_CYCLE = 30;

/** Grows with the streak from 1 to 2. It has one decimal, because pages show it like that. */
export const streakMultiplier = (streak: number): number =>
  Number((1 + Math.min(streak, STREAK_CYCLE) / STREAK_CYCLE).toFixed(1));
