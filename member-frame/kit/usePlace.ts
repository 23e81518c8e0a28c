import { useContext, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { pageCache } from '../../services/pageCache';
import { HistoryStep } from './historyStep';

/** How far down the page of each step was scrolled. */
const places = new WeakMap<object, number>();

type Scrolled = NativeSyntheticEvent<NativeScrollEvent>;

/**
 * Keeps the place of a page that shows what it read last: who comes back finds it where they left
 * it. Spread `scroller` on what scrolls the page, and let `move` scroll it without an animation.
 * `follow` says where to find now what stood at an offset.
 */
export function usePlace(move: (y: number) => void, follow = (y: number) => y) {
  const step = useContext(HistoryStep);
  const [start] = useState(() => placeOf(step, follow));
  const shown = useRef(step);
  /** Where the page still has to go, as soon as it is long enough. */
  const wanted = useRef(start);
  const go = useEffectEvent(move);

  useLayoutEffect(() => {
    if (shown.current !== step) {
      // The same page goes on to show something else.
      wanted.current = placeOf(step);
      go(wanted.current);
    } else if (wanted.current > 0) go(wanted.current);
    shown.current = step;
  }, [step]);

  const note = ({ nativeEvent }: Scrolled) => {
    const { y } = nativeEvent.contentOffset;
    if (Math.abs(y - wanted.current) < 1) wanted.current = 0;
    if (step && wanted.current === 0) places.set(step, y);
  };
  return {
    /** How far down it starts; 0 on a first visit. */
    start,
    scroller: {
      // Android goes there before it first draws the page.
      contentOffset: start > 0 ? { x: 0, y: start } : undefined,
      onScroll: note,
      onScrollEndDrag: note,
      onMomentumScrollEnd: note,
      scrollEventThrottle: 16,
      onContentSizeChange: () => {
        if (wanted.current > 0) move(wanted.current);
      },
      // From here on the member decides.
      onTouchStart: () => {
        wanted.current = 0;
      },
    },
  };
}

/** Whether the member comes back to a place further down: then all above it has to be there. */
export function useReturning(): boolean {
  const step = useContext(HistoryStep);
  const [returning] = useState(() => placeOf(step) > 0);
  return returning;
}

function placeOf(step: object | undefined, follow = (y: number) => y): number {
  const y = (step && pageCache.by(step) && places.get(step)) || 0;
  return y && follow(y);
}
