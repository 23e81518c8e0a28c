import type { MediaSource, SavedFile } from './types';
import { fetchWholeFile } from './wholeFile';

/** The browser's cache outlives the page. Pages without HTTPS don't have one. */

const openCache = () => globalThis.caches?.open('lessons');
const keyOf = (name: string) => `/lessons/${name}`;

/** The address of each file. Browsers release it when the page closes. */
const uris = new Map<string, string>();

function addressOf(name: string, file: Blob): string {
  const uri = uris.get(name) ?? URL.createObjectURL(file);
  uris.set(name, uri);
  return uri;
}

export async function findLessonFile(
  name: string,
): Promise<{ uri: string; size: number } | undefined> {
  const response = await (await openCache())?.match(keyOf(name));
  if (!response) return undefined;
  const file = await response.blob();
  return { uri: addressOf(name, file), size: file.size };
}

export async function dropLessonFile(name: string): Promise<void> {
  URL.revokeObjectURL(uris.get(name) ?? '');
  uris.delete(name);
  await (await openCache())?.delete(keyOf(name));
}

export async function saveLessonFile(
  name: string,
  source: MediaSource,
  _size?: number,
): Promise<SavedFile> {
  const { status, file } = await fetchWholeFile(source);
  const lessonCache = status === 200 ? await openCache() : undefined;
  await lessonCache?.put(keyOf(name), new Response(file));
  // A copy from the cache takes up no memory.
  const copy = (await (await lessonCache?.match(keyOf(name)))?.blob()) ?? file;
  return { uri: addressOf(name, copy), status, mimetype: file.type, size: file.size };
}
