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
import { Eased } from '@/platform/Eased';
import { useKeyboardCover } from '@/platform/keyboardCover';
import { useLayer } from '@/platform/tapRule';
import { NarrowContent } from './Column';

interface OverlayProps {
  open: boolean;
  /**
   * Called when the member presses the backdrop or the phone's back button. Do nothing to keep the
   * layer open.
   */
  onClose: () => void;
  accessibilityLabel: string;
  /** How black the backdrop is, from 0 to 1. */
  dim?: number;
  /** Where the content slides in from. Without this, the layer only fades in. */
  from?: 'bottom' | 'left' | 'right';
  /** Positions the content in the layer. */
  style?: StyleProp<ViewStyle>;
  /**
   * Lets the content extend under the system's bars. The content then has to add its own padding.
   */
  edgeToEdge?: boolean;
  children: ReactNode;
}

/** A layer over the whole window. Pressing the backdrop closes it and does nothing else. */
export function Overlay({ open, onClose, accessibilityLabel, ...layer }: OverlayProps) {
  // Mounts the modal when it first opens, and keeps it mounted afterwards so that it can fade out.
  const [hasOpened, setHasOpened] = useState(open);
  if (open && !hasOpened) setHasOpened(true);
  if (!hasOpened) return null;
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
  const startPositions = { bottom: { y: height / 2 }, left: { x: -width }, right: { x: width } };
  const edges = edgeToEdge
    ? { top: 0, right: 0, bottom: Math.max(0, cover - bottom), left: 0 }
    : { top, right, bottom: Math.max(bottom, cover), left };
  return (
    // Takes the focus when it opens, so that the next Tab reaches the content.
    <View ref={view} tabIndex={-1} style={styles.fill}>
      <Eased
        from={from && startPositions[from]}
        to={{}}
        ms={220}
        style={[styles.layer, edges, style, !open && styles.closing]}
      >
        <NarrowContent>{children}</NarrowContent>
      </Eased>
      <Pressable
        role="button"
        aria-label="Close"
        onPress={onClose}
        style={[styles.backdrop, { backgroundColor: `rgba(0,0,0,${dim})` }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, outlineStyle: 'solid', outlineWidth: 0 },
  // Android reads what begins further left first, and ignores the transform. Without this, layers
  // would begin with "Close". A hairline is one pixel, so the backdrop still covers the edges.
  backdrop: {
    ...StyleSheet.absoluteFill,
    left: StyleSheet.hairlineWidth,
    right: -StyleSheet.hairlineWidth,
    transform: [{ translateX: -StyleSheet.hairlineWidth }],
  },
  layer: { position: 'absolute', zIndex: 1, pointerEvents: 'box-none' },
  /** While it fades out, a button that pays must not be pressed again. */
  closing: { pointerEvents: 'none' },
});
