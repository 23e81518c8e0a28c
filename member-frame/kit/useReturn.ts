import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

/** Looks again when the member comes back to the app. */
export function useReturn(look: () => void): void {
  const again = useEffectEvent(look);
  useEffect(() => {
    const back = AppState.addEventListener('change', (state) => {
      if (state === 'active') again();
    });
    return () => back.remove();
  }, []);
}
