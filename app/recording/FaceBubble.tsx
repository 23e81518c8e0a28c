/*
 * Draws the camera preview as a small floating bubble with three controls, and turns touches on it
 * into changes of the shared recording state. A touch goes from the PanResponder to the handler of
 * createTouchHandler, which writes the position or size to the store; the store then renders the
 * bubble again through bubbleFrame. The controls take the same way through the actions, so the
 * component itself holds nothing but its gesture handlers.
 */
import { type ComponentType, useState } from 'react';
import {
  PanResponder,
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon, type IconName } from '@/platform/Icon';
import type { CameraPreviewProps } from '@/platform/types';
import { type BubbleShape, recording } from '@/services/videos/recording';
import { colors } from '@/theme/colors';
import { useStore } from '@/utils/store';
import {
  bubbleFrame,
  changeShape,
  changeSize,
  createTouchHandler,
  flipCamera,
  HOME_CORNER,
  hideFace,
} from './actions';

const SHAPE_ICONS: Record<BubbleShape, IconName> = {
  square: 'square-outline',
  rectangle: 'tablet-landscape-outline',
  circle: 'ellipse-outline',
};

/** The member's face in a corner of the recording. It can be dragged and pinched. */
export function FaceBubble({ Camera }: { Camera: ComponentType<CameraPreviewProps> }) {
  const state = useStore(recording);
  const { facing, bubbleSize, bubbleShape } = state;
  // The stored offsets are limited to the window at each render, so a new shape or a rotated
  // window can't leave the bubble outside. In a window 400 wide, a square of 100 may have a
  // bubbleX from -284 to 16.
  const { width, height, bubbleX, bubbleY } = bubbleFrame(state, useWindowDimensions());
  // The function is passed, not called, so React runs it once per mount. A new responder at each
  // render would lose the gesture, because each move renders the bubble again.
  const [gestures] = useState(bubbleGestures);
  return (
    <View
      {...gestures.panHandlers}
      style={[styles.bubble, { transform: [{ translateX: bubbleX }, { translateY: bubbleY }] }]}
    >
      <View
        style={[
          styles.face,
          { width, height, borderRadius: cornerRadius(bubbleSize, bubbleShape) },
        ]}
      >
        <Camera facing={facing} onFail={hideFace} />
      </View>
      <Control
        label="Change shape"
        icon={SHAPE_ICONS[bubbleShape]}
        onPress={changeShape}
        style={{ top: -8, left: -8 }}
      />
      <Control
        label="Change size"
        icon={sizeIcon(bubbleSize)}
        onPress={changeSize}
        style={{ top: -8, right: -8 }}
      />
      <Control
        label="Flip camera"
        icon="camera-reverse-outline"
        onPress={flipCamera}
        style={{ right: -8, bottom: -8 }}
      />
    </View>
  );
}

function bubbleGestures() {
  let handleTouches = createTouchHandler();
  return PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    // A touch that begins on a control belongs to that control first. The bubble takes it over
    // after more than 2 points of movement, so a drag can begin anywhere while a slightly shaky
    // tap still presses.
    onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dx) > 2 || Math.abs(dy) > 2,
    onPanResponderGrant: ({ nativeEvent }) => {
      // Each gesture needs a fresh handler. The old one would take a finger with the same
      // identifier for the last drag going on, and the bubble would jump.
      handleTouches = createTouchHandler();
      handleTouches(nativeEvent.touches);
    },
    onPanResponderMove: ({ nativeEvent }) => handleTouches(nativeEvent.touches),
  });
}

function cornerRadius(size: number, shape: BubbleShape): number {
  // A circle is as wide as it is high, so half its size rounds it fully: 130 gives 65.
  if (shape === 'circle') return size / 2;
  return shape === 'rectangle' ? 14 : 16;
}

/**
 * Uses the same limits as changeSize, 100 and 140, so the icon stands for the present step even
 * after a pinch: 120 counts as medium, and the next press makes it 170.
 */
function sizeIcon(size: number): IconName {
  if (size <= 100) return 'contract-outline';
  return size <= 140 ? 'resize-outline' : 'expand-outline';
}

interface ControlProps {
  label: string;
  icon: IconName;
  onPress: () => void;
  style: ViewStyle;
}

function Control({ label, icon, onPress, style }: ControlProps) {
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={[styles.control, style]}>
      <Disc size={28} background="rgba(0,0,0,0.65)">
        <Icon name={icon} size={16} color="#FFFFFF" />
      </Disc>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bubble: { position: 'absolute', ...HOME_CORNER },
  face: {
    overflow: 'hidden',
    borderWidth: 3,
    borderColor: colors.green,
    backgroundColor: '#000000',
  },
  control: {
    position: 'absolute',
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
