/** How many frames a phone draws in each second, and what that says about recording on it. */

const WINDOW_MS = 1_000;
/** From so many on average a phone records camera and screen together. */
export const ENOUGH = 20;
export const LOW = 15;
const LOW_IN_A_ROW = 5;

/** Told of each frame, it gives the count of those that a second had, as soon as that is over. */
export function frameCounter(start: number) {
  let frames = 0;
  let since = start;
  return (at: number): number | undefined => {
    frames += 1;
    if (at - since < WINDOW_MS) return undefined;
    const counted = frames;
    frames = 0;
    since = at;
    return counted;
  };
}

/** There is no use in going on. */
export const isTooSlow = (samples: readonly number[]): boolean =>
  samples.length >= LOW_IN_A_ROW && samples.slice(-LOW_IN_A_ROW).every((sample) => sample < LOW);

export const averageOf = (samples: readonly number[]): number =>
  Math.round(samples.reduce((sum, sample) => sum + sample, 0) / (samples.length || 1));

/** "A" records both in one stream, "B" one beside the other. */
export const gradeOf = (samples: readonly number[]): 'A' | 'B' =>
  !isTooSlow(samples) && averageOf(samples) >= ENOUGH ? 'A' : 'B';
