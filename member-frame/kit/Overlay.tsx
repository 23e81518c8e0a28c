import { type ReactNode, useState } from 'react';
import {
  Modal,
  Pressable,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Eased } from '../../platform/Eased';
import { useKeyboardCover } from '../../platform/keyboardCover';
import { useLayer } from '../../platform/tapRule';

interface OverlayProps {
  open: boolean;
  /** For the backdrop and the system's back button. Do nothing in it to keep the layer open. */
  onClose: () => void;
  accessibilityLabel: string;
  /** How black the backdrop is, from 0 to 1. */
  dim?: number;
  /** Whence the content comes in; without it the layer only fades. */
  from?: 'bottom' | 'left' | 'right';
  /** Places the content in the layer. */
  style?: StyleProp<ViewStyle>;
  /** Lets the content reach under the system's bars; it then keeps clear of them by itself. */
  edgeToEdge?: boolean;
  children: ReactNode;
}

/** A layer over the whole window. A press beside its content closes it and does nothing else. */
export function Overlay({ open, onClose, accessibilityLabel, ...layer }: OverlayProps) {
  // Costs nothing until it first opens; from then on it stays, so that it can fade away.
  const [used, setUsed] = useState(open);
  if (open && !used) setUsed(true);
  if (!used) return null;
  return (
    <Modal
      visible={open}
      aria-label={accessibilityLabel}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      onRequestClose={onClose}
    >
      <Layer open={open} onClose={onClose} {...layer} />
    </Modal>
  );
}

function Layer(props: Omit<OverlayProps, 'accessibilityLabel'>) {
  const { open, onClose, dim = 0.35, from, style, edgeToEdge, children } = props;
  const { top, right, bottom, left } = useSafeAreaInsets();
  const { view, cover } = useKeyboardCover();
  const { width, height } = useWindowDimensions();
  useLayer(open);
  const outside = { bottom: { y: height / 2 }, left: { x: -width }, right: { x: width } };
  const place = edgeToEdge
    ? { top: 0, right: 0, bottom: Math.max(0, cover - bottom), left: 0 }
    : { top, right, bottom: Math.max(bottom, cover), left };
  return (
    // It takes the focus when it opens, so that the next Tab reaches the content.
    <View ref={view} tabIndex={-1} style={styles.fill}>
      <Eased from={from && outside[from]} to={{}} ms={220} style={[styles.layer, place, style]}>
        {children}
      </Eased>
      <Pressable
        role="button"
        aria-label="Close"
        onPress={onClose}
        style={[StyleSheet.absoluteFill, { backgroundColor: `rgba(0,0,0,${dim})` }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, outlineStyle: 'solid', outlineWidth: 0 },
  layer: { position: 'absolute', zIndex: 1, pointerEvents: 'box-none' },
});
