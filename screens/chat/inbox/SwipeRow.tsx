import { type ReactNode, useState } from 'react';
import { PanResponder, Pressable, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Eased } from '@/platform/Eased';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

export interface SwipeAction {
  key: string;
  label: string;
  icon: IconName;
  bg: string;
  run: () => void;
}

interface SwipeRowProps {
  actions: readonly SwipeAction[];
  /**
   * `isStill` returns whether the finger hasn't moved: a long press, not the start of a slow swipe.
   */
  children: (isStill: () => boolean) => ReactNode;
}

const ACTION_WIDTH = 84;
/** A finger that rests on the screen moves less than this. */
const STILL_PX = 3;

/** A row that slides to the left and shows its actions. */
export function SwipeRow({ actions, children }: SwipeRowProps) {
  const [position, setPosition] = useState({ x: 0, isDragged: false, hasMoved: false });
  const [swipe] = useState(() =>
    createSwipe(ACTION_WIDTH * actions.length, (x, isDragged) =>
      setPosition({ x, isDragged, hasMoved: true }),
    ),
  );
  return (
    <View style={styles.row}>
      {position.hasMoved && (
        <View aria-hidden={position.x === 0} style={styles.actions}>
          {actions.map(({ key, label, icon, bg, run }) => (
            <Pressable
              key={key}
              role="button"
              aria-label={label}
              onPress={() => {
                swipe.close();
                run();
              }}
              style={[styles.action, { backgroundColor: bg }]}
            >
              <Icon name={icon} size={19} color={c.white} />
              <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.label}>
                {label}
              </Text>
            </Pressable>
          ))}
        </View>
      )}
      <Eased to={{ x: position.x }} ms={position.isDragged ? 0 : 180}>
        <View {...swipe.handlers} style={[styles.front, position.isDragged && styles.held]}>
          {children(swipe.isStill)}
        </View>
      </Eased>
    </View>
  );
}

/** Follows the finger, and calls `show` with the new position of the row. */
function createSwipe(width: number, show: (x: number, isDragged: boolean) => void) {
  let restX = 0;
  // How far the finger had moved before the row became the responder.
  let startDx = 0;
  let hasStayedStill = true;
  const restAt = (x: number) => {
    restX = x;
    show(x, false);
  };
  const { panHandlers: handlers } = PanResponder.create({
    onStartShouldSetPanResponderCapture: () => {
      hasStayedStill = true;
      return false;
    },
    // Only sideways moves are swipes. Others scroll the list.
    onMoveShouldSetPanResponder: (_, { dx, dy }) => {
      startDx = dx;
      hasStayedStill &&= Math.hypot(dx, dy) < STILL_PX;
      return Math.abs(dx) > 12 && Math.abs(dx) > 1.6 * Math.abs(dy);
    },
    onPanResponderMove: (_, { dx }) =>
      show(Math.min(0, Math.max(-width, restX + startDx + dx)), true),
    onPanResponderRelease: (_, { dx, vx }) =>
      restAt(restX + startDx + dx < -width / 3 || vx < -0.5 ? -width : 0),
    onPanResponderTerminate: () => restAt(0),
  });
  return { handlers, isStill: () => hasStayedStill, close: () => restAt(0) };
}

const styles = StyleSheet.create({
  row: { overflow: 'hidden' },
  actions: { position: 'absolute', top: 0, right: 0, bottom: 0, flexDirection: 'row' },
  action: { width: ACTION_WIDTH, alignItems: 'center', justifyContent: 'center', gap: 4 },
  label: { fontSize: 12, fontWeight: '600', color: c.white },
  // The browser handles only vertical moves, and the row sideways ones.
  front: { backgroundColor: c.white, touchAction: 'pan-y' } as ViewStyle,
  // Otherwise the end of a swipe with the mouse would open the chat.
  held: { pointerEvents: 'box-only' },
});
