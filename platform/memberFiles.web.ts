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
  for (const name of [...files.keys()]) if (!name.startsWith(`${owner}/`)) drop(name);
}

function hold(name: string, file: Blob): string {
  const copy = URL.createObjectURL(file);
  files.set(name, copy);
  const [oldest = ''] = files.keys();
  if (files.size > MOST) drop(oldest);
  return copy;
}

function drop(name: string): void {
  URL.revokeObjectURL(files.get(name) ?? '');
  files.delete(name);
}
