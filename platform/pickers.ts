import { smallerPhoto } from './smallerPhoto';
import type { PickedDocument, PickedPhoto, SmallPhoto } from './types';

/** The phone's own pickers; none when the member cancels. */

const PHOTO = { mediaTypes: ['images' as const], base64: true, quality: 0.8 };

/** The system's photo picker needs no permission: the app sees the chosen photo only. */
export async function pickPhoto(): Promise<PickedPhoto | undefined> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  return (await launchImageLibraryAsync(PHOTO)).assets?.[0];
}

/** A photo as a small JPEG in base64. The large one never comes into the app's memory. */
export async function pickSmallPhoto(wanted: SmallPhoto): Promise<string | undefined> {
  const [{ launchImageLibraryAsync }, { File }] = await Promise.all([
    import('expo-image-picker'),
    import('expo-file-system'),
  ]);
  const picked = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsEditing: Boolean(wanted.square),
    aspect: [1, 1],
    quality: 1,
  });
  const uri = picked.assets?.[0]?.uri;
  if (!uri) return undefined;
  const photo = { uri, fileName: 'photo.jpg', mimeType: 'image/jpeg' };
  const copy = new File((await smallerPhoto(photo, wanted.longest, wanted.quality)).uri);
  try {
    return await copy.base64();
  } finally {
    copy.delete();
  }
}

/** Whether the camera may be used; asks the member where that is still open. */
export async function allowCamera(): Promise<boolean> {
  const { requestCameraPermissionsAsync } = await import('expo-image-picker');
  return (await requestCameraPermissionsAsync()).granted;
}

export async function shootPhoto(): Promise<PickedPhoto | undefined> {
  const { launchCameraAsync } = await import('expo-image-picker');
  return (await launchCameraAsync(PHOTO)).assets?.[0];
}

export async function pickFile(types: string[]): Promise<PickedDocument | undefined> {
  const [{ getDocumentAsync }, { File }] = await Promise.all([
    import('expo-document-picker'),
    import('expo-file-system'),
  ]);
  const { assets } = await getDocumentAsync({ type: types, copyToCacheDirectory: true });
  const asset = assets?.[0];
  if (!asset) return undefined;
  const copy = new File(asset.uri);
  return {
    name: asset.name,
    mimeType: asset.mimeType,
    size: asset.size,
    base64: () => copy.base64(),
    discard: () => copy.delete(),
  };
}
