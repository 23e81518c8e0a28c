import { useEffectEvent, useLayoutEffect, useState } from 'react';

/**
 * Whole seconds until a moment by the phone's own clock, in milliseconds since the epoch. It reads
 * that each time: a phone that slept has counted nothing. Without a moment the last figure stays.
 */
export function useCountdown(endsAt: number | undefined, onEnd?: () => void): number {
  const [left, setLeft] = useState(0);
  const ended = useEffectEvent(() => onEnd?.());
  // Before the eye sees it: the figure of the last countdown would flash up.
  useLayoutEffect(() => {
    if (endsAt === undefined) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const look = () => {
      const ms = Math.max(0, endsAt - Date.now());
      setLeft(Math.ceil(ms / 1000));
      if (ms === 0) ended();
      else timer = setTimeout(look, ms % 1000 || 1000);
    };
    look();
    return () => clearTimeout(timer);
  }, [endsAt]);
  return left;
}
