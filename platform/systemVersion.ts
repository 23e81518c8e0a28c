import { Platform } from 'react-native';

/** The phone's system version, such as "14"; empty when it gives none. */
export const systemVersion = (): string =>
  Platform.OS === 'android' ? (Platform.constants.Release ?? '') : '';
