import { type ReactNode, useEffect, useState } from 'react';
import {
  Animated,
  Modal,
  Pressable,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardCover } from './keyboard';

interface OverlayProps {
  open: boolean;
  /** For the backdrop and the system's back button. Do nothing in it to keep the layer open. */
  onClose: () => void;
  /** What a screen reader calls the layer. */
  label?: string;
  /** What a screen reader calls the backdrop's button. */
  closeLabel?: string;
  /** How black the backdrop is, from 0 to 1. */
  dim?: number;
  /** Whence the content comes in; without it the layer only fades. */
  from?: 'bottom' | 'left';
  /** Places the content in the layer. */
  style?: StyleProp<ViewStyle>;
  /** Lets the content reach under the system's bars; it then keeps clear of them by itself. */
  edgeToEdge?: boolean;
  children: ReactNode;
}

/** A layer over the whole window. A press beside its content closes it and does nothing else. */
export function Overlay({ open, onClose, label, ...layer }: OverlayProps) {
  return (
    <Modal
      visible={open}
      aria-label={label}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      onRequestClose={onClose}
    >
      <Layer onClose={onClose} {...layer} />
    </Modal>
  );
}

function Layer(props: Omit<OverlayProps, 'open' | 'label'>) {
  const { onClose, closeLabel = 'Close', dim = 0.35, from, style, edgeToEdge, children } = props;
  const { top, right, bottom, left } = useSafeAreaInsets();
  const { view, cover } = useKeyboardCover();
  const transform = useEntrance(from);
  const clear = edgeToEdge ? { top: 0, right: 0, bottom: cover, left: 0 } : undefined;
  return (
    <View ref={view} style={styles.fill}>
      <Pressable
        role="button"
        aria-label={closeLabel}
        onPress={onClose}
        style={[StyleSheet.absoluteFill, { backgroundColor: `rgba(0,0,0,${dim})` }]}
      />
      <Animated.View
        style={[
          styles.layer,
          clear ?? { top, right, bottom: Math.max(bottom, cover), left },
          style,
          { transform },
        ]}
      >
        {children}
      </Animated.View>
    </View>
  );
}

/** Slides the content in while the backdrop fades. */
function useEntrance(from: OverlayProps['from']) {
  const { width, height } = useWindowDimensions();
  const [way] = useState(() => new Animated.Value(from ? 1 : 0));
  useEffect(() => {
    Animated.timing(way, { toValue: 0, duration: 220, useNativeDriver: true }).start();
  }, [way]);
  const distance = from === 'left' ? -width : height / 2;
  const moved = way.interpolate({ inputRange: [0, 1], outputRange: [0, distance] });
  return from === 'left' ? [{ translateX: moved }] : [{ translateY: moved }];
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  layer: { position: 'absolute', pointerEvents: 'box-none' },
});
