import { Platform } from 'react-native';

/** Returns the Android version, such as "14", or an empty text if it isn't known. */
export const systemVersion = (): string =>
  Platform.OS === 'android' ? (Platform.constants.Release ?? '') : '';
