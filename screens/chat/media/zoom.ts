import type { GestureResponderEvent, PanResponderGestureState } from 'react-native';

/** The scale of a photo, and its distance from the centre of the page in points. */
export interface Stand {
  scale: number;
  x: number;
  y: number;
}

export const AT_REST: Stand = { scale: 1, x: 0, y: 0 };

const MOST = 4;
const BY_TAP = 2.5;
const DOUBLE_TAP_MS = 260;
/** The smallest scale that counts as zoomed in. */
const ZOOMED = 1.01;
const MOVED = 3;

export const isZoomed = ({ scale }: Stand): boolean => scale > ZOOMED;

interface Page {
  width: number;
  height: number;
  /** Renders the photo. With `isSettled`, it moves to its final position with an animation. */
  show: (stand: Stand, isSettled: boolean) => void;
}

type Touches = GestureResponderEvent['nativeEvent']['touches'];

/** Handles the gestures on one photo. */
export function zooming(page: Page) {
  let settled = AT_REST;
  let scale = 1;
  /** The distance between the two fingers when the pinch began, or 0 without a pinch. */
  let apart = 0;
  let start = AT_REST;
  let tappedAt = 0;

  const settle = (stand: Stand) => {
    settled = stand;
    scale = stand.scale;
    page.show(stand, true);
  };

  const movedStand = (newScale: number, { dx, dy }: { dx: number; dy: number }): Stand => {
    const { width, height } = page;
    return {
      scale: newScale,
      x: within(start.x + dx, (width * (newScale - 1)) / 2),
      y: within(start.y + dy, (height * (newScale - 1)) / 2),
    };
  };

  return {
    /**
     * Whether the photo handles the move. If it isn't zoomed, one finger swipes to the next photo.
     */
    takes: (touches: Touches, { dx, dy }: PanResponderGestureState): boolean =>
      touches.length === 2 || (isZoomed(settled) && (Math.abs(dx) > MOVED || Math.abs(dy) > MOVED)),

    begin(touches: Touches): void {
      apart = distance(touches);
      start = settled;
    },

    move(touches: Touches, travel: PanResponderGestureState): void {
      if (touches.length === 2) {
        const now = distance(touches);
        if (!apart) apart = now;
        else {
          scale = Math.min(Math.max((settled.scale * now) / apart, 1), MOST);
          page.show({ ...start, scale }, false);
        }
      } else if (isZoomed(settled)) {
        page.show(movedStand(settled.scale, travel), false);
      }
    },

    end(touches: Touches, travel: PanResponderGestureState): void {
      apart = 0;
      if (scale <= ZOOMED) settle(AT_REST);
      else settle(movedStand(scale, touches.length ? { dx: 0, dy: 0 } : travel));
    },

    tap(now: number): void {
      const isDouble = now - tappedAt < DOUBLE_TAP_MS;
      tappedAt = isDouble ? 0 : now;
      if (isDouble) settle(isZoomed(settled) ? AT_REST : { ...AT_REST, scale: BY_TAP });
    },
  };
}

const within = (value: number, max: number) => Math.min(Math.max(value, -max), max);

function distance([first, second]: Touches): number {
  return first && second ? Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY) : 0;
}
