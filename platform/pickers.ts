import { dropCopy } from './fileCopy';
import { smallerPhoto } from './smallerPhoto';
import type { LocalFile, PickedDocument, PickedMedia, PickedPhoto, SmallPhoto } from './types';

/**
 * The phone's own pickers; none when the member cancels. They need no permission: the app sees what
 * was chosen and no more. Android's picker copies each photo into the app's cache, where it would stay.
 */

const PHOTO = { mediaTypes: ['images' as const], base64: true, quality: 0.8 };

export async function pickPhoto(): Promise<PickedPhoto | undefined> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const photo = (await launchImageLibraryAsync(PHOTO)).assets?.[0];
  if (photo) await dropCopy(photo.uri);
  return photo;
}

/** A photo as a small JPEG in base64. The large one never comes into the app's memory. */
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
 * Several of them. Each is made small when it is asked for, so that one at a time takes memory.
 * Older phones and browsers don't keep to the limit.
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

/** A photo of the library as a small file, for what is sent later. */
export async function choosePhoto(wanted: SmallPhoto): Promise<LocalFile | undefined> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['images'], quality: 1 });
  return assets?.[0] && smallFile(assets[0], wanted);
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

/** Whether the camera may be used; asks the member where that is still open. */
export async function allowCamera(): Promise<boolean> {
  const { requestCameraPermissionsAsync } = await import('expo-image-picker');
  return (await requestCameraPermissionsAsync()).granted;
}

/** Stored while the camera is open: who opened it. */
const CAMERA = 'camera_opened_by';

/**
 * A photo from the camera, as a small file. Android may end the app behind the camera; what the
 * member took then is given to them when they come to take it again.
 */
export async function shootPhoto(
  wanted: SmallPhoto,
  owner: string,
): Promise<LocalFile | undefined> {
  const [{ getPendingResultAsync, launchCameraAsync }, { storage }] = await Promise.all([
    import('expo-image-picker'),
    import('./storage'),
  ]);
  const isLeft = (await storage.get(CAMERA)) === owner;
  await storage.set(CAMERA, owner);
  try {
    const before = isLeft ? await getPendingResultAsync() : undefined;
    const photo =
      (before && 'assets' in before && before.assets?.[0]) ||
      (await launchCameraAsync({ mediaTypes: ['images'], quality: 1 })).assets?.[0];
    return photo && (await smallFile(photo, wanted));
  } finally {
    await storage.remove(CAMERA);
  }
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
 * Photos and videos of the phone's library. Photos come small, and without the place where they were
 * taken; GIFs go on moving. Older phones and browsers don't keep to the limit.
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
  // One after another, so that one at a time takes memory. Those beyond the limit are only counted.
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

/** One video of the phone's library. */
export async function pickVideo(): Promise<PickedMedia | undefined> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['videos'] });
  const [video] = assets ?? [];
  return video && { uri: video.uri, isVideo: true, durationMs: video.duration ?? undefined };
}

/** Files of any kind, copied for the app. */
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
