/**
 * The rules of the crash quiz. The phone shows them, and the local server pays according to them.
 */

/** The stakes to choose from, in US dollars. */
export const CRASH_STAKES = [0.25, 0.5, 1, 2, 5] as const;

export type CrashZone = 'loss' | 'even' | 'profit' | 'greed';

interface Rung {
  /** The stake is multiplied by this after a right answer. */
  multiplier: number;
  /** The time to answer the question. */
  seconds: number;
  zone: CrashZone;
}

const EVEN_QUESTION = 8;
const GREED_FROM = 15;

function zoneAt(questionNumber: number): CrashZone {
  if (questionNumber < EVEN_QUESTION) return 'loss';
  if (questionNumber === EVEN_QUESTION) return 'even';
  return questionNumber < GREED_FROM ? 'profit' : 'greed';
}

/** The steps of the game, one for each question. */
export const CRASH_LADDER: readonly Rung[] = [
  [0.3, 12],
  [0.42, 12],
  [0.54, 12],
  [0.66, 11],
  [0.76, 11],
  [0.85, 10],
  [0.93, 10],
  [1, 9],
  [1.3, 9],
  [1.7, 8],
  [2.2, 8],
  [3, 7],
  [4, 7],
  [5.5, 6],
  [7.5, 6],
  [10, 5],
  [15, 5],
  [22, 5],
  [33, 5],
  [50, 5],
].map(([multiplier = 0, seconds = 0], index) => ({ multiplier, seconds, zone: zoneAt(index + 1) }));

export const TOP_MULTIPLIER = Math.max(...CRASH_LADDER.map(({ multiplier }) => multiplier));

/**
 * Returns the rung of a question, counted from 1. After the last question, returns the last rung.
 */
export function rungFor(questionNumber: number): Rung {
  const rungNumber = Math.min(Math.max(1, questionNumber), CRASH_LADDER.length);
  return CRASH_LADDER[rungNumber - 1] as Rung;
}

/** Returns what a stake in cents is worth after the right answer to a question, in whole cents. */
export const payoutAfter = (questionNumber: number, stakeCents: number): number =>
  Math.round(stakeCents * rungFor(questionNumber).multiplier);
