import { useEffect, useEffectEvent } from 'react';

/** The handlers of all mounted components, the latest first. */
const handlers: (() => boolean)[] = [];

/**
 * Browsers only report the back button after they have left a history entry. So the page keeps
 * spare entries, numbered from 1. One isn't enough: if members press the button twice without
 * touching the page in between, Chrome skips the entries that were added after the first press.
 */
const MAX_SPARES = 10;

const spareCount = (): number => (typeof history.state === 'number' ? history.state : 0);

let lastCount = spareCount();
/** Nothing has used the last press, so the member is leaving the app. */
let isLeaving = false;

function keepSpares(count: number): void {
  while (spareCount() < count) history.pushState(spareCount() + 1, '');
  lastCount = spareCount();
}

// Not `keydown`, because Chrome doesn't count every key as a touch, such as Escape.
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
  history.go(-count || -1);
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
