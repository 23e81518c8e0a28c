import * as native from 'react-native';

/** React Native has this module, but its types don't. */
const { Networking } = native as unknown as {
  Networking: { clearCookies: (done: () => void) => void };
};

/**
 * Android stores the cookies of replies, and sends them instead of those that a call sets itself.
 */
export const clearCookies = (): void => Networking.clearCookies(() => {});
