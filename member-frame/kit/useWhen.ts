import { useEffect, useEffectEvent } from 'react';

/**
 * Acts without a press: once `is` holds, and anew when it has become something else that holds.
 * With `true` that is when the page opens.
 * With `afterMs` it waits so long first, and lets it be when `is` changes or the page is left.
 */
export function useWhen(is: unknown, act: () => void, afterMs = 0): void {
  const now = useEffectEvent(act);
  useEffect(() => {
    if (!is) return;
    if (afterMs === 0) {
      now();
      return;
    }
    const timer = setTimeout(() => now(), afterMs);
    return () => clearTimeout(timer);
  }, [is, afterMs]);
}
