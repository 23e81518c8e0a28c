import { pickFiles, pickMedia } from '../../../platform/pickers';
import { bvAlert } from '../../../services/alert';
import type { Upload } from './useUploads';

const LIMIT = 5;

/** The photos and videos that the member picks, none when they cancel. */
export async function pickedPhotos(): Promise<Upload[]> {
  const now = Date.now();
  return (await pickMedia(LIMIT)).map(
    ({ uri, isVideo, mimeType, fileName, durationMs }, index) => ({
      uri,
      mimeType: mimeType || (isVideo ? 'video/mp4' : 'image/jpeg'),
      fileName: fileName || `photo-${now}-${index}.jpg`,
      durationMs,
    }),
  );
}

export async function pickedFiles(): Promise<Upload[]> {
  const files = await pickFiles();
  if (files.length > LIMIT) {
    bvAlert(`${LIMIT} at a time`, `Sending the first ${LIMIT}. Pick the rest in another batch.`);
  }
  const now = Date.now();
  return files.slice(0, LIMIT).map(({ uri, mimeType, fileName }, index) => ({
    uri,
    mimeType: mimeType || 'application/octet-stream',
    fileName: fileName || `file-${now}-${index}`,
  }));
}
