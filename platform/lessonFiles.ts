import type { MediaSource, SavedFile } from './types';

/** The files of lessons, in the app's cache. They go there from the line, not through the memory. */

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
  const found = await getInfoAsync(uri);
  return found.exists ? { uri, size: found.size } : undefined;
}

export async function dropLessonFile(name: string): Promise<void> {
  const { deleteAsync } = await files();
  await deleteAsync(await placeOf(name), { idempotent: true });
}

/** Whatever the server answers lies in the file then; the caller looks at the status. */
export async function saveLessonFile(
  name: string,
  { uri, headers }: MediaSource,
): Promise<SavedFile> {
  // The plain download of the package never ends when the line breaks in the middle.
  const { createDownloadResumable, getInfoAsync } = await files();
  const place = await placeOf(name);
  const end = await createDownloadResumable(uri, place, { headers }).downloadAsync();
  if (!end) throw new Error();
  const saved = await getInfoAsync(place);
  const type = Object.entries(end.headers).find(([key]) => key.toLowerCase() === 'content-type');
  return {
    uri: place,
    status: end.status,
    mimetype: type?.[1] ?? '',
    size: saved.exists ? saved.size : 0,
  };
}
