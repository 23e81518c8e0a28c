import type { GestureResponderEvent, NativeTouchEvent, ViewProps } from 'react-native';
import { beginTap, endTap, isMistimed, type TapTarget } from './tapRule';

interface Element extends TapTarget {
  childElementCount: number;
  parentElement: Element | null;
}

/** Returns the touched element, or the button around it if that is a text or an icon. */
function targetOf({ target }: GestureResponderEvent): TapTarget {
  const touched = target as unknown as Element;
  return touched.childElementCount > 0 ? touched : (touched.parentElement ?? touched);
}

const touchOf = ({ pageX, pageY, timestamp }: NativeTouchEvent) => ({
  x: pageX,
  y: pageY,
  at: timestamp,
});

/** Whether the last touch is ignored. */
let isIgnored = false;

/** Also for components that handle touches natively, such as Android's switches. */
export const isTapIgnored = (): boolean => isIgnored;

/** Props for the outermost view, which gets all touches first and can stop them. */
export const tapWatch: ViewProps = {
  onStartShouldSetResponderCapture: (event) => {
    const tap = { ...touchOf(event.nativeEvent), target: targetOf(event) };
    isIgnored = isMistimed(tap);
    // Stops the event before it reaches the views inside. Returning true would also end a drag of
    // the page.
    if (isIgnored) event.stopPropagation();
    else beginTap(tap);
    return false;
  },
  onTouchEndCapture: ({ nativeEvent }) => {
    if (!isIgnored) endTap(touchOf(nativeEvent));
  },
  onTouchCancel: () => {
    if (!isIgnored) endTap();
  },
};
