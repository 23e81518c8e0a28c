import { useEffect, useEffectEvent } from 'react';

/**
 * Calls `effect` without a press: when `condition` becomes truthy, and again when it changes to
 * another truthy value. With `true`, that is when the page opens. With `afterMs`, waits that long
 * first, and doesn't call `effect` if `condition` changes or the member leaves the page.
 */
export function useEffectWhen(condition: unknown, effect: () => void, afterMs = 0): void {
  const run = useEffectEvent(effect);
  useEffect(() => {
    if (!condition) return;
    if (afterMs === 0) {
      run();
      return;
    }
    const timer = setTimeout(() => run(), afterMs);
    return () => clearTimeout(timer);
  }, [condition, afterMs]);
}
