import type { Position } from './types';

/** Browsers ask when the position is read, and keep the last one themselves. */
export const location = {
  async allowed(): Promise<boolean> {
    const answer = await navigator.permissions?.query({ name: 'geolocation' });
    return answer?.state !== 'denied';
  },

  lastKnown: async (): Promise<Position | undefined> => undefined,

  current: (): Promise<Position> =>
    new Promise((found, failed) => {
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => found({ lat: coords.latitude, lng: coords.longitude }),
        failed,
        { maximumAge: 300_000 },
      );
    }),
};
