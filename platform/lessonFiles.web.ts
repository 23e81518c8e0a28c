import type { MediaSource, SavedFile } from './types';

/** The browser's own cache outlives the page; pages without a safe address have none. */

const PATIENCE_MS = 10 * 60_000;

const cache = () => globalThis.caches?.open('lessons');
const keyOf = (name: string) => `/lessons/${name}`;

/** A page frees them when it closes; until then a file has one address. */
const shown = new Map<string, string>();

function addressOf(name: string, file: Blob): string {
  const uri = shown.get(name) ?? URL.createObjectURL(file);
  shown.set(name, uri);
  return uri;
}

export async function findLessonFile(
  name: string,
): Promise<{ uri: string; size: number } | undefined> {
  const found = await (await cache())?.match(keyOf(name));
  if (!found) return undefined;
  const file = await found.blob();
  return { uri: addressOf(name, file), size: file.size };
}

export async function dropLessonFile(name: string): Promise<void> {
  URL.revokeObjectURL(shown.get(name) ?? '');
  shown.delete(name);
  await (await cache())?.delete(keyOf(name));
}

export async function saveLessonFile(
  name: string,
  { uri, headers }: MediaSource,
): Promise<SavedFile> {
  const response = await fetch(uri, { headers, signal: AbortSignal.timeout(PATIENCE_MS) });
  const { status } = response;
  const mimetype = response.headers.get('content-type') ?? '';
  const kept = await cache();
  if (response.ok) await kept?.put(keyOf(name), response.clone());
  const copy = response.ok ? await kept?.match(keyOf(name)) : undefined;
  const file = await (copy ?? response).blob();
  return { uri: addressOf(name, file), status, mimetype, size: file.size };
}
