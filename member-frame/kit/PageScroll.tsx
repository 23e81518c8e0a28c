/*
 * Wraps a page's content in a scroll view that remembers its position and can be pulled to
 * refresh. Its own ref serves the caller's `scrollRef`, the restoring of the position and, through
 * `ScrollingPage`, components deep in the content, such as a pager that scrolls to the top.
 */
import { type Ref, useImperativeHandle, useRef } from 'react';
import {
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  type TextStyle,
} from 'react-native';
import { LiveRegionText } from '@/platform/LiveRegion';
import { PullToRefresh } from '@/platform/PullToRefresh';
import { space, type } from '@/theme/tokens';
import { usePalette } from './palette';
import { ScrollingPage } from './scrollingPage';
import type { Pull } from './useAsync';
import { useScrollPosition } from './useScrollPosition';

interface PageScrollProps extends ScrollViewProps {
  refresh?: Pull;
  scrollRef?: Ref<ScrollView>;
}

/** The scroll view of a page. Keeps the scroll position of cached content. */
export function PageScroll({ refresh, scrollRef, children, ...props }: PageScrollProps) {
  const view = useRef<ScrollView>(null);
  // Runs once, on mount. React has set the inner ref by then, because a child's ref is attached
  // before its parent's handle.
  useImperativeHandle(scrollRef, () => view.current as ScrollView, []);
  const { scrollProps, scrollToTop } = useScrollPosition((y) =>
    view.current?.scrollTo({ y, animated: false }),
  );
  // The caller's props come last, so they replace a default or a scroll prop of the same name.
  return (
    <ScrollView
      {...scrollProps}
      ref={view}
      // Lets the arrow keys scroll the page, even if it has no buttons.
      tabIndex={0}
      keyboardShouldPersistTaps="handled"
      refreshControl={
        refresh && <PullToRefresh refreshing={refresh.refreshing} onRefresh={refresh.onRefresh} />
      }
      {...props}
    >
      {refresh && <Outdated load={refresh} />}
      <ScrollingPage value={{ scrollToTop, getView: () => view.current }}>{children}</ScrollingPage>
    </ScrollView>
  );
}

interface OutdatedProps {
  load: Pick<Pull, 'outdated' | 'followsSuccess'>;
  style?: StyleProp<TextStyle>;
}

/** A line above old content. It fits in the page's top padding. */
export function Outdated({ load, style }: OutdatedProps) {
  const { muted } = usePalette();
  // Nothing is shown for fresh content. Otherwise `followsSuccess` decides whether the member
  // reads that their action worked or that the refresh failed.
  if (!load.outdated) return null;
  return (
    <LiveRegionText
      role="status"
      numberOfLines={1}
      maxFontSizeMultiplier={1}
      style={[styles.outdated, { color: muted }, style]}
    >
      {load.followsSuccess
        ? 'That worked. Pull down to see it.'
        : 'Couldn’t refresh. Pull down to try again.'}
    </LiveRegionText>
  );
}

/**
 * Lies over the padding, so the content doesn't move when the line comes or goes. One line without
 * font scaling keeps it `space.lg` high.
 */
const styles = StyleSheet.create({
  outdated: {
    ...type.tiny,
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    lineHeight: space.lg,
    textAlign: 'center',
  },
});
