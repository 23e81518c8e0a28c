import { isPhoneFull } from '@/utils/failure';
import type { MediaSource, SavedFile } from './types';

/**
 * The files of lessons, in the app's cache. They are written there as they arrive, without being
 * loaded into memory.
 */

const loadPackage = () => import('expo-file-system/legacy');

async function addressOf(name: string): Promise<string> {
  const { cacheDirectory } = await loadPackage();
  return `${cacheDirectory}${name}`;
}

export async function findLessonFile(
  name: string,
): Promise<{ uri: string; size: number } | undefined> {
  const { getInfoAsync } = await loadPackage();
  const uri = await addressOf(name);
  const info = await getInfoAsync(uri);
  return info.exists ? { uri, size: info.size } : undefined;
}

export async function dropLessonFile(name: string): Promise<void> {
  const { deleteAsync } = await loadPackage();
  await deleteAsync(await addressOf(name), { idempotent: true });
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
  const { createDownloadResumable, deleteAsync, getInfoAsync, moveAsync } = await loadPackage();
  const address = await addressOf(name);
  const partAddress = `${address}.${size}.part`;
  const readPartSize = async () => {
    const info = await getInfoAsync(partAddress);
    return info.exists ? info.size : 0;
  };
  const download = async (): Promise<SavedFile> => {
    const oldSize = await readPartSize();
    const from = oldSize > 0 ? String(oldSize) : undefined;
    const task = createDownloadResumable(uri, partAddress, { headers }, undefined, from);
    const result = await task.downloadAsync();
    if (!result) throw new Error();
    const { status } = result;
    // The package appends every reply to the part, even if the server sends the whole file again.
    if (from && status !== 206) {
      await deleteAsync(partAddress);
      return download();
    }
    const type = Object.entries(result.headers).find(
      ([key]) => key.toLowerCase() === 'content-type',
    );
    return { uri: address, status, mimetype: type?.[1] ?? '', size: await readPartSize() };
  };
  try {
    const saved = await download();
    await moveAsync({ from: partAddress, to: address });
    return saved;
  } catch (error) {
    if (isPhoneFull(error)) await deleteAsync(partAddress, { idempotent: true });
    throw error;
  }
}
