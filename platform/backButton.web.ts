import { useEffect, useEffectEvent } from 'react';

/** The handlers of all mounted components, the latest first. */
const handlers: (() => boolean)[] = [];

/**
 * Browsers only report the back button after they have left a history entry. So the page keeps one
 * extra entry, and adds it again whenever a handler has used the press.
 */
const SPARE_ENTRY = 'spare';

function addSpareEntry(): void {
  if (history.state !== SPARE_ENTRY) history.pushState(SPARE_ENTRY, '');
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
  if (history.state === SPARE_ENTRY || handlers.length === 0) return;
  if (closeLayer() || handlers.some((handle) => handle())) addSpareEntry();
  else history.back();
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
    addSpareEntry();
    return () => {
      handlers.splice(handlers.indexOf(listener), 1);
    };
  }, []);
}
