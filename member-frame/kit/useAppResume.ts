import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

/** Calls `onResume` when the member comes back to the app, with the time they were away. */
export function useAppResume(onResume: (awayMs: number) => void): void {
  const handleResume = useEffectEvent(onResume);
  useEffect(() => {
    let leftAt = 0;
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') handleResume(Date.now() - leftAt);
      else leftAt = Date.now();
    });
    return () => subscription.remove();
  }, []);
}
