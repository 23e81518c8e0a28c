import type { Download, MediaSource } from './types';

/** The page holds them in memory, under addresses that nobody else can open. */
const held = new Map<string, string>();

/** For a large file on a slow line. */
const PATIENCE_MS = 10 * 60_000;

const place = (owner: string, name: string) => `${owner}/${name}`;

export const findMemberFile = async (owner: string, name: string) => held.get(place(owner, name));

export async function downloadMemberFile(
  owner: string,
  name: string,
  { uri, headers }: MediaSource,
): Promise<Download> {
  const response = await fetch(uri, { headers, signal: AbortSignal.timeout(PATIENCE_MS) });
  if (!response.ok) return { status: response.status };
  const copy = URL.createObjectURL(await response.blob());
  held.set(place(owner, name), copy);
  return { uri: copy };
}

export async function dropMemberFile(owner: string, name: string): Promise<void> {
  drop(place(owner, name));
}

export async function keepMemberFilesOf(owner: string): Promise<void> {
  for (const known of [...held.keys()]) if (!known.startsWith(`${owner}/`)) drop(known);
}

function drop(known: string): void {
  URL.revokeObjectURL(held.get(known) ?? '');
  held.delete(known);
}
