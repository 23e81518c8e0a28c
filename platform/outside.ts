import { Linking } from 'react-native';

/** Opens an address in the phone's app for it. Throws if there is none. */
export async function openAddress(address: string): Promise<void> {
  await Linking.openURL(address);
}
