import { upTo } from '../../../member-frame/kit/media';
import { pickFiles, pickMedia } from '../../../platform/pickers';
import type { Upload } from '../../../services/conversation';

const LIMIT = 5;

/** The photos and videos that the member picks, none when they cancel. */
export async function pickedPhotos(): Promise<Upload[]> {
  const now = Date.now();
  return upTo(LIMIT, await pickMedia(LIMIT), 'Sending').map(
    ({ uri, isVideo, mimeType, fileName, durationMs }, index) => ({
      uri,
      mimeType: mimeType || (isVideo ? 'video/mp4' : 'image/jpeg'),
      fileName: fileName || `photo-${now}-${index}.jpg`,
      durationMs,
    }),
  );
}

export async function pickedFiles(): Promise<Upload[]> {
  const now = Date.now();
  return upTo(LIMIT, await pickFiles(), 'Sending').map(({ uri, mimeType, fileName }, index) => ({
    uri,
    mimeType: mimeType || 'application/octet-stream',
    fileName: fileName || `file-${now}-${index}`,
  }));
}
