import { useEffect, useState } from 'react';
import { createScreenHolder } from '@/platform/awake';

/**
 * Keeps the screen on while nobody touches it. When it turns off, Android stops the page's timers,
 * and may end the app.
 */
export function useKeepScreenOn(isOn = true): void {
  const [holdScreen] = useState(createScreenHolder);
  useEffect(() => {
    holdScreen(isOn);
    return () => holdScreen(false);
  }, [holdScreen, isOn]);
}
