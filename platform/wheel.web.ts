import type { ViewProps } from 'react-native';

interface Wheel {
  target: EventTarget;
  currentTarget: HTMLElement;
  nativeEvent: WheelEvent;
}

const scrolls = (element: Element) =>
  element.scrollHeight > element.clientHeight &&
  /auto|scroll/.test(getComputedStyle(element).overflowY);

function onWheel({ target, currentTarget, nativeEvent }: Wheel): void {
  if (target !== currentTarget) return;
  const { left, top, width, height } = currentTarget.getBoundingClientRect();
  let view = document.elementFromPoint(left + width / 2, top + height / 2);
  while (view && !scrolls(view)) view = view.parentElement;
  // Inverted lists scroll on their own when they get this event, and cancel it.
  const isLeft = view?.firstElementChild?.dispatchEvent(new WheelEvent('wheel', nativeEvent));
  if (isLeft) view?.scrollBy(0, nativeEvent.deltaY);
}

// The library passes this on to the browser, but has no type for it.
export const wheelBeside: ViewProps = { onWheel } as object;
