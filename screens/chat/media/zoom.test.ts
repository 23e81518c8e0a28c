/*
 * Drives the zoom of a 400 by 800 photo with made-up touches and clock times, and reads back the
 * last transform it showed. `openPhoto` gives each test its own zoom state, but the steps inside a
 * test build on the scale and position that earlier steps left.
 */
import type { GestureResponderEvent, PanResponderGestureState } from 'react-native';
import { createZoom, NO_ZOOM, type Transform } from './zoom';

type Touches = GestureResponderEvent['nativeEvent']['touches'];

const movedBy = (dx: number, dy = 0) => ({ dx, dy }) as PanResponderGestureState;
const fingers = (...xs: number[]) => xs.map((pageX) => ({ pageX, pageY: 0 })) as Touches;

function openPhoto() {
  const frames: { transform: Transform; isSettled: boolean }[] = [];
  const show = (transform: Transform, isSettled: boolean) => frames.push({ transform, isSettled });
  const zoom = createZoom({ width: 400, height: 800, show });
  const pinch = (from: number, to: number) => {
    zoom.begin(fingers(0, from));
    zoom.move(fingers(0, to), movedBy(0));
    zoom.end(fingers(), movedBy(0));
  };
  return { zoom, pinch, lastTransform: () => frames.at(-1)?.transform };
}

test('zooms in and out with double taps, and ignores a third quick tap', () => {
  const { zoom, lastTransform } = openPhoto();
  for (const at of [1_000, 1_200, 1_300]) zoom.tap(at);
  expect(lastTransform()).toEqual({ scale: 2.5, x: 0, y: 0 });
  // The tap at 5,300 comes 300 ms after the one at 5,000, over the limit of 260 ms, so it starts a
  // new pair that 5,400 completes.
  for (const at of [5_000, 5_300, 5_400]) zoom.tap(at);
  expect(lastTransform()).toEqual(NO_ZOOM);
});

test('limits the zoom to 4 times, and resets the photo after a tiny zoom', () => {
  const { pinch, lastTransform } = openPhoto();
  pinch(100, 900);
  expect(lastTransform()?.scale).toBe(4);
  // 4 × 100.5 / 400 is 1.005, which is under 1.01 and so counts as no zoom.
  pinch(400, 100.5);
  expect(lastTransform()).toEqual(NO_ZOOM);
});

test('moves a zoomed photo up to its edge, and leaves swipes on other photos to the list', () => {
  const { zoom, pinch, lastTransform } = openPhoto();
  expect(zoom.handlesMove(fingers(50), movedBy(30))).toBe(false);
  pinch(100, 200);
  expect(zoom.handlesMove(fingers(50), movedBy(2))).toBe(false);
  expect(zoom.handlesMove(fingers(50), movedBy(30))).toBe(true);
  zoom.begin(fingers(50));
  // At scale 2 the photo extends past the page by 400 × (2 − 1) / 2 = 200 points on each side, so
  // 300 is cut to 200.
  zoom.move(fingers(350), movedBy(300));
  zoom.end(fingers(), movedBy(300));
  expect(lastTransform()).toEqual({ scale: 2, x: 200, y: 0 });
  // The next move starts where this one ended.
  zoom.begin(fingers(50));
  zoom.end(fingers(), movedBy(-50));
  expect(lastTransform()?.x).toBe(150);
});
