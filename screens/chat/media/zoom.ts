import type { GestureResponderEvent, PanResponderGestureState } from 'react-native';

/** The scale of a photo, and its distance from the centre of the page in points. */
export interface Transform {
  scale: number;
  x: number;
  y: number;
}

export const NO_ZOOM: Transform = { scale: 1, x: 0, y: 0 };

const MAX_SCALE = 4;
const TAP_SCALE = 2.5;
const DOUBLE_TAP_MS = 260;
/** The smallest scale that counts as zoomed in. */
const MIN_ZOOMED_SCALE = 1.01;
const MIN_TRAVEL = 3;

export const isZoomed = ({ scale }: Transform): boolean => scale > MIN_ZOOMED_SCALE;

interface Page {
  width: number;
  height: number;
  /** Renders the photo. With `isSettled`, it moves to its final position with an animation. */
  show: (transform: Transform, isSettled: boolean) => void;
}

type Touches = GestureResponderEvent['nativeEvent']['touches'];

/** Handles the gestures on one photo. */
export function createZoom(page: Page) {
  let settledTransform = NO_ZOOM;
  let scale = 1;
  /** The distance between the two fingers when the pinch began, or 0 without a pinch. */
  let pinchDistance = 0;
  let startTransform = NO_ZOOM;
  let tappedAt = 0;

  const settleAt = (transform: Transform) => {
    settledTransform = transform;
    scale = transform.scale;
    page.show(transform, true);
  };

  const moveFromStart = (newScale: number, { dx, dy }: { dx: number; dy: number }): Transform => {
    const { width, height } = page;
    return {
      scale: newScale,
      x: within(startTransform.x + dx, (width * (newScale - 1)) / 2),
      y: within(startTransform.y + dy, (height * (newScale - 1)) / 2),
    };
  };

  return {
    /**
     * Whether the photo handles the move. If it isn't zoomed, one finger swipes to the next photo.
     */
    handlesMove: (touches: Touches, { dx, dy }: PanResponderGestureState): boolean =>
      touches.length === 2 ||
      (isZoomed(settledTransform) && (Math.abs(dx) > MIN_TRAVEL || Math.abs(dy) > MIN_TRAVEL)),

    begin(touches: Touches): void {
      pinchDistance = distance(touches);
      startTransform = settledTransform;
    },

    move(touches: Touches, travel: PanResponderGestureState): void {
      if (touches.length === 2) {
        const newDistance = distance(touches);
        if (!pinchDistance) pinchDistance = newDistance;
        else {
          scale = Math.min(
            Math.max((settledTransform.scale * newDistance) / pinchDistance, 1),
            MAX_SCALE,
          );
          page.show({ ...startTransform, scale }, false);
        }
      } else if (isZoomed(settledTransform)) {
        page.show(moveFromStart(settledTransform.scale, travel), false);
      }
    },

    end(touches: Touches, travel: PanResponderGestureState): void {
      pinchDistance = 0;
      if (scale <= MIN_ZOOMED_SCALE) settleAt(NO_ZOOM);
      else settleAt(moveFromStart(scale, touches.length ? { dx: 0, dy: 0 } : travel));
    },

    tap(now: number): void {
      const isDouble = now - tappedAt < DOUBLE_TAP_MS;
      tappedAt = isDouble ? 0 : now;
      if (isDouble)
        settleAt(isZoomed(settledTransform) ? NO_ZOOM : { ...NO_ZOOM, scale: TAP_SCALE });
    },
  };
}

const within = (value: number, max: number) => Math.min(Math.max(value, -max), max);

function distance([first, second]: Touches): number {
  return first && second ? Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY) : 0;
}
