/*
 * Checks the overlap that the hook works out from keyboard events, using a fake view that reports
 * fixed numbers to `measure`.
 */
import { act, renderHook } from '@testing-library/react-native';
import { DeviceEventEmitter, type View } from 'react-native';
import { useKeyboardCover } from './keyboardCover';

/** A page between a header of 60 and a tab bar of 44, on a screen of 800. */
const page = {
  measure: (report: (...place: number[]) => void) => report(0, 0, 390, 696, 0, 60),
} as unknown as View;

const open = (screenY: number) =>
  act(() => DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { screenY } }));
const close = () => act(() => DeviceEventEmitter.emit('keyboardDidHide', {}));

const show = () =>
  renderHook(() => {
    const { view, cover } = useKeyboardCover();
    // The ref has to be set while rendering, as the effect that measures runs afterwards.
    view.current = page;
    return cover;
  }).result;

it('returns how much of a page the keyboard covers', () => {
  const cover = show();
  expect(cover.current).toBe(0);
  open(500);
  // The page ends at 60 + 696 = 756, so 756 - 500 = 256 is covered.
  expect(cover.current).toBe(256);
  close();
  expect(cover.current).toBe(0);
});

it('also works for a page that opens while the member is typing', () => {
  open(500);
  expect(show().current).toBe(256);
  close();
});
