import { useLayoutEffect } from 'react';
import { focusHeading, trapFocus } from './focus';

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
const NEAR_POINTS = 30;
const DOUBLE_MS = 350;
/** Nobody can react to a change on the page faster than this. */
const UNSEEN_MS = 250;
/**
 * If a slow phone seems to do nothing, members tap again within this time, and still mean what was
 * there before.
 */
const SLOW_MS = 2_000;
/** Some double taps are this slow. Nobody can read what the first tap has opened in this time. */
const SLOW_DOUBLE_MS = 650;
/** Within this time after a button has moved, a tap on it was meant for what was there before. */
const MOVE_MS = 300;
const CHECK_EVERY_MS = 50;

interface LastTap extends Tap {
  /** The latest text of the element, or undefined once it is gone. */
  text: string | undefined;
  /** The position of the element at the time of the tap. */
  box: Box;
  /** When the app heard that the finger was lifted. Slow phones report this late. */
  heardAt: number;
  /** When the element last changed: first it may say "Deleting…", and then make room for the next. */
  changedAt?: number;
  /** When a question opened after this tap. */
  questionAt?: number;
  /** Whether the member can't have read what is being pressed. */
  isBlind: boolean;
}

let lastTap: LastTap | undefined;
let seriesNumber = 0;
/** When buttons on the page last moved. */
let movedAt = -Infinity;
/** When a layer last opened or closed without a tap, such as after a late reply. */
let layerAt = -Infinity;
let timer: ReturnType<typeof setTimeout> | undefined;

/**
 * Whether a tap was meant for what was there before, and must be ignored. Pass `isDouble` if the
 * browser knows whether this is a double tap, and `downAt` if the finger has already been lifted.
 */
export function isMistimed(tap: Tap, isDouble?: boolean, downAt = tap.at): boolean {
  if (isDouble === undefined && downAt - layerAt < UNSEEN_MS) return true;
  if (!lastTap || !isNear(tap, lastTap)) return false;
  watchElement();
  const { at, changedAt, questionAt = -Infinity } = lastTap;
  if (isDouble === undefined && tap.at - questionAt < SLOW_DOUBLE_MS) return true;
  if (isDouble ?? tap.at - at < DOUBLE_MS) return changedAt !== undefined || isHidden(lastTap, tap);
  if (isDouble === false || changedAt === undefined) return false;
  return tap.at - at < SLOW_MS && tap.at - changedAt < UNSEEN_MS;
}

/**
 * Call this for a tap that counts, before anything reacts to it. Pass `downAt` if the finger has
 * already been lifted.
 */
export function beginTap(tap: Tap, isDouble?: boolean, downAt = tap.at): void {
  const previousTap = lastTap && isNear(tap, lastTap) ? lastTap : undefined;
  const isRepeat = previousTap && (isDouble ?? tap.at - previousTap.at < DOUBLE_MS);
  if (!isRepeat) seriesNumber += 1;
  const box = tap.target.getBoundingClientRect();
  const isSlowDouble =
    previousTap?.changedAt !== undefined && downAt - previousTap.at < SLOW_DOUBLE_MS;
  const isBlind = isDouble === undefined && (isSlowDouble || downAt - movedAt < MOVE_MS);
  lastTap = { ...tap, text: wordsOf(tap.target), box, heardAt: Infinity, isBlind };
  watchElement();
}

/** Call this when the finger leaves the screen. Without a position, the finger was scrolling. */
export function endTap(end?: Touch): void {
  const tap = lastTap;
  if (!tap || !end || !isNear(end, tap)) {
    lastTap = undefined;
    return;
  }
  Object.assign(tap, { at: end.at, heardAt: performance.now() });
  // The answer to a question, a late reply or a timer may start something later, and must not be
  // lost.
  setTimeout(() => {
    tap.isBlind = false;
  });
}

/**
 * Returns the number of the current series of quick taps in one place, so that they start something
 * only once. Returns undefined after the series has ended.
 */
export const tapSeries = (): number | undefined => (currentTap() ? seriesNumber : undefined);

/**
 * Whether the member can't have read the button that is being pressed: something has just moved on
 * the page, or this is the second tap of a slow double tap, and the first has changed what it
 * pressed. Ignore such a press if it pays, sends or deletes something. Actions with `once` do this
 * themselves.
 */
export const isBlindTap = (): boolean => lastTap?.isBlind ?? false;

/** Returns the last tap until its series has ended. Keyboards and screen readers press without one. */
const currentTap = (): LastTap | undefined =>
  lastTap && performance.now() - lastTap.heardAt < DOUBLE_MS ? lastTap : undefined;

/** Call this with the content that moves the buttons below it when it changes. */
export function useMove(content: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the content changes
  useLayoutEffect(() => {
    movedAt = performance.now();
  }, [content]);
}

/** Like `useMove`, for rows that come and go. */
export const useRowMoves = (keys: readonly (number | string)[] = []): void => useMove(keys.join());

/**
 * Call this with the current step if buttons stay in place but change their meaning, such as
 * "Continue" in the next step. Pages, forms, layers and alerts do this themselves.
 */
export function useStepChange(content: unknown, headingText?: string): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the step changes
  useLayoutEffect(() => {
    noteStep();
    focusHeading(headingText);
  }, [content]);
}

/**
 * Like `useStepChange`, for a question or form that replaces what was pressed. Its heading is read
 * out.
 */
export const useNewHeading = (text: string | undefined): void => useStepChange(text, text);

/**
 * Like `useStepChange`, for a layer over the page. `content` is false once the layer is closing. A
 * question ignores slow double taps too.
 */
export function useLayer(content: unknown, isQuestion = false): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the layer changes
  useLayoutEffect(() => {
    noteStep();
    if (isQuestion && lastTap) lastTap.questionAt = performance.now();
    const releaseFocus = trapFocus();
    if (!content) return releaseFocus;
    noteLayer();
    return () => {
      noteLayer();
      releaseFocus();
    };
  }, [content]);
}

function noteLayer(): void {
  if (!currentTap()) layerAt = performance.now();
}

function noteStep(): void {
  if (lastTap) lastTap.changedAt = performance.now();
}

/** Notes when the last tapped element has changed. Keeps checking for a while. */
function watchElement(): void {
  clearTimeout(timer);
  if (!lastTap) return;
  const now = performance.now();
  const text = wordsOf(lastTap.target);
  if (text !== lastTap.text) Object.assign(lastTap, { text, changedAt: now });
  // React Native doesn't report the end of a touch whose element has gone.
  if (text === undefined && lastTap.heardAt === Infinity) endTap(lastTap);
  if (now - lastTap.heardAt < SLOW_MS) timer = setTimeout(watchElement, CHECK_EVERY_MS);
}

const isNear = (one: Touch, other: Touch) =>
  Math.hypot(one.x - other.x, one.y - other.y) < NEAR_POINTS;

/** Ignores numbers, as quick taps on "+" may change the number on the button. */
const wordsOf = ({ isConnected, textContent }: TapTarget): string | undefined =>
  isConnected ? (textContent ?? '').replace(/[\d.,]+/g, '') : undefined;

/** Whether something else is in that place now, because the element was covered or has moved. */
function isHidden({ target: oldTarget, box }: LastTap, { x, y, target: newTarget }: Tap): boolean {
  const { left, top, right, bottom } = box;
  return x >= left && x <= right && y >= top && y <= bottom && !oldTarget.contains(newTarget);
}
