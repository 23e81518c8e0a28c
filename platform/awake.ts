import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

let last = 0;

/**
 * Keeps the screen on while it is told to: Android stops an app's sound and its microphone when it
 * goes dark.
 */
export function screenHolder(): (on: boolean) => void {
  last += 1;
  const name = `sound ${last}`;
  let held = false;
  return (on) => {
    if (on === held) return;
    held = on;
    const change = on ? activateKeepAwakeAsync : deactivateKeepAwake;
    change(name).catch(() => undefined);
  };
}
