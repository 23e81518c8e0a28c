import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** Takes the hardware back button while mounted; the handler says whether it used the press. */
export function useBackButton(handler: () => boolean): void {
  const pressed = useEffectEvent(handler);
  useEffect(() => {
    const taken = BackHandler.addEventListener('hardwareBackPress', () => pressed());
    return () => taken.remove();
  }, []);
}
