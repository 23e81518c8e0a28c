/*
 * Converts loosely typed route fields into the numbers and lists of the result page, filling gaps
 * from other fields where it can.
 */
import { firstPresent, list, number, records, text } from '@/utils/json';
import type { RouteParams } from '@/utils/routes';

export interface Area {
  name: string;
  /** Whole percent. */
  pct: number;
  correct: number;
  total: number;
}

/**
 * Calculates the figures of the result page from an `ExamOutcome`, whose fields can all be missing.
 */
export function figuresOf(outcome: RouteParams) {
  const total = number(outcome.total);
  const correct = number(outcome.score);
  // A percentage that was passed in wins over one worked out from the counts; without it, 17 of 20
  // gives 85.
  const pct = Math.round(number(firstPresent(outcome.scorePct, (correct * 100) / total)));
  const passMark = Math.round(number(firstPresent(outcome.passingScore, 80)));
  // Rounds up, because part of a question can't be answered: 80% of 12 is 9.6, so 10 are needed,
  // and with 7 correct `missingCount` is 3.
  const neededCount = Math.ceil((passMark * total) / 100);
  const areas = records(list(outcome.categories)).map(
    (area): Area => ({
      name: text(area.name),
      pct: Math.min(100, Math.max(0, Math.round(number(area.pct)))),
      correct: number(area.correct),
      total: number(area.total),
    }),
  );
  return {
    total,
    correct,
    pct,
    passMark,
    neededCount,
    missingCount: Math.max(0, neededCount - correct),
    areas,
    weakAreas: areas.filter((area) => area.pct < passMark),
  };
}

/**
 * Derived from the function, so a figure added there appears in the type as well.
 */
export type Figures = ReturnType<typeof figuresOf>;
