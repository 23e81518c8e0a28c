import { useEffect, useRef, useState } from 'react';
import { Keyboard, type View } from 'react-native';

/**
 * How much of a view the keyboard covers. It is measured where the view stands: bars above and
 * below a screen would mislead a calculation from heights alone.
 */
export function useKeyboardCover() {
  const view = useRef<View>(null);
  const [cover, setCover] = useState(0);
  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => {
      view.current?.measureInWindow((_x, top, _width, height) => {
        setCover(Math.max(0, top + height - endCoordinates.screenY));
      });
    });
    const hidden = Keyboard.addListener('keyboardDidHide', () => setCover(0));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, []);
  return { view, cover };
}
