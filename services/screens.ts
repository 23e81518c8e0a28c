import type { RouteKey } from '../utils/routes';

/**
 * Tells whether a route key that came from outside names nothing that this version of the app has.
 * Only the frame knows; until it has said so, every key may lead somewhere.
 */
let leads: (key: string) => boolean = () => true;

let fetch: (key: RouteKey) => Promise<void> = async () => undefined;

export function nameScreens(known: (key: string) => boolean, fetchScreen = fetch): void {
  leads = known;
  fetch = fetchScreen;
}

/** For screens that must open at once, or when the line has gone meanwhile. */
export function fetchScreens(...keys: RouteKey[]): void {
  // What stays away now is asked for again when it is opened.
  for (const key of keys) fetch(key).catch(() => undefined);
}

export const isUnknownScreen = (key: string): boolean => !leads(key);
