import { useEffect, useState } from 'react';
import { screenHolder } from '../../platform/awake';

/**
 * Keeps the screen on while nobody touches it. When it turns off, Android stops the page's timers,
 * and may end the app.
 */
export function useKeepScreenOn(isOn = true): void {
  const [hold] = useState(screenHolder);
  useEffect(() => {
    hold(isOn);
    return () => hold(false);
  }, [hold, isOn]);
}
