import { ensurePermission } from '../../../member-frame/kit/permission';
import { photoAccess, pickFiles, pickMedia } from '../../../platform/pickers';
import { bvAlert } from '../../../services/alert';
import type { Upload } from './useUploads';

const LIMIT = 5;

/** The photos and videos that the member picks, none when they cancel. */
export async function pickedPhotos(): Promise<Upload[]> {
  const why = 'Brivano needs access to your photos to send them in chat.';
  const { granted } = await ensurePermission({ ...photoAccess, title: 'Photo access', why });
  if (!granted) return [];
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
