import { useEffectEvent, useLayoutEffect, useState } from 'react';
import { AppState } from 'react-native';
import { refreshDiamonds } from '@/services/balance';
import { isTimeKnown, serverNow } from '@/utils/time';
import { usePolling } from './usePolling';

/**
 * Returns the whole seconds until `endsAt`, a time in milliseconds by the server's clock. Reads the
 * clock each time, as timers stop while the phone sleeps. Without `endsAt`, the last figure stays.
 *
 * A member may have staked money on the question, so `onEnd` waits until they see the page. In a
 * browser tab that nobody looks at, all questions would run out. If the phone's clock is changed,
 * it also waits until a reply has corrected the time.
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
    let cancel = () => {};
    const update = () => {
      cancel();
      const ms = Math.max(0, endsAt - serverNow());
      setLeft(Math.ceil(ms / 1000));
      setSure(isTimeKnown());
      if (ms > 0 || !isTimeKnown()) {
        const timer = setTimeout(update, ms % 1000 || 1000);
        cancel = () => clearTimeout(timer);
      } else if (AppState.currentState === 'background') {
        const subscription = AppState.addEventListener('change', update);
        cancel = () => subscription.remove();
      } else handleEnd();
    };
    update();
    return () => cancel();
  }, [endsAt]);
  return left;
}
