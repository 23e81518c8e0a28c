import { useEffect, useRef, useState } from 'react';
import { Keyboard, type KeyboardMetrics, type View } from 'react-native';
import type { KeyboardCover } from './types';

const CLOSED = { height: 0, screenY: 0 };

/**
 * Returns the keyboard's height and where its upper edge is on the screen. Both are 0 while it is
 * closed.
 */
function useKeyboard(): { height: number; screenY: number } {
  const [keyboard, setKeyboard] = useState(CLOSED);
  useEffect(() => {
    const handleOpen = ({ height = 0, screenY = 0 }: Partial<KeyboardMetrics>) =>
      setKeyboard({ height, screenY });
    const metrics = Keyboard.metrics();
    if (metrics) handleOpen(metrics);
    const showSubscription = Keyboard.addListener('keyboardDidShow', (event) =>
      handleOpen(event.endCoordinates),
    );
    const hideSubscription = Keyboard.addListener('keyboardDidHide', () => setKeyboard(CLOSED));
    return () => {
      showSubscription.remove();
      hideSubscription.remove();
    };
  }, []);
  return keyboard;
}

/** Returns how much of a view the keyboard covers. Set `view` as the ref of that view. */
export function useKeyboardCover(): KeyboardCover {
  const view = useRef<View>(null);
  const [cover, setCover] = useState(0);
  const keyboard = useKeyboard();
  useEffect(() => {
    if (keyboard === CLOSED) return setCover(0);
    // `measureInWindow` would subtract the height of the status bar, but the app also draws behind
    // that bar.
    view.current?.measure((_x, _y, _width, height, _left, top) => {
      setCover(Math.max(0, top + height - keyboard.screenY));
    });
  }, [keyboard]);
  return { view, cover };
}
