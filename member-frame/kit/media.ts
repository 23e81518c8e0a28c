import { account } from '@/api/account';
import { readFileState } from '@/platform/callBody';
import { dropCopy } from '@/platform/fileCopy';
import { allowCamera, choosePhoto, pickFile, pickMedia, takeSmallPhoto } from '@/platform/pickers';
import { smallerPhoto } from '@/platform/smallerPhoto';
import type { LocalFile } from '@/platform/types';
import { withoutVideoLocation } from '@/platform/videoPlace';
import { bvAlert } from '@/services/alert';
import { FileContent } from '@/utils/callBody';
import { isPhoneFull, NO_ROOM } from '@/utils/failure';

const MEGABYTE = 1_048_576;
/** Documents are still readable at this size, for a fraction of the data. */
export const SMALL_PHOTO = { maxSide: 1600, quality: 0.8 };
/** Members send a photo as a file to keep its quality. */
const FINE_QUALITY = 0.9;
/** For photos in shops. No phone shows them larger than this. */
export const SHOP_PHOTO_SIZE = { maxSide: 1080, quality: 0.8 };

/**
 * A file for the params of `callWithFiles`. Until the call, its content stays on the phone. To show
 * the file, use `data.uri`.
 */
export interface PickedFile {
  name: string;
  mimetype: string;
  data: FileContent;
}

/** An error with a message for the member. */
class PickError extends Error {
  override name = 'PickError';
}

/** Returns one photo from the phone's library, made smaller, or undefined if the member cancels. */
export async function pickImage(size = SMALL_PHOTO): Promise<PickedFile | undefined> {
  return asFile(() => choosePhoto(size), 'That image could not be read.');
}

/** Returns one photo from the camera, made smaller, or undefined if the member cancels. */
export async function takePhoto(size = SMALL_PHOTO): Promise<PickedFile | undefined> {
  if (!(await allowCamera())) {
    throw new PickError('Allow camera access in your phone settings to take a photo.');
  }
  return asFile(() => takeSmallPhoto(size, String(account.uid())), 'That photo could not be read.');
}

async function asFile(
  pick: () => Promise<LocalFile | undefined>,
  otherwise: string,
): Promise<PickedFile | undefined> {
  const file = await pick().catch((error) => {
    throw new PickError(reasonOf(error) ?? otherwise);
  });
  if (!file) return undefined;
  const { uri, fileName, mimeType } = file;
  return { name: fileName, mimetype: mimeType || 'image/jpeg', data: new FileContent(uri) };
}

/** Returns the message for a failure that the member can fix. */
function reasonOf(error: unknown): string | undefined {
  if (isPhoneFull(error)) return NO_ROOM;
  // Until Android 9, the package only opens the camera if the app may use the storage.
  const isRefused = /rejected permissions/i.test(String(error));
  return isRefused ? 'Allow storage access in your phone settings to take a photo.' : undefined;
}

/** Returns one PDF or image file, or undefined if the member cancels. */
export async function pickDocument(limitMb = 10): Promise<PickedFile | undefined> {
  const document = await pickFile(['application/pdf', 'image/*']);
  if (!document) return undefined;
  const file = document.file();
  const { mimeType, fileName } = file;
  if (mimeType.startsWith('image/')) {
    return asFile(
      () => smallerPhoto(file, SMALL_PHOTO.maxSide, SMALL_PHOTO.quality),
      'That file could not be read.',
    ).finally(document.discard);
  }
  const problem = sizeProblem(document.size || (await readFileState(file.uri)).size, limitMb);
  if (problem) {
    document.discard();
    throw new PickError(problem);
  }
  return {
    name: fileName || 'document.pdf',
    mimetype: mimeType || 'application/pdf',
    data: new FileContent(file.uri),
  };
}

/** Returns one photo or video from the phone's library, or undefined if the member cancels. */
export async function pickPhotoOrVideo(): Promise<PickedFile | undefined> {
  const [readMedia] = await pickMedia(1, SMALL_PHOTO);
  const media = await readMedia?.();
  if (!media) return undefined;
  const { uri, fileName, mimeType = '' } = media;
  const problem = sizeProblem((await readFileState(uri)).size, 20);
  if (problem) {
    await dropCopy(uri);
    throw new PickError(problem);
  }
  const name = fileName || uri.split('/').pop() || 'attachment.png';
  return { name, mimetype: mimeType, data: new FileContent(await withoutVideoLocation(uri)) };
}

/**
 * For files that other members get: replaces a photo with a JPEG copy that doesn't say where it was
 * taken, which is often the member's home. Other files stay as they are. Throws if the phone or
 * browser can't read the photo.
 */
export async function withoutLocation<File extends LocalFile>(file: File): Promise<File> {
  // Some apps give a photo without its type.
  const isPhoto = [file.mimeType, file.fileName].some((one) => /(jpe?g|hei[cf])$/i.test(one));
  if (!isPhoto) return file;
  const copy = await smallerPhoto(file, Infinity, FINE_QUALITY);
  await dropCopy(file.uri);
  return { ...file, ...copy };
}

/** Returns the first `max` items, and tells the member to pick the rest later. */
export function limitPicked<T>(max: number, items: T[], doing: 'Sending' | 'Adding'): T[] {
  if (items.length > max) {
    bvAlert(`${max} at a time`, `${doing} the first ${max}. Pick the rest in another batch.`);
  }
  return items.slice(0, max);
}

function sizeProblem(size: number, limitMb: number): string | undefined {
  if (!size) return 'That file could not be read.';
  return size > limitMb * MEGABYTE ? `Choose a file under ${limitMb} MB.` : undefined;
}
