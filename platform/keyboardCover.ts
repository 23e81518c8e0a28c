import { useEffect, useRef, useState } from 'react';
import { Keyboard, type KeyboardMetrics, type View } from 'react-native';
import type { KeyboardCover } from './types';

/** How much of a view the keyboard covers, measured where the view stands. */
export function useKeyboardCover(): KeyboardCover {
  const view = useRef<View>(null);
  const [cover, setCover] = useState(0);
  useEffect(() => {
    // The app draws behind the status bar, whose height `measureInWindow` would take off.
    const avoid = ({ screenY }: KeyboardMetrics) =>
      view.current?.measure((_x, _y, _width, height, _left, top) => {
        setCover(Math.max(0, top + height - screenY));
      });
    const open = Keyboard.metrics();
    if (open) avoid(open);
    const shown = Keyboard.addListener('keyboardDidShow', (event) => avoid(event.endCoordinates));
    const hidden = Keyboard.addListener('keyboardDidHide', () => setCover(0));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, []);
  return { view, cover };
}
