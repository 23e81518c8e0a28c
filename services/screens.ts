/**
 * Tells whether a route key that came from outside names nothing that this version of the app has.
 * Only the frame knows; until it has said so, every key may lead somewhere.
 */
let leads: (key: string) => boolean = () => true;

export function nameScreens(known: (key: string) => boolean): void {
  leads = known;
}

export const isUnknownScreen = (key: string): boolean => !leads(key);
