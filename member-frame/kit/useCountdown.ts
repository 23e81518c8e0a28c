import { useEffectEvent, useLayoutEffect, useState } from 'react';
import { refreshDiamonds } from '@/services/balance';
import { isTimeKnown, serverNow } from '@/utils/time';
import { usePolling } from './usePolling';

/**
 * Returns the whole seconds until `endsAt`, a time in milliseconds by the server's clock. Reads the
 * clock each time, as timers stop while the phone sleeps. Without `endsAt`, the last figure stays.
 * If the phone's clock is changed, `onEnd` waits until a reply has corrected the time: a member may
 * have staked money on the question.
 */
export function useCountdown(endsAt: number | undefined, onEnd?: () => void): number {
  const [left, setLeft] = useState(0);
  const [isSure, setSure] = useState(true);
  const handleEnd = useEffectEvent(() => onEnd?.());
  // Any reply tells the time.
  usePolling(refreshDiamonds, {
    isOn: onEnd !== undefined && endsAt !== undefined && !isSure,
    firstPause: 0,
    pause: 5_000,
  });
  // With `useEffect`, the figure of the last countdown would show for a moment.
  useLayoutEffect(() => {
    if (endsAt === undefined) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const update = () => {
      const ms = Math.max(0, endsAt - serverNow());
      setLeft(Math.ceil(ms / 1000));
      setSure(isTimeKnown());
      if (ms === 0 && isTimeKnown()) handleEnd();
      else timer = setTimeout(update, ms % 1000 || 1000);
    };
    update();
    return () => clearTimeout(timer);
  }, [endsAt]);
  return left;
}
