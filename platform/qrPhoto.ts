import { dropCopy } from './fileCopy';
import { qrText } from './qrText';
import type { ScannedPhoto } from './types';

/**
 * Reads the QR code in a photo from the phone's library. Returns undefined if the member cancels.
 * Android's picker needs no permission, as the app only sees the chosen photo.
 */
export async function pickQrCode(): Promise<ScannedPhoto | undefined> {
  const [{ launchImageLibraryAsync }, { scanFromURLAsync }] = await Promise.all([
    import('expo-image-picker'),
    import('expo-camera'),
  ]);
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['images'], quality: 1 });
  const photo = assets?.[0];
  if (!photo) return undefined;
  const [code] = await scanFromURLAsync(photo.uri, ['qr']).finally(() => dropCopy(photo.uri));
  return { text: code && qrText(code) };
}
