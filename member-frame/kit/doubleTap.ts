import { lastTap } from '../../platform/taps';

/** As long after a tap another one may still be meant for what stood there before. */
const DOUBLE_MS = 350;
/** A slow phone draws for longer than that, and only then hands over what was tapped meanwhile. */
const SLOW_MS = 2_000;
const HANDED_OVER_MS = 50;

/** How long what a tap has just changed takes no other one, in milliseconds; 0 when no tap did it. */
export function restOfTap(): number {
  const since = Date.now() - lastTap();
  return since < SLOW_MS ? Math.max(DOUBLE_MS - since, HANDED_OVER_MS) : 0;
}
