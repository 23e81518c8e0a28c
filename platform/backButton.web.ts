import { useEffect, useEffectEvent } from 'react';

/** The handlers of all mounted components, the latest first. */
const handlers: (() => boolean)[] = [];

/**
 * Browsers only report the back button after they have left a history entry. So the page keeps
 * spare entries, numbered from 1, and adds them when the member touches it. If it added one after
 * each press instead, Chrome would leave the app at the second press in a row.
 */
const MAX_SPARES = 10;

const spareCount = (): number => (typeof history.state === 'number' ? history.state : 0);

let lastCount = spareCount();
/** Whether the member is leaving the app, because nothing has used the last press. */
let isLeaving = false;

function keepSpares(count: number): void {
  lastCount = spareCount();
  while (lastCount < count) {
    lastCount += 1;
    history.pushState(lastCount, '');
  }
}

// Not `keydown`, because Chrome doesn't count some keys, such as Escape, as a touch.
for (const type of ['pointerup', 'click']) {
  window.addEventListener(type, () => keepSpares(MAX_SPARES), true);
}

/**
 * As on the phone, the back button first closes an open layer. Layers listen for the Escape key.
 */
function closeLayer(): boolean {
  if (!document.querySelector('[role=dialog][aria-modal]')) return false;
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));
  return true;
}

addEventListener('popstate', () => {
  const count = spareCount();
  const isForward = count > lastCount;
  lastCount = count;
  if (isForward) return;
  if (!isLeaving && (closeLayer() || handlers.some((handle) => handle()))) {
    keepSpares(1);
    return;
  }
  // In two steps, because browsers ignore a step that is longer than the history.
  isLeaving = count > 0;
  history.go(isLeaving ? -count : -1);
});

/**
 * Calls `handler` when the member presses the browser's back button. It returns whether it has
 * handled the press.
 */
export function useBackButton(handler: () => boolean): void {
  const handlePress = useEffectEvent(handler);
  useEffect(() => {
    const listener = () => handlePress();
    handlers.unshift(listener);
    keepSpares(1);
    return () => {
      handlers.splice(handlers.indexOf(listener), 1);
    };
  }, []);
}
