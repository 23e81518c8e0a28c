import { useEffect, useEffectEvent } from 'react';

/** The handlers of all mounted components, the latest first. */
const handlers: (() => boolean)[] = [];

const currentEntry = (): number => (typeof history.state === 'number' ? history.state : 0);

/**
 * Browsers only report the back button after they have left a history entry. So the page has two
 * spare entries, numbered 1 and 2, and returns to the last one after a press that the app has used.
 * The other one is for a second press that comes before it has returned.
 */
let entry = currentEntry();
let lastEntry = entry;
/** Whether the member is leaving the app, because nothing has used the last press. */
let isLeaving = false;

function addEntriesUpTo(number: number): void {
  while (entry < number) {
    entry += 1;
    lastEntry = entry;
    history.pushState(entry, '');
  }
}

addEntriesUpTo(1);
// Not at the start, because Firefox skips entries on which nobody has clicked.
window.addEventListener('click', () => addEntriesUpTo(2), true);

/**
 * As on the phone, the back button first closes an open layer. Layers listen for the Escape key.
 */
function closeLayer(): boolean {
  if (!document.querySelector('[role=dialog][aria-modal]')) return false;
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));
  return true;
}

addEventListener('popstate', () => {
  const previousEntry = entry;
  entry = currentEntry();
  lastEntry = Math.max(entry, lastEntry);
  if (entry >= previousEntry) {
    // The app is still open, so its pages handle the next press again.
    isLeaving = false;
    return;
  }
  if (!isLeaving && (closeLayer() || handlers.some((handle) => handle()))) {
    history.go(lastEntry - entry);
    return;
  }
  // In two steps, because browsers ignore a step that is longer than the history.
  isLeaving = entry > 0;
  history.go(isLeaving ? -entry : -1);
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
    return () => {
      handlers.splice(handlers.indexOf(listener), 1);
    };
  }, []);
}
