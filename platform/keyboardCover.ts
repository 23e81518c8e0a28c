import { useEffect, useRef, useState } from 'react';
import { Keyboard, type KeyboardMetrics, type View } from 'react-native';
import type { KeyboardCover } from './types';

const CLOSED = { height: 0, screenY: 0 };

/** How tall the keyboard is and where on the screen its upper edge lies; both 0 while it is closed. */
function useKeyboard(): { height: number; screenY: number } {
  const [keyboard, setKeyboard] = useState(CLOSED);
  useEffect(() => {
    const open = ({ height = 0, screenY = 0 }: Partial<KeyboardMetrics>) =>
      setKeyboard({ height, screenY });
    const before = Keyboard.metrics();
    if (before) open(before);
    const shown = Keyboard.addListener('keyboardDidShow', (event) => open(event.endCoordinates));
    const hidden = Keyboard.addListener('keyboardDidHide', () => setKeyboard(CLOSED));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, []);
  return keyboard;
}

/** How much of a view the keyboard covers, measured where the view stands. */
export function useKeyboardCover(): KeyboardCover {
  const view = useRef<View>(null);
  const [cover, setCover] = useState(0);
  const keyboard = useKeyboard();
  useEffect(() => {
    if (keyboard === CLOSED) return setCover(0);
    // The app draws behind the status bar, whose height `measureInWindow` would take off.
    view.current?.measure((_x, _y, _width, height, _left, top) => {
      setCover(Math.max(0, top + height - keyboard.screenY));
    });
  }, [keyboard]);
  return { view, cover };
}
