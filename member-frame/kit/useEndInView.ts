import { useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** Within this many points of its end, a list counts as scrolled to the end. */
const NEAR_END = 60;

interface Scroller {
  scrollToEnd: (options?: { animated?: boolean }) => void;
  /** A virtualised list only estimates where its end is, but its scroll view knows. */
  getScrollResponder?: () => Scroller | null | undefined;
}

export type EndInView = ReturnType<typeof useEndInView>;

/**
 * For lists that grow at the end, such as a chat: keeps the newest entry in view when more arrive
 * and when the keyboard opens, unless the member has scrolled up to read. Spread `scrollProps` on
 * the scroll view, and use `view` as its ref.
 */
export function useEndInView(isOn: boolean) {
  const view = useRef<Scroller>(null);
  const isFollowing = useRef(true);
  const lastOffset = useRef(0);
  const scrollToEnd = (animated: boolean) => {
    if (!isOn || !isFollowing.current) return;
    (view.current?.getScrollResponder?.() ?? view.current)?.scrollToEnd({ animated });
  };
  return {
    view,
    scrollProps: {
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
        const left = contentSize.height - contentOffset.y - layoutMeasurement.height;
        // Only scrolling up counts as leaving the end: an animation towards the end also passes the
        // middle.
        if (left < NEAR_END) isFollowing.current = true;
        else if (contentOffset.y < lastOffset.current) isFollowing.current = false;
        lastOffset.current = contentOffset.y;
      },
      scrollEventThrottle: 50,
      onLayout: () => scrollToEnd(false),
      onContentSizeChange: () => scrollToEnd(true),
    },
    /**
     * Call this when the member adds an entry: they want to see it, even if they had scrolled up.
     */
    jumpToEnd: () => {
      isFollowing.current = true;
    },
  };
}
