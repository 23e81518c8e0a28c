import type { Download, MediaSource } from './types';
import { dropParts, fetchWholeFile } from './wholeFile';

/** The page keeps the latest files in memory, under addresses that no other page can open. */
const files = new Map<string, string>();
const MOST = 100;

const place = (owner: string, name: string) => `${owner}/${name}`;

export const findMemberFile = async (owner: string, name: string) => files.get(place(owner, name));

export async function downloadMemberFile(
  owner: string,
  name: string,
  source: MediaSource,
): Promise<Download> {
  const { status, file } = await fetchWholeFile(source);
  if (status !== 200) return { status };
  return { uri: hold(place(owner, name), file) };
}

export async function keepMemberFile(owner: string, name: string, uri: string): Promise<string> {
  return hold(place(owner, name), await (await fetch(uri)).blob());
}

export async function dropMemberFile(owner: string, name: string): Promise<void> {
  drop(place(owner, name));
}

export async function keepMemberFilesOf(owner: string): Promise<void> {
  dropParts();
  for (const known of [...files.keys()]) if (!known.startsWith(`${owner}/`)) drop(known);
}

function hold(known: string, file: Blob): string {
  const copy = URL.createObjectURL(file);
  files.set(known, copy);
  const [oldest = ''] = files.keys();
  if (files.size > MOST) drop(oldest);
  return copy;
}

function drop(known: string): void {
  URL.revokeObjectURL(files.get(known) ?? '');
  files.delete(known);
}
