import type { ViewProps } from 'react-native';

interface Wheel {
  target: EventTarget;
  currentTarget: HTMLElement;
  deltaY: number;
}

const canScroll = (element: Element) =>
  element.scrollHeight > element.clientHeight &&
  /auto|scroll/.test(getComputedStyle(element).overflowY);

function onWheel({ target, currentTarget, deltaY }: Wheel): void {
  if (target !== currentTarget) return;
  const { left, top, width, height } = currentTarget.getBoundingClientRect();
  let view = document.elementFromPoint(left + width / 2, top + height / 2);
  while (view && !canScroll(view)) view = view.parentElement;
  // Inverted lists scroll on their own, and cancel the event.
  const wheel = new WheelEvent('wheel', { bubbles: true, cancelable: true, deltaY });
  if (view?.firstElementChild?.dispatchEvent(wheel)) view.scrollBy(0, deltaY);
}

// The library passes this on to the browser, but has no type for it.
export const wheelBeside: ViewProps = { onWheel } as object;
