/*
 * Lets the member choose files in the browser's dialog and hands them on as base64 or as an object
 * URL. Photos pass through `redrawPhoto` first, while videos, GIFs and the results of `pickFile`
 * and `pickFiles` keep their bytes. Where several photos are chosen for shrinking, the caller gets
 * functions, and the work starts only when one is called.
 */
import { bytesToBase64 } from '@/utils/base64';
import { jpegName } from '@/utils/fileName';
import { chooseFile, chooseFiles } from './fileDialog';
import { redrawPhoto } from './redrawPhoto';
import type { LocalFile, PickedDocument, PickedMedia, PickedPhoto, SmallPhoto } from './types';

/** The same quality as on the phone. Large photos become much smaller. */
const QUALITY = 0.8;
/** In seconds. No video is longer. */
const DAY_SECONDS = 86_400;

/**
 * Holds the whole file in memory, so photos are redrawn before they come here.
 */
async function readBase64(file: Blob): Promise<string> {
  return bytesToBase64(new Uint8Array(await file.arrayBuffer()));
}

/**
 * If the photo can't be redrawn, this rejects, whereas the phone's version returns `base64` as
 * null.
 */
export async function pickPhoto(): Promise<PickedPhoto | undefined> {
  const file = await chooseFile('image/*');
  if (!file) return undefined;
  const photo = await redrawPhoto(file, QUALITY);
  return {
    fileName: jpegName(file.name),
    mimeType: photo.type,
    base64: await readBase64(photo),
  };
}

async function chooseSmallFile(
  { maxSide, quality }: SmallPhoto,
  capture?: string,
): Promise<LocalFile | undefined> {
  const file = await chooseFile('image/*', capture);
  if (!file) return undefined;
  const photo = await redrawPhoto(file, quality, maxSide);
  // The address leads to a blob of this page, so it no longer works after a reload.
  return {
    uri: URL.createObjectURL(photo),
    fileName: jpegName(file.name),
    mimeType: photo.type,
  };
}

export const choosePhoto = (size: SmallPhoto) => chooseSmallFile(size);

/**
 * `environment` is HTML's word for the camera that faces away from the user. The owner isn't
 * needed, as no opening is stored here.
 */
export const takeSmallPhoto = (size: SmallPhoto, _owner: string) =>
  chooseSmallFile(size, 'environment');

/**
 * Doesn't crop the photo to a square: where a square is needed, the page shows the middle of the
 * photo.
 */
export async function pickSmallPhoto({
  maxSide,
  quality,
}: SmallPhoto): Promise<string | undefined> {
  const file = await chooseFile('image/*');
  return file && readBase64(await redrawPhoto(file, quality, maxSide));
}

/**
 * A browser's file dialog has no maximum, so there may be more functions than `_max`.
 */
export async function pickSmallPhotos(
  _max: number,
  { maxSide, quality }: SmallPhoto,
): Promise<(() => Promise<string>)[]> {
  const files = await chooseFiles('image/*', true);
  return files.map((file) => async () => readBase64(await redrawPhoto(file, quality, maxSide)));
}

/** Browsers ask when the camera opens. */
export const allowCamera = async () => true;

export async function pickFile(types: string[]): Promise<PickedDocument | undefined> {
  const file = await chooseFile(types.join(','));
  if (!file) return undefined;
  return {
    name: file.name,
    mimeType: file.type,
    size: file.size,
    // Each call makes a new address for the same file.
    file: () => ({ uri: URL.createObjectURL(file), fileName: file.name, mimeType: file.type }),
    // Unlike on the phone, there is no copy in a cache to delete.
    discard: () => {},
  };
}

/**
 * Browsers give an empty type to files they don't recognise. That becomes undefined, and the file
 * doesn't count as a video.
 */
const mediaFrom = (file: Blob, fileName: string): PickedMedia => ({
  uri: URL.createObjectURL(file),
  isVideo: file.type.startsWith('video/'),
  mimeType: file.type || undefined,
  fileName,
});

export async function pickMedia(
  _max: number,
  { maxSide, quality }: SmallPhoto,
): Promise<(() => Promise<PickedMedia>)[]> {
  const files = await chooseFiles('image/*,video/*', true);
  return files.map((file) => async () => {
    // `video/mp4` and `image/gif` match and stay as they are, since a redrawn GIF would stop
    // moving. `image/png` doesn't match, so it is redrawn and gets a JPEG's name.
    const isUnchanged = /^(video|image\/gif)/.test(file.type);
    return isUnchanged
      ? mediaFrom(file, file.name)
      : mediaFrom(await redrawPhoto(file, quality, maxSide), jpegName(file.name));
  });
}

export async function pickVideo(): Promise<PickedMedia | undefined> {
  const file = await chooseFile('video/*');
  if (!file) return undefined;
  const video = mediaFrom(file, file.name);
  return { ...video, durationMs: await lengthOf(video.uri) };
}

/** Returns the length in milliseconds, or undefined if the browser can't read the video. */
function lengthOf(uri: string): Promise<number | undefined> {
  return new Promise((resolve) => {
    const video = document.createElement('video');
    video.preload = 'metadata';
    video.onloadedmetadata = () => {
      // The length of a video that was recorded in a browser is only known at its end.
      if (video.duration === Number.POSITIVE_INFINITY) video.currentTime = DAY_SECONDS;
      else resolve(video.duration * 1_000);
    };
    // Runs only after the jump above. The browser stops at the real end, so a video of 12.5
    // seconds gives 12,500.
    video.onseeked = () => resolve(video.currentTime * 1_000);
    video.onerror = () => resolve(undefined);
    // Comes last, so that the handlers are in place before loading starts.
    video.src = uri;
  });
}

/**
 * Photos chosen here aren't redrawn, so they keep their size and whatever else is stored in them.
 */
export const pickFiles = async (): Promise<PickedMedia[]> =>
  (await chooseFiles('', true)).map((file) => mediaFrom(file, file.name));
