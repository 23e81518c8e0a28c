import { limitPicked, SMALL_PHOTO, withoutLocation } from '../../../member-frame/kit/media';
import { readFileState } from '../../../platform/callBody';
import { dropCopy } from '../../../platform/fileCopy';
import { pickFiles, pickMedia } from '../../../platform/pickers';
import { withoutVideoLocation } from '../../../platform/videoPlace';
import { bvAlert } from '../../../services/alert';
import type { Upload } from '../../../services/conversation';

const MAX_FILES = 5;
const MAX_MB = 64;

/** Returns the photos and videos that the member picks. Empty if they cancel. */
export async function choosePhotos(): Promise<Upload[]> {
  const now = Date.now();
  const uploads = limitPicked(MAX_FILES, await pickMedia(MAX_FILES, SMALL_PHOTO), 'Sending').map(
    ({ uri, isVideo, mimeType, fileName, durationMs }, index) => ({
      uri,
      mimeType: mimeType || (isVideo ? 'video/mp4' : 'image/jpeg'),
      fileName: fileName || `photo-${now}-${index}.jpg`,
      durationMs,
    }),
  );
  return removeLarge(uploads);
}

export async function chooseFiles(): Promise<Upload[]> {
  const now = Date.now();
  const uploads: Upload[] = [];
  // One after another, because compressing a photo needs a lot of memory.
  for (const [index, file] of limitPicked(MAX_FILES, await pickFiles(), 'Sending').entries()) {
    const { uri, mimeType, fileName } = file;
    const upload = {
      uri,
      mimeType: mimeType || 'application/octet-stream',
      fileName: fileName || `file-${now}-${index}`,
    };
    uploads.push(await withoutLocation(upload));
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
