import { useContext, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { pageCache } from '@/services/pageCache';
import { HistoryStep } from './historyStep';

/** The scroll position of the page at each step of the history. */
const offsets = new WeakMap<object, number>();

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/**
 * Keeps the scroll position of a page with cached content for when the member goes back to it.
 * Spread `scrollProps` on the scroll view. `scrollTo` must scroll it without an animation.
 * `newOffsetOf` returns the new offset of what was at an old one.
 */
export function useScrollPosition(scrollTo: (y: number) => void, newOffsetOf = (y: number) => y) {
  const step = useContext(HistoryStep);
  const [startOffset] = useState(() => offsetAt(step, newOffsetOf));
  const shownStep = useRef(step);
  /** Where to scroll as soon as the page is long enough, or 0. */
  const targetOffset = useRef(startOffset);
  const handleMove = useEffectEvent(scrollTo);

  useLayoutEffect(() => {
    if (shownStep.current !== step) {
      // The same component now shows another step of the history.
      targetOffset.current = offsetAt(step);
      handleMove(targetOffset.current);
    } else if (targetOffset.current > 0) handleMove(targetOffset.current);
    shownStep.current = step;
  }, [step]);

  const storeOffset = ({ nativeEvent }: ScrollEvent) => {
    const { y } = nativeEvent.contentOffset;
    if (Math.abs(y - targetOffset.current) < 1) targetOffset.current = 0;
    if (step && targetOffset.current === 0) offsets.set(step, y);
  };
  return {
    /** The first scroll position. 0 on a first visit. */
    startOffset,
    scrollToTop() {
      targetOffset.current = 0;
      scrollTo(0);
    },
    scrollProps: {
      // Android scrolls there before it first shows the page.
      contentOffset: startOffset > 0 ? { x: 0, y: startOffset } : undefined,
      onScroll: storeOffset,
      onScrollEndDrag: storeOffset,
      onMomentumScrollEnd: storeOffset,
      scrollEventThrottle: 16,
      onContentSizeChange: () => {
        if (targetOffset.current > 0) scrollTo(targetOffset.current);
      },
      // Once the member scrolls, the page mustn't move on its own.
      onTouchStart: () => {
        targetOffset.current = 0;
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
  const [isReturning] = useState(() => offsetAt(step) > 0);
  return isReturning;
}

function offsetAt(step: object | undefined, newOffsetOf = (y: number) => y): number {
  const y = (step && pageCache.isCaching(step) && offsets.get(step)) || 0;
  return y && newOffsetOf(y);
}
