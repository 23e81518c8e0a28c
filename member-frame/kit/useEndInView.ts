import { useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** This close to the end, in points, still counts as there. */
const NEAR = 60;

interface Scroller {
  scrollToEnd: (options?: { animated?: boolean }) => void;
  /** A virtual list guesses where its end is; what scrolls it knows. */
  getScrollResponder?: () => Scroller | null | undefined;
}

export type EndInView = ReturnType<typeof useEndInView>;

/**
 * For what grows at its end, such as a conversation: the newest stays in view when more comes and
 * when the keyboard takes room, unless the member has scrolled up to read. Spread `scroller` on what
 * scrolls, and give it `view`.
 */
export function useEndInView(on: boolean) {
  const view = useRef<Scroller>(null);
  const following = useRef(true);
  const last = useRef(0);
  const follow = (animated: boolean) => {
    if (!on || !following.current) return;
    (view.current?.getScrollResponder?.() ?? view.current)?.scrollToEnd({ animated });
  };
  return {
    view,
    scroller: {
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
        const left = contentSize.height - contentOffset.y - layoutMeasurement.height;
        // The way down to the end passes through the middle too.
        if (left < NEAR) following.current = true;
        else if (contentOffset.y < last.current) following.current = false;
        last.current = contentOffset.y;
      },
      scrollEventThrottle: 50,
      onLayout: () => follow(false),
      onContentSizeChange: () => follow(true),
    },
    /** For what the member adds: they want to see it wherever they were. */
    toEnd: () => {
      following.current = true;
    },
  };
}
