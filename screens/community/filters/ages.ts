/** Both ends, the younger first. */
export type Ages = readonly [youngest: number, oldest: number];

/** Where an end can stand; the last stands for everyone older too. */
export const STOPS = [18, 25, 30, 35, 40, 50, 60] as const;

const [FIRST] = STOPS;
const SPAN = 42;

/** The place of an age on the track, as a part of its length. */
export const placeOfAge = (age: number): number => (age - FIRST) / SPAN;

/** Moves the nearer end to a stop. */
export function movedTo([youngest, oldest]: Ages, stop: number): Ages {
  return Math.abs(stop - youngest) <= Math.abs(stop - oldest)
    ? [Math.min(stop, oldest), oldest]
    : [youngest, Math.max(stop, youngest)];
}

/** The stop that is nearest to where the track was tapped; none while its width is unknown. */
export function stopAt(position: number, width: number): number | undefined {
  if (!(width > 0)) return undefined;
  const age = FIRST + (Math.min(Math.max(position, 0), width) / width) * SPAN;
  return STOPS.reduce<number>(
    (best, stop) => (Math.abs(stop - age) < Math.abs(best - age) ? stop : best),
    FIRST,
  );
}
