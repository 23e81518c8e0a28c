import { type ReactElement, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { c } from '../theme/tokens';

const ENOUGH = 64;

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
  const [pulled, setPulled] = useState(0);
  const refresh = useEffectEvent(() => onRefresh?.());

  useEffect(() => {
    const scroller = (frame.current as unknown as HTMLElement).firstElementChild as HTMLElement;
    let from: number | undefined;
    let distance = 0;
    const listen = { passive: true } as const;
    const start = ({ touches }: TouchEvent) => {
      from = scroller.scrollTop <= 0 ? touches[0]?.clientY : undefined;
      distance = 0;
    };
    const move = ({ touches }: TouchEvent) => {
      if (from === undefined || !touches[0]) return;
      distance = Math.max(0, touches[0].clientY - from) / 2;
      setPulled(Math.min(distance, ENOUGH));
    };
    const end = () => {
      if (distance >= ENOUGH) refresh();
      distance = 0;
      setPulled(0);
    };
    scroller.style.overscrollBehaviorY = 'contain';
    scroller.addEventListener('touchstart', start, listen);
    scroller.addEventListener('touchmove', move, listen);
    scroller.addEventListener('touchend', end, listen);
    scroller.addEventListener('touchcancel', end, listen);
    return () => {
      scroller.removeEventListener('touchstart', start);
      scroller.removeEventListener('touchmove', move);
      scroller.removeEventListener('touchend', end);
      scroller.removeEventListener('touchcancel', end);
    };
  }, []);

  const offset = refreshing ? ENOUGH : pulled;
  return (
    <View ref={frame} style={style}>
      {children}
      {offset > 0 && (
        <View style={[styles.sign, { top: offset - 40, opacity: offset / ENOUGH }]}>
          <ActivityIndicator animating={refreshing} hidesWhenStopped={false} color={c.green} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  sign: {
    position: 'absolute',
    alignSelf: 'center',
    padding: 8,
    borderRadius: 20,
    backgroundColor: c.white,
    boxShadow: '0 1px 6px rgba(0,0,0,0.2)',
    pointerEvents: 'none',
  },
});
