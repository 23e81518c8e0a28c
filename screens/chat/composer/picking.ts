import { limitPicked, SMALL_PHOTO, withoutLocation } from '@/member-frame/kit/media';
import { showFailure } from '@/member-frame/kit/showFailure';
import { readFileState } from '@/platform/callBody';
import { dropCopy } from '@/platform/fileCopy';
import { pickFiles, pickMedia } from '@/platform/pickers';
import { withoutVideoLocation } from '@/platform/videoPlace';
import { bvAlert } from '@/services/alert';
import type { Upload } from '@/services/chat/conversation';

const MAX_FILES = 5;
const MAX_MB = 64;

/** Returns the photos and videos that the member picks. Empty if they cancel. */
export async function choosePhotos(): Promise<Upload[]> {
  const now = Date.now();
  return prepare(await pickMedia(MAX_FILES, SMALL_PHOTO), async (readMedia, index) => {
    const { uri, isVideo, mimeType, fileName, durationMs } = await readMedia();
    return {
      uri,
      mimeType: mimeType || (isVideo ? 'video/mp4' : 'image/jpeg'),
      fileName: fileName || `photo-${now}-${index}.jpg`,
      durationMs,
    };
  });
}

export async function chooseFiles(): Promise<Upload[]> {
  const now = Date.now();
  return prepare(await pickFiles(), ({ uri, mimeType, fileName }, index) =>
    withoutLocation({
      uri,
      mimeType: mimeType || 'application/octet-stream',
      fileName: fileName || `file-${now}-${index}`,
    }),
  );
}

/**
 * Prepares files one after another, because compressing a photo needs a lot of memory. Leaves out
 * those that can't be read, and tells the member.
 */
async function prepare<Picked>(
  pickedFiles: Picked[],
  toUpload: (file: Picked, index: number) => Promise<Upload>,
): Promise<Upload[]> {
  const files = limitPicked(MAX_FILES, pickedFiles, 'Sending');
  const uploads: Upload[] = [];
  const errors: unknown[] = [];
  for (const [index, file] of files.entries()) {
    await toUpload(file, index).then(
      (upload) => uploads.push(upload),
      (error) => errors.push(error),
    );
  }
  if (errors.length > 0) {
    const countText = files.length > 1 ? ` ${errors.length} of ${files.length} files` : '';
    showFailure(`Could not attach${countText}`, errors[0], 'That file could not be read.');
  }
  return removeLarge(uploads);
}

/**
 * Removes files that are too large: sending them would fail, and waste the member's data. Videos
 * lose the place where they were recorded.
 */
async function removeLarge(uploads: Upload[]): Promise<Upload[]> {
  const smallUploads: Upload[] = [];
  for (const file of uploads) {
    const { size } = await readFileState(file.uri);
    const isSmall = size <= MAX_MB * 1_048_576;
    if (isSmall) smallUploads.push({ ...file, uri: await withoutVideoLocation(file.uri) });
    else await dropCopy(file.uri);
  }
  if (smallUploads.length < uploads.length) {
    bvAlert('Not sent', `This file is too large. The limit is ${MAX_MB} MB.`);
  }
  return smallUploads;
}
