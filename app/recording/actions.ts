import { Dimensions, type ScaledSize } from 'react-native';
import {
  type BubbleShape,
  changeRecording,
  type RecordingState,
  recording,
} from '@/services/videos/recording';

export function flipCamera(): void {
  changeRecording({ facing: recording.get().facing === 'front' ? 'back' : 'front' });
}

export const hideFace = () => changeRecording({ cameraMode: 'off' });

const NEXT_SHAPE: Record<BubbleShape, BubbleShape> = {
  square: 'rectangle',
  rectangle: 'circle',
  circle: 'square',
};

export function changeShape(): void {
  changeRecording({ bubbleShape: NEXT_SHAPE[recording.get().bubbleShape] });
}

/**
 * Changes the bubble's size from small to medium to large, and then to small again. Works from any
 * size that a pinch has left.
 */
export function changeSize(): void {
  const { bubbleSize } = recording.get();
  changeRecording({ bubbleSize: bubbleSize <= 100 ? 130 : bubbleSize <= 140 ? 170 : 100 });
}

const MIN_SIZE = 48;
const MAX_SIZE = 200;

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max);

/** Where the bubble starts, as its distance from the right and the bottom of the screen. */
export const HOME_CORNER = { right: 16, bottom: 120 };

/**
 * Returns the bubble's place and size. All of it stays on the screen, or members couldn't drag it
 * back.
 */
export function bubbleFrame(state: RecordingState, screen: Pick<ScaledSize, 'width' | 'height'>) {
  const { bubbleX, bubbleY, bubbleSize, bubbleShape } = state;
  const isWide = bubbleShape === 'rectangle';
  const width = Math.round(bubbleSize * (isWide ? 1.4 : 1));
  const height = Math.round(bubbleSize * (isWide ? 0.8 : 1));
  return {
    width,
    height,
    bubbleX: clamp(bubbleX, HOME_CORNER.right + width - screen.width, HOME_CORNER.right),
    bubbleY: clamp(bubbleY, HOME_CORNER.bottom + height - screen.height, HOME_CORNER.bottom),
  };
}

interface Touch {
  identifier: string | number;
  pageX: number;
  pageY: number;
}

/**
 * Follows a gesture on the bubble: one finger moves it, two change its size. If a finger is added
 * or lifted, the gesture starts again from there, so that the bubble never jumps.
 */
export function createTouchHandler() {
  let fingerIds = '';
  let gestureStart = { x: 0, y: 0, distance: 0, bubbleX: 0, bubbleY: 0, bubbleSize: 0 };

  return (touches: readonly Touch[]): void => {
    const [first, second] = touches;
    if (!first) return;
    const { pageX: x, pageY: y } = first;
    const distance = second ? Math.hypot(second.pageX - x, second.pageY - y) : 0;
    const newFingerIds = [first, second].map((touch) => touch?.identifier).join();
    if (newFingerIds !== fingerIds) {
      fingerIds = newFingerIds;
      const { bubbleSize } = recording.get();
      const { bubbleX, bubbleY } = bubbleFrame(recording.get(), Dimensions.get('window'));
      gestureStart = { x, y, distance, bubbleX, bubbleY, bubbleSize };
    } else if (!second) {
      const { bubbleX, bubbleY } = gestureStart;
      changeRecording({
        bubbleX: bubbleX + x - gestureStart.x,
        bubbleY: bubbleY + y - gestureStart.y,
      });
    } else if (gestureStart.distance > 0) {
      const size = Math.round(gestureStart.bubbleSize * (distance / gestureStart.distance));
      changeRecording({ bubbleSize: clamp(size, MIN_SIZE, MAX_SIZE) });
    }
  };
}
