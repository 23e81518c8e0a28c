import * as native from 'react-native';

/** React Native has it, its types don't. */
const { Networking } = native as unknown as {
  Networking: { clearCookies: (done: () => void) => void };
};

/** Android keeps the cookies of replies, and puts them above those that a call names itself. */
export const clearCookies = (): void => Networking.clearCookies(() => {});
