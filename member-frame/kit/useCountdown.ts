import { useEffectEvent, useLayoutEffect, useState } from 'react';

/**
 * Returns the whole seconds until `endsAt`, a time in milliseconds by the phone's clock. Reads the
 * clock each time, as timers stop while the phone sleeps. Without `endsAt`, the last figure stays.
 */
export function useCountdown(endsAt: number | undefined, onEnd?: () => void): number {
  const [left, setLeft] = useState(0);
  const ended = useEffectEvent(() => onEnd?.());
  // With `useEffect`, the figure of the last countdown would show for a moment.
  useLayoutEffect(() => {
    if (endsAt === undefined) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const update = () => {
      const ms = Math.max(0, endsAt - Date.now());
      setLeft(Math.ceil(ms / 1000));
      if (ms === 0) ended();
      else timer = setTimeout(update, ms % 1000 || 1000);
    };
    update();
    return () => clearTimeout(timer);
  }, [endsAt]);
  return left;
}
