import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/**
 * Calls `handler` when the member presses the phone's back button. It returns whether it has
 * handled the press.
 */
export function useBackButton(handler: () => boolean): void {
  const handlePress = useEffectEvent(handler);
  useEffect(() => {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => handlePress());
    return () => subscription.remove();
  }, []);
}
