import { useEffect, useEffectEvent } from 'react';

/**
 * Calls `act` without a press: when `is` becomes truthy, and again when it changes to another
 * truthy value. With `true`, that is when the page opens. With `afterMs`, waits that long first,
 * and doesn't call `act` if `is` changes or the member leaves the page.
 */
export function useEffectWhen(is: unknown, act: () => void, afterMs = 0): void {
  const run = useEffectEvent(act);
  useEffect(() => {
    if (!is) return;
    if (afterMs === 0) {
      run();
      return;
    }
    const timer = setTimeout(() => run(), afterMs);
    return () => clearTimeout(timer);
  }, [is, afterMs]);
}
