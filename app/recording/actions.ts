import { type BubbleShape, changeRecording, recording } from '../../services/recording';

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

/** From small to middle to large and back, whatever a pinch has left. */
export function changeSize(): void {
  const { bubbleSize } = recording.get();
  changeRecording({ bubbleSize: bubbleSize <= 100 ? 130 : bubbleSize <= 140 ? 170 : 100 });
}

const SMALLEST = 48;
const LARGEST = 200;

interface Touch {
  identifier: string | number;
  pageX: number;
  pageY: number;
}

/**
 * Follows a gesture on the bubble: one finger moves it, two change its size. A finger that joins
 * or leaves begins anew from there, so that the bubble never jumps.
 */
export function followFingers() {
  let fingers = '';
  let start = { x: 0, y: 0, distance: 0, bubbleX: 0, bubbleY: 0, bubbleSize: 0 };

  return (touches: readonly Touch[]): void => {
    const [one, other] = touches;
    if (!one) return;
    const { pageX: x, pageY: y } = one;
    const distance = other ? Math.hypot(other.pageX - x, other.pageY - y) : 0;
    const now = [one, other].map((touch) => touch?.identifier).join();
    if (now !== fingers) {
      fingers = now;
      start = { x, y, distance, ...recording.get() };
    } else if (!other) {
      const { bubbleX, bubbleY } = start;
      changeRecording({ bubbleX: bubbleX + x - start.x, bubbleY: bubbleY + y - start.y });
    } else if (start.distance > 0) {
      const size = Math.round(start.bubbleSize * (distance / start.distance));
      changeRecording({ bubbleSize: Math.min(Math.max(size, SMALLEST), LARGEST) });
    }
  };
}
