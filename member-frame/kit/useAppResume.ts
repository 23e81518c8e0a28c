import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

/** Calls `look` when the member comes back to the app, with the time they were away. */
export function useAppResume(look: (awayMs: number) => void): void {
  const resume = useEffectEvent(look);
  useEffect(() => {
    let leftAt = 0;
    const turns = AppState.addEventListener('change', (state) => {
      if (state === 'active') resume(Date.now() - leftAt);
      else leftAt = Date.now();
    });
    return () => turns.remove();
  }, []);
}
