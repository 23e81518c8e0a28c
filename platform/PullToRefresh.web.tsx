/*
 * Adds pull-to-refresh to a scroll view in the browser. Touch listeners on the scroller measure
 * how far the finger has pulled down from the top, and letting go beyond a threshold calls
 * `onRefresh`. The pulled distance is also kept in state, which places and fades in the spinner.
 * While `refreshing` is true, the spinner stays at its full distance.
 */
import { type ReactElement, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { c } from '@/theme/tokens';

const REFRESH_DISTANCE = 64;

interface PullToRefreshProps {
  refreshing: boolean;
  onRefresh?: () => void;
  /** Set by the list that contains this control. It also passes its scroll view as `children`. */
  style?: StyleProp<ViewStyle>;
  children?: ReactElement;
}

/** Replaces the browser's own pull-to-refresh, which would load the whole app again. */
export function PullToRefresh({ refreshing, onRefresh, style, children }: PullToRefreshProps) {
  const frame = useRef<View>(null);
  const [pullDistance, setPullDistance] = useState(0);
  const refresh = useEffectEvent(() => onRefresh?.());

  useEffect(() => {
    // The scroll view has to be the first child. The spinner is rendered after it for this reason.
    const scroller = (frame.current as unknown as HTMLElement).firstElementChild as HTMLElement;
    // Undefined while a touch doesn't count as a pull. These are plain variables, as the listeners
    // are attached once and would not see newer state.
    let startY: number | undefined;
    let distance = 0;
    const options = { passive: true } as const;
    const handleStart = ({ touches }: TouchEvent) => {
      // A touch that begins further down only scrolls, even if it reaches the top on its way.
      startY = scroller.scrollTop <= 0 ? touches[0]?.clientY : undefined;
      distance = 0;
    };
    const handleMove = ({ touches }: TouchEvent) => {
      if (startY === undefined || !touches[0]) return;
      // The spinner moves half as far as the finger: 100 pixels give 50, which is too short, and
      // 128 give 64, which is enough. Upward movement counts as 0.
      distance = Math.max(0, touches[0].clientY - startY) / 2;
      setPullDistance(Math.min(distance, REFRESH_DISTANCE));
    };
    const handleEnd = () => {
      if (distance >= REFRESH_DISTANCE) refresh();
      distance = 0;
      setPullDistance(0);
    };
    // Keeps the browser from starting its own refresh at the top edge.
    scroller.style.overscrollBehaviorY = 'contain';
    scroller.addEventListener('touchstart', handleStart, options);
    scroller.addEventListener('touchmove', handleMove, options);
    scroller.addEventListener('touchend', handleEnd, options);
    scroller.addEventListener('touchcancel', handleEnd, options);
    return () => {
      scroller.removeEventListener('touchstart', handleStart);
      scroller.removeEventListener('touchmove', handleMove);
      scroller.removeEventListener('touchend', handleEnd);
      scroller.removeEventListener('touchcancel', handleEnd);
    };
  }, []);

  // At the full distance of 64, the spinner is 24 pixels from the top and opaque. At 32, it is
  // still 8 pixels above the edge and half transparent.
  const offset = refreshing ? REFRESH_DISTANCE : pullDistance;
  return (
    <View ref={frame} style={style}>
      {children}
      {offset > 0 && (
        <View style={[styles.spinner, { top: offset - 40, opacity: offset / REFRESH_DISTANCE }]}>
          <ActivityIndicator animating={refreshing} hidesWhenStopped={false} color={c.green} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  spinner: {
    position: 'absolute',
    alignSelf: 'center',
    padding: 8,
    borderRadius: 20,
    backgroundColor: c.white,
    boxShadow: '0 1px 6px rgba(0,0,0,0.2)',
    pointerEvents: 'none',
  },
});
