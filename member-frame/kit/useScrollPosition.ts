import { useContext, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { pageCache } from '../../services/pageCache';
import { HistoryStep } from './historyStep';

/** The scroll position of the page at each step of the history. */
const places = new WeakMap<object, number>();

type Scrolled = NativeSyntheticEvent<NativeScrollEvent>;

/**
 * Keeps the scroll position of a page with cached content for when the member goes back to it.
 * Spread `scroller` on the scroll view. `move` must scroll it without an animation. `follow`
 * returns the new offset of what was at an old one.
 */
export function useScrollPosition(move: (y: number) => void, follow = (y: number) => y) {
  const step = useContext(HistoryStep);
  const [start] = useState(() => placeOf(step, follow));
  const shownStep = useRef(step);
  /** Where to scroll as soon as the page is long enough, or 0. */
  const target = useRef(start);
  const go = useEffectEvent(move);

  useLayoutEffect(() => {
    if (shownStep.current !== step) {
      // The same component now shows another step of the history.
      target.current = placeOf(step);
      go(target.current);
    } else if (target.current > 0) go(target.current);
    shownStep.current = step;
  }, [step]);

  const note = ({ nativeEvent }: Scrolled) => {
    const { y } = nativeEvent.contentOffset;
    if (Math.abs(y - target.current) < 1) target.current = 0;
    if (step && target.current === 0) places.set(step, y);
  };
  return {
    /** The first scroll position. 0 on a first visit. */
    start,
    toTop() {
      target.current = 0;
      move(0);
    },
    scroller: {
      // Android scrolls there before it first shows the page.
      contentOffset: start > 0 ? { x: 0, y: start } : undefined,
      onScroll: note,
      onScrollEndDrag: note,
      onMomentumScrollEnd: note,
      scrollEventThrottle: 16,
      onContentSizeChange: () => {
        if (target.current > 0) move(target.current);
      },
      // Once the member scrolls, the page mustn't move on its own.
      onTouchStart: () => {
        target.current = 0;
      },
    },
  };
}

/**
 * Whether the member goes back to a page that was scrolled down. Then everything above that place
 * has to be there.
 */
export function useIsReturning(): boolean {
  const step = useContext(HistoryStep);
  const [isReturning] = useState(() => placeOf(step) > 0);
  return isReturning;
}

function placeOf(step: object | undefined, follow = (y: number) => y): number {
  const y = (step && pageCache.by(step) && places.get(step)) || 0;
  return y && follow(y);
}
