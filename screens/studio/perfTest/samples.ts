/** How many frames a phone draws in each second, and what that says about recording on it. */

const WINDOW_MS = 1_000;
/** With this average or more, a phone can record the camera and the screen together. */
export const GOOD_FPS = 20;
export const LOW_FPS = 15;
const LOW_IN_A_ROW = 5;

/**
 * Returns a function to call for each frame. Once a second, it returns how many frames there were.
 */
export function frameCounter(start: number) {
  let frameCount = 0;
  let windowStart = start;
  return (time: number): number | undefined => {
    frameCount += 1;
    if (time - windowStart < WINDOW_MS) return undefined;
    const count = frameCount;
    frameCount = 0;
    windowStart = time;
    return count;
  };
}

/** Returns whether the phone is too slow to continue the test. */
export const isTooSlow = (samples: readonly number[]): boolean =>
  samples.length >= LOW_IN_A_ROW &&
  samples.slice(-LOW_IN_A_ROW).every((sample) => sample < LOW_FPS);

export const averageOf = (samples: readonly number[]): number =>
  Math.round(samples.reduce((sum, sample) => sum + sample, 0) / (samples.length || 1));

/** "A" records the camera and the screen in one stream, "B" separately. */
export const gradeOf = (samples: readonly number[]): 'A' | 'B' =>
  !isTooSlow(samples) && averageOf(samples) >= GOOD_FPS ? 'A' : 'B';
