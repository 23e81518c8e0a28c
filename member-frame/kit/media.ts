import { allowCamera, pickFile, pickPhoto, shootPhoto } from '../../platform/pickers';
import type { PickedPhoto } from '../../platform/types';

const MEGABYTE = 1_048_576;

/** A file as the backend takes it, inside the parameters of a call. */
export interface PickedFile {
  name: string;
  mimetype: string;
  /** Base64 without a prefix. */
  data: string;
}

/** Its message is written for the member. */
export class PickError extends Error {
  override name = 'PickError';
}

/** One photo from the phone's library, or none when the member cancels. */
export async function pickImage(limitMb = 5): Promise<PickedFile | undefined> {
  return asFile(await pickPhoto(), limitMb, 'That image could not be read.');
}

/** One photo from the camera, or none when the member cancels. */
export async function takePhoto(limitMb = 5): Promise<PickedFile | undefined> {
  if (!(await allowCamera())) {
    throw new PickError('Allow camera access in your phone settings to take a photo.');
  }
  return asFile(await shootPhoto(), limitMb, 'That photo could not be read.');
}

function asFile(
  photo: PickedPhoto | undefined,
  limitMb: number,
  unreadable: string,
): PickedFile | undefined {
  if (!photo) return undefined;
  const data = photo.base64;
  if (!data) throw new PickError(unreadable);
  if (Math.floor((data.length * 3) / 4) > limitMb * MEGABYTE) {
    throw new PickError(`Choose an image under ${limitMb} MB.`);
  }
  return { name: photo.fileName || 'photo.jpg', mimetype: photo.mimeType || 'image/jpeg', data };
}

/** One PDF or image file, or none when the member cancels. */
export async function pickDocument(limitMb = 10): Promise<PickedFile | undefined> {
  const picked = await pickFile(['application/pdf', 'image/*']);
  if (!picked) return undefined;
  try {
    // A file that is too large never comes into memory.
    if ((picked.size ?? 0) > limitMb * MEGABYTE) {
      throw new PickError(`Choose a file under ${limitMb} MB.`);
    }
    const data = await picked.base64();
    if (!data) throw new PickError('That file could not be read.');
    return {
      name: picked.name || 'document.pdf',
      mimetype: picked.mimeType || 'application/pdf',
      data,
    };
  } finally {
    picked.discard();
  }
}
