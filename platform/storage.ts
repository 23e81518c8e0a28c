import AsyncStorage from '@react-native-async-storage/async-storage';

/** Unencrypted storage for progress and preferences. Never use it for secrets. */
export const storage = {
  get: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  set: (key: string, value: string): Promise<void> => AsyncStorage.setItem(key, value),
  remove: (key: string): Promise<void> => AsyncStorage.removeItem(key),
};
