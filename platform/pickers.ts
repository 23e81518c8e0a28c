import type { ImagePickerOptions } from 'expo-image-picker';
import { dropCopy } from './fileCopy';
import { smallerPhoto } from './smallerPhoto';
import type { LocalFile, PickedDocument, PickedMedia, PickedPhoto, SmallPhoto } from './types';

/**
 * The phone's own pickers. They need no permission, as the app only sees what the member chooses.
 * Android copies each photo into the app's cache, where it stays until the app deletes it.
 */

/** Stored while the camera or the library is open: which of them, for what, and by which member. */
const OPENED = 'picker_opened';

/**
 * Returns one photo or video from the camera or the library. Android may end the app while they are
 * open. The member then gets that photo or video the next time they open the same one.
 */
async function pickOne(
  from: 'launchCameraAsync' | 'launchImageLibraryAsync',
  options: ImagePickerOptions,
  owner: string,
) {
  const [picker, { storage }] = await Promise.all([
    import('expo-image-picker'),
    import('./storage'),
  ]);
  const opened = JSON.stringify([from, options, owner]);
  const isLeft = (await storage.get(OPENED).catch(() => null)) === opened;
  // On a full phone this fails, but the member can still choose a photo.
  await storage.set(OPENED, opened).catch(() => undefined);
  try {
    const before = isLeft ? await picker.getPendingResultAsync() : undefined;
    return (
      (before && 'assets' in before && before.assets?.[0]) ||
      (await picker[from](options)).assets?.[0]
    );
  } finally {
    await storage.remove(OPENED).catch(() => undefined);
  }
}

const PHOTO: ImagePickerOptions = { mediaTypes: ['images'], quality: 1 };

export async function pickPhoto(owner: string): Promise<PickedPhoto | undefined> {
  const options = { ...PHOTO, base64: true, quality: 0.8 };
  const photo = await pickOne('launchImageLibraryAsync', options, owner);
  if (photo) await dropCopy(photo.uri);
  return photo;
}

/**
 * Returns a photo as a small JPEG in base64. The original is never loaded into the app's memory.
 */
export async function pickSmallPhoto(wanted: SmallPhoto): Promise<string | undefined> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsEditing: Boolean(wanted.square),
    aspect: [1, 1],
    quality: 1,
  });
  return assets?.[0] && small(assets[0].uri, wanted);
}

/**
 * Returns a function for each chosen photo, which makes the photo smaller and returns it. Call them
 * one after another, so that only one photo at a time needs memory. Older phones and browsers
 * ignore the limit.
 */
export async function pickSmallPhotos(
  most: number,
  wanted: SmallPhoto,
): Promise<(() => Promise<string>)[]> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsMultipleSelection: true,
    selectionLimit: most,
    quality: 1,
  });
  return (assets ?? []).map(
    ({ uri }) =>
      () =>
        small(uri, wanted),
  );
}

/** Returns a photo from the phone's library as a small file, to be sent later. */
export async function choosePhoto(
  wanted: SmallPhoto,
  owner: string,
): Promise<LocalFile | undefined> {
  const photo = await pickOne('launchImageLibraryAsync', PHOTO, owner);
  return photo && smallFile(photo, wanted);
}

async function smallFile(
  { uri, fileName }: { uri: string; fileName?: string | null },
  { longest, quality }: SmallPhoto,
): Promise<LocalFile> {
  const photo = { uri, fileName: fileName || 'photo.jpg', mimeType: 'image/jpeg' };
  const copy = await smallerPhoto(photo, longest, quality);
  await dropCopy(uri);
  return copy;
}

async function small(uri: string, { longest, quality }: SmallPhoto): Promise<string> {
  const { File } = await import('expo-file-system');
  const photo = { uri, fileName: 'photo.jpg', mimeType: 'image/jpeg' };
  const copy = new File((await smallerPhoto(photo, longest, quality)).uri);
  try {
    return await copy.base64();
  } finally {
    copy.delete();
    await dropCopy(uri);
  }
}

/** Returns whether the app may use the camera. Asks the member if they haven't decided yet. */
export async function allowCamera(): Promise<boolean> {
  const { requestCameraPermissionsAsync } = await import('expo-image-picker');
  return (await requestCameraPermissionsAsync()).granted;
}

/** Returns a photo from the camera, as a small file. */
export async function shootPhoto(
  wanted: SmallPhoto,
  owner: string,
): Promise<LocalFile | undefined> {
  const photo = await pickOne('launchCameraAsync', PHOTO, owner);
  return photo && smallFile(photo, wanted);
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
    file: () => ({ uri: asset.uri, fileName: asset.name, mimeType: asset.mimeType ?? '' }),
    discard: () => copy.delete(),
  };
}

/**
 * Returns photos and videos from the phone's library. Photos are made smaller, without the place
 * where they were taken. GIFs stay animated. Older phones and browsers ignore the limit.
 */
export async function pickMedia(most: number, wanted: SmallPhoto): Promise<PickedMedia[]> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images', 'videos'],
    allowsMultipleSelection: true,
    selectionLimit: most,
    quality: 1,
  });
  const picked: PickedMedia[] = [];
  // Made smaller one after another, so that only one photo at a time needs memory. Photos beyond
  // the limit are only counted.
  for (const [place, asset] of (assets ?? []).entries()) {
    const { uri, type, mimeType, duration } = asset;
    const fileName = asset.fileName ?? undefined;
    const isVideo = type === 'video';
    const isWhole = isVideo || mimeType === 'image/gif' || place >= most;
    const small = isWhole ? undefined : await smallFile(asset, wanted).catch(() => undefined);
    picked.push({
      ...(small ?? { uri, mimeType }),
      isVideo,
      fileName: fileName && (small?.fileName ?? fileName),
      durationMs: duration ?? undefined,
    });
  }
  return picked;
}

/** Returns one video from the phone's library. */
export async function pickVideo(owner: string): Promise<PickedMedia | undefined> {
  const video = await pickOne('launchImageLibraryAsync', { mediaTypes: ['videos'] }, owner);
  return video && { uri: video.uri, isVideo: true, durationMs: video.duration ?? undefined };
}

/** Returns files of any kind, copied into the app's cache. */
export async function pickFiles(): Promise<PickedMedia[]> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const { assets } = await getDocumentAsync({ multiple: true, copyToCacheDirectory: true });
  return (assets ?? []).map(({ uri, mimeType, name }) => ({
    uri,
    isVideo: false,
    mimeType,
    fileName: name,
  }));
}
