/*
 * Holds members' files as object URLs in one map, with the owner at the start of each key.
 * Downloaded and sent files both pass through `storeFile`, which also limits their number.
 */
import type { Download, MediaSource } from './types';
import { dropParts, fetchWholeFile } from './wholeFile';

/** The page keeps the latest files in memory, under addresses that no other page can open. */
const files = new Map<string, string>();
const MAX_FILES = 100;

const keyOf = (owner: string, name: string) => `${owner}/${name}`;

export const findMemberFile = async (owner: string, name: string) => files.get(keyOf(owner, name));

export async function downloadMemberFile(
  owner: string,
  name: string,
  source: MediaSource,
): Promise<Download> {
  const { status, file } = await fetchWholeFile(source);
  // The body of any other reply is not stored; the caller only gets its status.
  if (status !== 200) return { status };
  return { uri: storeFile(keyOf(owner, name), file) };
}

export async function keepMemberFile(owner: string, name: string, uri: string): Promise<string> {
  return storeFile(keyOf(owner, name), await (await fetch(uri)).blob());
}

export async function dropMemberFile(owner: string, name: string): Promise<void> {
  releaseFile(keyOf(owner, name));
}

export async function dropFilesOfOthers(owner: string): Promise<void> {
  dropParts();
  // The slash keeps owner `1` from also matching the files of owner `12`.
  for (const key of [...files.keys()]) if (!key.startsWith(`${owner}/`)) releaseFile(key);
}

function storeFile(key: string, file: Blob): string {
  const copy = URL.createObjectURL(file);
  files.set(key, copy);
  // A map lists its keys in the order they were added, so the 101st file pushes out the first.
  const [oldest = ''] = files.keys();
  if (files.size > MAX_FILES) releaseFile(oldest);
  return copy;
}

function releaseFile(key: string): void {
  // Until its address is revoked, the browser can't free the file.
  URL.revokeObjectURL(files.get(key) ?? '');
  files.delete(key);
}
