import type { ViewProps } from 'react-native';
import { beginTap, endTap, isLate, type Tap } from './tapRule';

const BUTTONS = 'a, button, input, select, textarea, [tabindex][role]';
const CHOICES = 'div:is([role=radio], [role=checkbox], [role=tab])';

/** Whether the last touch is ignored. */
let isMissed = false;
let byMouse = false;

function tapOf({ clientX, clientY, timeStamp, target }: MouseEvent): Tap {
  const touched = target as Element;
  return { x: clientX, y: clientY, at: timeStamp, target: touched.closest(BUTTONS) ?? touched };
}

/** Browsers know which clicks of a mouse are double clicks. */
const isDouble = ({ detail }: MouseEvent) => (byMouse ? detail > 1 : undefined);

function judge(event: MouseEvent): void {
  isMissed = isLate(tapOf(event), isDouble(event));
}

function watch<Type extends keyof WindowEventMap>(
  type: Type,
  listener: (event: WindowEventMap[Type]) => void,
) {
  window.addEventListener(type, listener, true);
}

watch('pointerdown', (event) => {
  if (!event.isPrimary) return;
  byMouse = event.pointerType === 'mouse';
  if (!byMouse) judge(event);
});
watch('mousedown', (event) => {
  if (byMouse) judge(event);
});
watch('click', (event) => {
  // The click came from a keyboard or a screen reader.
  if (event.detail === 0) return;
  // The page may have changed since the finger went down.
  if (!isMissed) judge(event);
  if (isMissed) {
    event.preventDefault();
    event.stopPropagation();
  } else {
    const tap = tapOf(event);
    beginTap(tap, isDouble(event));
    endTap(tap);
  }
});

// The library only lets the space bar press buttons. On other controls, it would scroll the page.
watch('keydown', (event) => {
  const { key, repeat, target } = event;
  if (key !== ' ' || !(target instanceof HTMLElement) || !target.matches(CHOICES)) return;
  event.preventDefault();
  if (!repeat) target.click();
});

// The library's press handlers listen on the document, so ignored touches are stopped before they
// get there. The page itself can still scroll.
for (const type of ['touchstart', 'touchmove', 'touchend', 'mousedown', 'mouseup'] as const) {
  document.documentElement.addEventListener(type, (event) => {
    if (isMissed) event.stopPropagation();
  });
}

export const missesTap = (): boolean => isMissed;
export const tapWatch: ViewProps = {};
