import { useLayoutEffect } from 'react';
import { coverPage, leadToHeading } from './heading';

/**
 * The second tap of a double tap never acts on what came under the finger in between. Every other
 * tap counts, however soon it follows.
 */

/** A button or whatever else a finger meets, as browsers and React Native both hand it out. */
export interface Met {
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
  /** By the clock of `performance.now()`. */
  at: number;
}

export interface Tap extends Touch {
  met: Met;
}

/** In points: a double tap meets one place. */
const NEAR = 30;
const DOUBLE_MS = 350;
/** Nobody answers faster to what has changed on the page. */
const UNSEEN_MS = 250;
/** A member who taps again because a slow phone shows nothing still means what was there. */
const SLOW_MS = 2_000;
const LOOK_EVERY_MS = 50;

interface Last extends Tap {
  /** What it said and where it stood. */
  words: string;
  place: Box;
  /** When the page heard of its end, which a slow phone tells late. */
  heardAt: number;
  changedAt?: number;
}

let last: Last | undefined;
let series = 0;
let looking: ReturnType<typeof setTimeout> | undefined;

/**
 * Whether a tap is meant for what stood there before, and must press nothing. Where somebody else
 * tells double taps from others, `isDouble` is what they say.
 */
export function isLate(tap: Tap, isDouble?: boolean): boolean {
  if (!last || !isNear(tap, last)) return false;
  look();
  const { at, changedAt } = last;
  if (isDouble ?? tap.at - at < DOUBLE_MS) return changedAt !== undefined || isHidden(last, tap);
  if (isDouble === false || changedAt === undefined) return false;
  return tap.at - at < SLOW_MS && tap.at - changedAt < UNSEEN_MS;
}

/** A tap that counts, before anything hears of it. */
export function beginTap(tap: Tap, isDouble?: boolean): void {
  const follows = last && isNear(tap, last) && (isDouble ?? tap.at - last.at < DOUBLE_MS);
  if (!follows) series += 1;
  const place = tap.met.getBoundingClientRect();
  last = { ...tap, words: wordsOf(tap.met), place, heardAt: Infinity };
  look();
}

/** Where the finger left the screen; it scrolled when nobody knows. */
export function endTap(end?: Touch): void {
  if (last && end && isNear(end, last)) {
    Object.assign(last, { at: end.at, heardAt: performance.now() });
  } else last = undefined;
}

/**
 * Names the taps that follow each other at once in one place, for what they start only once. None
 * when the last one is over.
 */
export const tapSeries = (): number | undefined =>
  last && performance.now() - last.heardAt < DOUBLE_MS ? series : undefined;

/**
 * Names what is on show where buttons stay and mean something else: the next step's "Continue" is
 * another one. Pages, forms, layers and alerts have it by themselves.
 */
export function useStep(what: unknown, question?: string): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another step is on show
  useLayoutEffect(() => {
    noteStep();
    leadToHeading(question);
  }, [what]);
}

/** The same for a question, by the words of its heading. */
export const useQuestion = (words: string | undefined): void => useStep(words, words);

/** The same for what lies over the page. */
export function useLayer(what: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another layer is on show
  useLayoutEffect(() => {
    noteStep();
    return coverPage();
  }, [what]);
}

function noteStep(): void {
  if (last) last.changedAt = performance.now();
}

/** Notes when what the last tap met has changed, and looks again by itself for a while. */
function look(): void {
  clearTimeout(looking);
  if (!last || last.changedAt !== undefined) return;
  const now = performance.now();
  if (!last.met.isConnected || wordsOf(last.met) !== last.words) last.changedAt = now;
  else if (now - last.heardAt < SLOW_MS) looking = setTimeout(look, LOOK_EVERY_MS);
}

const isNear = (one: Touch, other: Touch) => Math.hypot(one.x - other.x, one.y - other.y) < NEAR;

/** Quick taps on "+" count up what it says. */
const wordsOf = ({ textContent }: Met) => (textContent ?? '').replace(/[\d.,]+/g, '');

/** Whether something else lies there by now: it was covered, or has moved. */
function isHidden({ met, place }: Last, { x, y, met: meets }: Tap): boolean {
  const { left, top, right, bottom } = place;
  return x >= left && x <= right && y >= top && y <= bottom && !met.contains(meets);
}
