import { ignoreTaps, lastTap } from '../../platform/taps';
import { pause } from '../../utils/pause';

/** As long after a tap another one may still be meant for what stood there before. */
const DOUBLE_MS = 350;
/** A slow phone draws for longer than that, and only then hands over what was tapped meanwhile. */
const SLOW_MS = 2_000;
const HANDED_OVER_MS = 50;

/** Nobody answers faster to what has changed on the page. */
const UNSEEN_MS = 250;

/** How long what a tap has just changed takes no other one, in milliseconds; 0 when no tap did it. */
export function restOfTap(): number {
  // The phone's clock may have been set back since.
  const since = Math.max(0, Date.now() - lastTap());
  return since < SLOW_MS ? Math.max(DOUBLE_MS - since, HANDED_OVER_MS) : 0;
}

/**
 * The same for what comes up in another's place. Who taps again because a slow phone shows nothing
 * means the button that was there, however long ago the first tap was.
 */
export function unseenAfterTap(): number {
  const rest = restOfTap();
  return rest && Math.max(rest, UNSEEN_MS);
}

/** Keeps the second tap of a double tap from what lies where the first one took something away. */
export function endTap(): void {
  const rest = unseenAfterTap();
  if (rest) ignoreTaps(rest);
}

/**
 * The press that takes a thing out of a row of its kind at once: the next one, whose ✕ comes under
 * the finger, stays.
 */
export const removing = (remove: () => void) => () => {
  remove();
  endTap();
};

/** Whether nothing was tapped since a press at that time, but for the second tap of its double tap. */
export const isLastPress = (at: number): boolean => lastTap() - at < DOUBLE_MS;

/**
 * The end of work that takes a row away for good: the next one comes under a finger that may still
 * be tapping, and must not go too.
 */
export async function untilSeen(): Promise<void> {
  if (restOfTap()) await pause(UNSEEN_MS);
}
