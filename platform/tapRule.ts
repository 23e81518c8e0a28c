import { useLayoutEffect } from 'react';
import { focusHeading, trapFocus } from './heading';

/**
 * Ignores taps that were meant for what was under the finger before the page changed, such as the
 * second tap of a double tap. All other taps count, however fast they are.
 */

/** The element under the finger. Browsers and React Native both provide these members. */
export interface TapTarget {
  readonly isConnected: boolean;
  readonly textContent: string | null;
  contains(other: object | null): boolean;
  getBoundingClientRect(): Box;
}

interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

interface Touch {
  x: number;
  y: number;
  /** In the time of `performance.now()`. */
  at: number;
}

export interface Tap extends Touch {
  target: TapTarget;
}

/** In points. Taps closer together than this hit the same place. */
const NEAR = 30;
const DOUBLE_MS = 350;
/** Nobody can react to a change on the page faster than this. */
const UNSEEN_MS = 250;
/**
 * If a slow phone seems to do nothing, members tap again within this time, and still mean what was
 * there before.
 */
const SLOW_MS = 2_000;
const CHECK_EVERY_MS = 50;

interface Last extends Tap {
  /** The text and position of the element at the time of the tap. */
  words: string;
  place: Box;
  /** When the app heard that the finger was lifted. Slow phones report this late. */
  heardAt: number;
  changedAt?: number;
}

let last: Last | undefined;
let series = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

/**
 * Whether a tap was meant for what was there before, and must be ignored. Pass `isDouble` if the
 * browser knows whether this is a double tap.
 */
export function isLate(tap: Tap, isDouble?: boolean): boolean {
  if (!last || !isNear(tap, last)) return false;
  watchElement();
  const { at, changedAt } = last;
  if (isDouble ?? tap.at - at < DOUBLE_MS) return changedAt !== undefined || isHidden(last, tap);
  if (isDouble === false || changedAt === undefined) return false;
  return tap.at - at < SLOW_MS && tap.at - changedAt < UNSEEN_MS;
}

/** Call this for a tap that counts, before anything reacts to it. */
export function beginTap(tap: Tap, isDouble?: boolean): void {
  const follows = last && isNear(tap, last) && (isDouble ?? tap.at - last.at < DOUBLE_MS);
  if (!follows) series += 1;
  const place = tap.target.getBoundingClientRect();
  last = { ...tap, words: wordsOf(tap.target), place, heardAt: Infinity };
  watchElement();
}

/** Call this when the finger leaves the screen. Without a position, the finger was scrolling. */
export function endTap(end?: Touch): void {
  if (last && end && isNear(end, last)) {
    Object.assign(last, { at: end.at, heardAt: performance.now() });
  } else last = undefined;
}

/**
 * Returns the number of the current series of quick taps in one place, so that they start something
 * only once. Returns undefined after the series has ended.
 */
export const tapSeries = (): number | undefined =>
  last && performance.now() - last.heardAt < DOUBLE_MS ? series : undefined;

/**
 * Call this with the current step if buttons stay in place but change their meaning, such as
 * "Continue" in the next step. Pages, forms, layers and alerts do this themselves.
 */
export function useTapStep(content: unknown, question?: string): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the step changes
  useLayoutEffect(() => {
    noteStep();
    focusHeading(question);
  }, [content]);
}

/** Like `useTapStep`, for a question. `words` is the text of its heading. */
export const useQuestion = (words: string | undefined): void => useTapStep(words, words);

/** Like `useTapStep`, for a layer over the page. */
export function useLayer(content: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the layer changes
  useLayoutEffect(() => {
    noteStep();
    return trapFocus();
  }, [content]);
}

function noteStep(): void {
  if (last) last.changedAt = performance.now();
}

/** Notes when the last tapped element has changed. Keeps checking for a while. */
function watchElement(): void {
  clearTimeout(timer);
  if (!last || last.changedAt !== undefined) return;
  const now = performance.now();
  if (!last.target.isConnected || wordsOf(last.target) !== last.words) last.changedAt = now;
  else if (now - last.heardAt < SLOW_MS) timer = setTimeout(watchElement, CHECK_EVERY_MS);
}

const isNear = (one: Touch, other: Touch) => Math.hypot(one.x - other.x, one.y - other.y) < NEAR;

/** Ignores numbers, as quick taps on "+" may change the number on the button. */
const wordsOf = ({ textContent }: TapTarget) => (textContent ?? '').replace(/[\d.,]+/g, '');

/** Whether something else is in that place now, because the element was covered or has moved. */
function isHidden({ target: oldTarget, place }: Last, { x, y, target: newTarget }: Tap): boolean {
  const { left, top, right, bottom } = place;
  return x >= left && x <= right && y >= top && y <= bottom && !oldTarget.contains(newTarget);
}
