import type { RouteKey } from '@/utils/routes';

/**
 * Whether this version of the app has a screen for a route key. Only the frame knows this. Until it
 * has called `registerScreens`, every key counts as known.
 */
let hasScreen: (key: string) => boolean = () => true;

let loadScreen: (key: RouteKey) => Promise<void> = async () => undefined;

export function registerScreens(
  isKnownKey: (key: string) => boolean,
  fetchScreen = loadScreen,
): void {
  hasScreen = isKnownKey;
  loadScreen = fetchScreen;
}

/** Loads the code of screens that must open at once, or even without a connection. */
export function fetchScreens(...keys: RouteKey[]): void {
  // If this fails, the code is loaded when the screen opens.
  for (const key of keys) loadScreen(key).catch(() => undefined);
}

export const isUnknownScreen = (key: string): boolean => !hasScreen(key);
