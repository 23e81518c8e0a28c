import type { GestureResponderEvent, NativeTouchEvent, ViewProps } from 'react-native';
import { beginTap, endTap, isLate, type Met } from './tapRule';

interface Element extends Met {
  childElementCount: number;
  parentElement: Element | null;
}

/** Words and icons belong to their button. */
function metBy({ target }: GestureResponderEvent): Met {
  const touched = target as unknown as Element;
  return touched.childElementCount > 0 ? touched : (touched.parentElement ?? touched);
}

const touchOf = ({ pageX, pageY, timestamp }: NativeTouchEvent) => ({
  x: pageX,
  y: pageY,
  at: timestamp,
});

/** Whether the last touch presses nothing. */
let missed = false;

/** Also for what hears touches by itself, as the phone's own switches do. */
export const missesTap = (): boolean => missed;

/** For the outermost view: all touches are seen there, and can be kept from what they meet. */
export const tapWatch: ViewProps = {
  onStartShouldSetResponderCapture: (event) => {
    const tap = { ...touchOf(event.nativeEvent), met: metBy(event) };
    missed = isLate(tap);
    // Nothing further in is asked. To take the touch itself would also end a drag of the page.
    if (missed) event.stopPropagation();
    else beginTap(tap);
    return false;
  },
  onTouchEndCapture: ({ nativeEvent }) => {
    if (!missed) endTap(touchOf(nativeEvent));
  },
  onTouchCancel: () => {
    if (!missed) endTap();
  },
};
