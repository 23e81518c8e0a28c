import type { ViewProps } from 'react-native';
import { beginTap, endTap, isMistimed, type Tap } from './tapRule';

const BUTTONS = 'a, button, input, select, textarea, [tabindex][role]';
const CHOICES = 'div:is([role=radio], [role=checkbox], [role=tab])';

/** Whether the last touch is ignored. */
let isIgnored = false;
let isMouse = false;
/** When the finger went down. The browser only reports a click once it is lifted. */
let downAt = 0;

function tapOf({ clientX, clientY, timeStamp, target }: MouseEvent): Tap {
  const touched = target as Element;
  return { x: clientX, y: clientY, at: timeStamp, target: touched.closest(BUTTONS) ?? touched };
}

/** Browsers know which clicks of a mouse are double clicks. */
const isDouble = ({ detail }: MouseEvent) => (isMouse ? detail > 1 : undefined);

function checkTap(event: MouseEvent): void {
  isIgnored = isMistimed(tapOf(event), isDouble(event), downAt);
}

function listen<Type extends keyof WindowEventMap>(
  type: Type,
  listener: (event: WindowEventMap[Type]) => void,
) {
  window.addEventListener(type, listener, true);
}

listen('pointerdown', (event) => {
  if (!event.isPrimary) return;
  isMouse = event.pointerType === 'mouse';
  downAt = event.timeStamp;
  if (!isMouse) checkTap(event);
});
listen('mousedown', (event) => {
  if (isMouse) checkTap(event);
});
listen('click', (event) => {
  // From a keyboard or a screen reader. In Firefox, a screen reader's clicks have a `detail` of 1.
  if (event.detail === 0 || event.pointerType === '') return;
  // The page may have changed since the finger went down.
  if (!isIgnored) checkTap(event);
  if (isIgnored) {
    event.preventDefault();
    event.stopPropagation();
  } else {
    const tap = tapOf(event);
    beginTap(tap, isDouble(event), downAt);
    endTap(tap);
  }
});

// The library only lets the space bar press buttons. On other controls, it would scroll the page.
listen('keydown', (event) => {
  const { key, repeat, target } = event;
  if (key !== ' ' || !(target instanceof HTMLElement) || !target.matches(CHOICES)) return;
  event.preventDefault();
  if (!repeat) target.click();
});

// The library's press handlers listen on the document, so ignored touches are stopped before they
// get there. The page itself can still scroll.
for (const type of ['touchstart', 'touchmove', 'touchend', 'mousedown', 'mouseup'] as const) {
  document.documentElement.addEventListener(type, (event) => {
    if (isIgnored) event.stopPropagation();
  });
}

export const isTapIgnored = (): boolean => isIgnored;
export const tapWatch: ViewProps = {};
