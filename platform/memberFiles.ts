import { isFull } from '../utils/failure';
import type { Download, MediaSource } from './types';

/** Files that the server only gives to one member. Each member has a folder in the app's cache. */

const STATUS = /HTTP (\d+)/;

async function folders() {
  const { Directory, DownloadTask, File, Paths } = await import('expo-file-system');
  return { Directory, DownloadTask, File, all: new Directory(Paths.cache, 'members') };
}

export async function findMemberFile(owner: string, name: string): Promise<string | undefined> {
  const { File, all } = await folders();
  const file = new File(all, owner, name);
  return file.exists ? file.uri : undefined;
}

/**
 * Throws if the connection is lost. Until a file is complete, it has another name, and the next try
 * continues it.
 */
export async function downloadMemberFile(
  owner: string,
  name: string,
  source: MediaSource,
): Promise<Download> {
  const { Directory, DownloadTask, File, all } = await folders();
  new Directory(all, owner).create({ intermediates: true, idempotent: true });
  const part = new File(all, owner, `${name}.part`);
  const begun = part.exists ? part.size : 0;
  const { uri: url, headers } = source;
  const at = { fileUri: part.uri, isDirectory: false, resumeData: String(begun) };
  try {
    // The package's simple download gives up on a slow connection after 10 s, and then starts from
    // the beginning.
    await DownloadTask.fromSavable({ ...at, url, headers }).resumeAsync();
    const whole = new File(all, owner, name);
    await part.move(whole, { overwrite: true });
    return { uri: whole.uri };
  } catch (error) {
    const status = Number(STATUS.exec(String(error))?.[1]);
    // The part is as long as the file, or longer.
    const isPast = status === 416 && begun > 0;
    if ((isPast || isFull(error)) && part.exists) part.delete();
    if (isPast) return downloadMemberFile(owner, name, source);
    if (status) return { status };
    throw error;
  }
}

/** Stores a file that the member has sent from this phone, so that it needn't be downloaded. */
export async function keepMemberFile(owner: string, name: string, uri: string): Promise<string> {
  const { Directory, File, all } = await folders();
  new Directory(all, owner).create({ intermediates: true, idempotent: true });
  const part = new File(all, owner, `${name}.part`);
  await new File(uri).copy(part, { overwrite: true });
  const whole = new File(all, owner, name);
  await part.move(whole, { overwrite: true });
  return whole.uri;
}

export async function dropMemberFile(owner: string, name: string): Promise<void> {
  const { File, all } = await folders();
  const file = new File(all, owner, name);
  if (file.exists) file.delete();
}

/** Deletes the files of all other members. */
export async function keepMemberFilesOf(owner: string): Promise<void> {
  const { all } = await folders();
  if (!all.exists) return;
  for (const folder of all.list()) if (folder.name !== owner) folder.delete();
}
