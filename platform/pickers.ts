import type { ImagePickerOptions } from 'expo-image-picker';
import { jpegName } from '@/utils/fileName';
import { dropCopy } from './fileCopy';
import { smallerPhoto } from './smallerPhoto';
import type { LocalFile, PickedDocument, PickedMedia, PickedPhoto, SmallPhoto } from './types';

/**
 * The phone's own pickers. They need no permission, as the app only sees what the member chooses.
 * Android copies each photo into the app's cache, where it stays until the app deletes it.
 */

const PHOTO: ImagePickerOptions = { mediaTypes: ['images'], quality: 1 };

async function pickAssets(options: ImagePickerOptions) {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  return (await launchImageLibraryAsync(options)).assets ?? [];
}

/** The package's own JPEGs would still contain the place where the photo was taken. */
export async function pickPhoto(): Promise<PickedPhoto | undefined> {
  const [photo] = await pickAssets(PHOTO);
  if (!photo) return undefined;
  const base64 = await toSmallBase64(photo.uri, { maxSide: Infinity, quality: 0.8 }).catch(
    () => null,
  );
  return { fileName: photo.fileName && jpegName(photo.fileName), mimeType: 'image/jpeg', base64 };
}

/**
 * Returns a photo as a small JPEG in base64. The original is never loaded into the app's memory.
 */
export async function pickSmallPhoto(size: SmallPhoto): Promise<string | undefined> {
  const allowsEditing = Boolean(size.isSquare);
  const [photo] = await pickAssets({ ...PHOTO, allowsEditing, aspect: [1, 1] });
  return photo && toSmallBase64(photo.uri, size);
}

/**
 * Returns a function for each chosen photo, which makes the photo smaller and returns it. Call them
 * one after another, so that only one photo at a time needs memory.
 */
export async function pickSmallPhotos(
  max: number,
  size: SmallPhoto,
): Promise<(() => Promise<string>)[]> {
  const photos = await pickAssets({ ...PHOTO, allowsMultipleSelection: true, selectionLimit: max });
  return photos.map(
    ({ uri }) =>
      () =>
        toSmallBase64(uri, size),
  );
}

/** Returns a photo from the phone's library as a small file, to be sent later. */
export async function choosePhoto(size: SmallPhoto): Promise<LocalFile | undefined> {
  const [photo] = await pickAssets(PHOTO);
  return photo && toSmallFile(photo, size);
}

async function toSmallFile(
  { uri, fileName }: { uri: string; fileName?: string | null },
  { maxSide, quality }: SmallPhoto,
): Promise<LocalFile> {
  const photo = { uri, fileName: fileName || 'photo.jpg', mimeType: 'image/jpeg' };
  const copy = await smallerPhoto(photo, maxSide, quality);
  await dropCopy(uri);
  return copy;
}

async function toSmallBase64(uri: string, { maxSide, quality }: SmallPhoto): Promise<string> {
  const { File } = await import('expo-file-system');
  const photo = { uri, fileName: 'photo.jpg', mimeType: 'image/jpeg' };
  const copy = new File((await smallerPhoto(photo, maxSide, quality)).uri);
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

/** Stored until the app has the photo from the camera: the member who opened it, and when. */
const CAMERA_KEY = 'camera_opened';
const APP_STARTED_AT = Date.now();
/** A member who comes back later than this wants another photo. */
const MAX_AGE_MS = 30 * 60_000;

/**
 * Returns a photo from the camera, as a small file. Android may end the app while the camera is
 * open. The member then gets that photo the next time they open the camera.
 */
export async function takeSmallPhoto(
  size: SmallPhoto,
  owner: string,
): Promise<LocalFile | undefined> {
  const [{ launchCameraAsync }, { storage }] = await Promise.all([
    import('expo-image-picker'),
    import('./storage'),
  ]);
  const earlierOpening = await storage.get(CAMERA_KEY).catch(() => null);
  const lostPhoto = earlierOpening
    ? await findLostPhoto(JSON.parse(earlierOpening), owner)
    : undefined;
  // On a full phone this fails, but the member can still take a photo.
  const opening = JSON.stringify([owner, Date.now()]);
  if (!lostPhoto) await storage.set(CAMERA_KEY, opening).catch(() => undefined);
  try {
    const photo = lostPhoto ?? (await launchCameraAsync(PHOTO)).assets?.[0];
    return photo && (await toSmallFile(photo, size));
  } finally {
    await storage.remove(CAMERA_KEY).catch(() => undefined);
  }
}

/**
 * Returns the photo that was taken when Android ended the app. The package has lost it, but the
 * camera has written it into the package's folder.
 */
async function findLostPhoto([opener, openedAt]: [string, number], owner: string) {
  if (opener !== owner || Date.now() - openedAt > MAX_AGE_MS) return undefined;
  const { Directory, File, Paths } = await import('expo-file-system');
  const folder = new Directory(Paths.cache, 'ImagePicker');
  const isTaken = (time: number) => time >= openedAt && time < APP_STARTED_AT;
  return (folder.exists ? folder.list() : [])
    .filter((file) => file instanceof File)
    .find(({ size, lastModified }) => size > 0 && isTaken(Number(lastModified)));
}

export async function pickFile(types: string[]): Promise<PickedDocument | undefined> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const { assets } = await getDocumentAsync({ type: types, copyToCacheDirectory: true });
  const asset = assets?.[0];
  if (!asset) return undefined;
  return {
    name: asset.name,
    mimeType: asset.mimeType,
    size: asset.size,
    file: () => ({ uri: asset.uri, fileName: asset.name, mimeType: asset.mimeType ?? '' }),
    discard: () => void dropCopy(asset.uri),
  };
}

/**
 * Returns a function for each chosen photo or video. It returns the file, or throws if the file
 * can't be read. Photos are made smaller, without the place where they were taken. GIFs stay
 * animated. Call the functions one after another, so that only one photo at a time needs memory.
 */
export async function pickMedia(
  max: number,
  size: SmallPhoto,
): Promise<(() => Promise<PickedMedia>)[]> {
  const assets = await pickAssets({
    mediaTypes: ['images', 'videos'],
    allowsMultipleSelection: true,
    selectionLimit: max,
    quality: 1,
  });
  return assets.map((asset) => async () => {
    const { uri, type, mimeType, duration } = asset;
    const fileName = asset.fileName ?? undefined;
    const isVideo = type === 'video';
    const isUnchanged = isVideo || mimeType === 'image/gif';
    const smallPhoto = isUnchanged ? undefined : await toSmallFile(asset, size);
    return {
      ...(smallPhoto ?? { uri, mimeType }),
      isVideo,
      fileName: fileName && (smallPhoto?.fileName ?? fileName),
      durationMs: duration ?? undefined,
    };
  });
}

/** Returns one video from the phone's library. */
export async function pickVideo(): Promise<PickedMedia | undefined> {
  const [video] = await pickAssets({ mediaTypes: ['videos'] });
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
