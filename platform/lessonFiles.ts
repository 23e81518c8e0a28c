import { isFull } from '../utils/failure';
import type { MediaSource, SavedFile } from './types';

/**
 * The files of lessons, in the app's cache. They are written there as they arrive, without being
 * loaded into memory.
 */

const files = () => import('expo-file-system/legacy');

async function placeOf(name: string): Promise<string> {
  const { cacheDirectory } = await files();
  return `${cacheDirectory}${name}`;
}

export async function findLessonFile(
  name: string,
): Promise<{ uri: string; size: number } | undefined> {
  const { getInfoAsync } = await files();
  const uri = await placeOf(name);
  const info = await getInfoAsync(uri);
  return info.exists ? { uri, size: info.size } : undefined;
}

export async function dropLessonFile(name: string): Promise<void> {
  const { deleteAsync } = await files();
  await deleteAsync(await placeOf(name), { idempotent: true });
}

/**
 * Saves the server's reply as a file, whatever the status: the caller has to check that. If the
 * connection breaks, the part that has arrived is kept beside it, with the expected `size` in its
 * name, and the next try continues there.
 */
export async function saveLessonFile(
  name: string,
  { uri, headers }: MediaSource,
  size = 0,
): Promise<SavedFile> {
  const { createDownloadResumable, deleteAsync, getInfoAsync, moveAsync } = await files();
  const place = await placeOf(name);
  const part = `${place}.${size}.part`;
  const sizeNow = async () => {
    const info = await getInfoAsync(part);
    return info.exists ? info.size : 0;
  };
  const download = async (): Promise<SavedFile> => {
    const begun = await sizeNow();
    const from = begun > 0 ? String(begun) : undefined;
    const task = createDownloadResumable(uri, part, { headers }, undefined, from);
    const end = await task.downloadAsync();
    if (!end) throw new Error();
    const { status } = end;
    // The package appends every reply to the part, even if the server sends the whole file again.
    if (from && status !== 206) {
      await deleteAsync(part);
      return download();
    }
    const type = Object.entries(end.headers).find(([key]) => key.toLowerCase() === 'content-type');
    return { uri: place, status, mimetype: type?.[1] ?? '', size: await sizeNow() };
  };
  try {
    const saved = await download();
    await moveAsync({ from: part, to: place });
    return saved;
  } catch (error) {
    if (isFull(error)) await deleteAsync(part, { idempotent: true });
    throw error;
  }
}
