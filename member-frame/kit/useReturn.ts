import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

/** Looks again when the member comes back to the app, and is told for how long they were away. */
export function useReturn(look: (awayMs: number) => void): void {
  const again = useEffectEvent(look);
  useEffect(() => {
    let leftAt = 0;
    const turns = AppState.addEventListener('change', (state) => {
      if (state === 'active') again(Date.now() - leftAt);
      else leftAt = Date.now();
    });
    return () => turns.remove();
  }, []);
}
