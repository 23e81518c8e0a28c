import type { RouteKey } from '../utils/routes';

/**
 * Whether this version of the app has a screen for a route key. Only the frame knows this. Until it
 * has called `nameScreens`, every key counts as known.
 */
let hasScreen: (key: string) => boolean = () => true;

let fetch: (key: RouteKey) => Promise<void> = async () => undefined;

export function nameScreens(isKnown: (key: string) => boolean, fetchScreen = fetch): void {
  hasScreen = isKnown;
  fetch = fetchScreen;
}

/** Loads the code of screens that must open at once, or even without a connection. */
export function fetchScreens(...keys: RouteKey[]): void {
  // If this fails, the code is loaded when the screen opens.
  for (const key of keys) fetch(key).catch(() => undefined);
}

export const isUnknownScreen = (key: string): boolean => !hasScreen(key);
