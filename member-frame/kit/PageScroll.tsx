import { type Ref, useImperativeHandle, useRef } from 'react';
import {
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  type TextStyle,
} from 'react-native';
import { LiveText } from '../../platform/Live';
import { PullToRefresh } from '../../platform/PullToRefresh';
import { space, type } from '../../theme/tokens';
import { usePalette } from './palette';
import type { Pull } from './useAsync';
import { usePlace } from './usePlace';

interface PageScrollProps extends ScrollViewProps {
  refresh?: Pull;
  scrollRef?: Ref<ScrollView>;
}

/** What scrolls a page. Content that was kept is found where the member left it. */
export function PageScroll({ refresh, scrollRef, children, ...props }: PageScrollProps) {
  const view = useRef<ScrollView>(null);
  useImperativeHandle(scrollRef, () => view.current as ScrollView, []);
  const { scroller } = usePlace((y) => view.current?.scrollTo({ y, animated: false }));
  return (
    <ScrollView
      {...scroller}
      ref={view}
      // The arrow keys scroll it, also where nothing on it can be pressed.
      tabIndex={0}
      keyboardShouldPersistTaps="handled"
      refreshControl={
        refresh && <PullToRefresh refreshing={refresh.refreshing} onRefresh={refresh.onRefresh} />
      }
      {...props}
    >
      {refresh?.outdated && <Outdated />}
      {children}
    </ScrollView>
  );
}

/** Stands in the page's upper margin, where nothing has to make room for it. */
export function Outdated({ style }: { style?: StyleProp<TextStyle> }) {
  const { muted } = usePalette();
  return (
    <LiveText
      role="status"
      numberOfLines={1}
      maxFontSizeMultiplier={1}
      style={[styles.outdated, { color: muted }, style]}
    >
      Couldn't refresh. Pull down to try again.
    </LiveText>
  );
}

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
