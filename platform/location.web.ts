import type { Position } from './types';

/** Accepts a position that is up to five minutes old. Browsers remember it themselves. */
const readPosition = (): Promise<GeolocationPosition> =>
  new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(resolve, reject, { maximumAge: 300_000 });
  });

export const location = {
  /**
   * Browsers only ask when the position is read. This waits for the member's decision, which may
   * take longer than finding the position.
   */
  async requestAccess(_isExact: boolean): Promise<boolean> {
    // Safari before version 16 has no `permissions`.
    const permission = await navigator.permissions?.query({ name: 'geolocation' });
    if (permission && permission.state !== 'prompt') return permission.state === 'granted';
    return new Promise((resolve) => {
      permission?.addEventListener('change', () => resolve(permission.state === 'granted'));
      readPosition().then(
        () => resolve(true),
        ({ code }: GeolocationPositionError) => resolve(code !== 1),
      );
    });
  },

  switchOn: async (): Promise<void> => undefined,

  lastKnown: async (_maxAge?: number): Promise<Position | undefined> => undefined,

  async current(): Promise<Position> {
    const { coords } = await readPosition();
    return { lat: coords.latitude, lng: coords.longitude };
  },
};
