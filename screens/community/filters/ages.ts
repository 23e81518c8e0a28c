/** The youngest and the oldest age. */
export type Ages = readonly [youngest: number, oldest: number];

/** The ages that can be chosen. The last one includes everyone older. */
export const STOPS = [18, 25, 30, 35, 40, 50, 60] as const;

const [MIN_AGE] = STOPS;
const AGE_SPAN = 42;

/** Returns the position of an age on the track, from 0 to 1. */
export const positionOfAge = (age: number): number => (age - MIN_AGE) / AGE_SPAN;

/** Returns the range after its nearer end has moved to a stop. */
export function moveNearerEnd([youngest, oldest]: Ages, stop: number): Ages {
  return Math.abs(stop - youngest) <= Math.abs(stop - oldest)
    ? [Math.min(stop, oldest), oldest]
    : [youngest, Math.max(stop, youngest)];
}

/**
 * Returns the stop nearest to a tap on the track, or `undefined` if the track's width is unknown.
 */
export function stopAt(position: number, width: number): number | undefined {
  if (!(width > 0)) return undefined;
  const age = MIN_AGE + (Math.min(Math.max(position, 0), width) / width) * AGE_SPAN;
  return STOPS.reduce<number>(
    (best, stop) => (Math.abs(stop - age) < Math.abs(best - age) ? stop : best),
    MIN_AGE,
  );
}
