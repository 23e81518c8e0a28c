import { useEffect, useEffectEvent } from 'react';

/** Who wants the press, the latest first. */
const handlers: (() => boolean)[] = [];

/**
 * A browser tells of its back button only when an entry of its history is already left. So the
 * page keeps one entry more than it needs, and takes it again whenever it has used a press.
 */
const SPARE = 'spare';

function keepSpare(): void {
  if (history.state !== SPARE) history.pushState(SPARE, '');
}

/** As on the phone, an open layer takes the press before the page does; it knows it as Escape. */
function closeLayer(): boolean {
  if (!document.querySelector('[role=dialog][aria-modal]')) return false;
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));
  return true;
}

addEventListener('popstate', () => {
  if (history.state === SPARE || handlers.length === 0) return;
  if (closeLayer() || handlers.some((used) => used())) keepSpare();
  else history.back();
});

/** Takes the browser's back button while mounted; the handler says whether it used the press. */
export function useBackButton(handler: () => boolean): void {
  const pressed = useEffectEvent(handler);
  useEffect(() => {
    const taken = () => pressed();
    handlers.unshift(taken);
    keepSpare();
    return () => {
      handlers.splice(handlers.indexOf(taken), 1);
    };
  }, []);
}
