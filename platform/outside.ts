import { Linking } from 'react-native';

/** Hands an address to the app that the phone has for it; fails when there is none. */
export async function openAddress(address: string): Promise<void> {
  await Linking.openURL(address);
}
