import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

let holderCount = 0;

/**
 * Returns a function that keeps the screen on, or lets it turn off again. When the screen is off,
 * Android stops the app's timers, sound and microphone.
 */
export function createScreenHolder(): (isOn: boolean) => void {
  holderCount += 1;
  const name = `holder ${holderCount}`;
  let isHeld = false;
  return (isOn) => {
    if (isOn === isHeld) return;
    isHeld = isOn;
    const change = isOn ? activateKeepAwakeAsync : deactivateKeepAwake;
    change(name).catch(() => undefined);
  };
}
