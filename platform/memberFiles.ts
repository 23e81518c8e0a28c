import { isPhoneFull } from '@/utils/failure';
import type { Download, MediaSource } from './types';

/** Files that the server only gives to one member. Each member has a folder in the app's cache. */

const STATUS = /HTTP (\d+)/;

async function openFolders() {
  const { Directory, DownloadTask, File, Paths } = await import('expo-file-system');
  return { Directory, DownloadTask, File, membersFolder: new Directory(Paths.cache, 'members') };
}

export async function findMemberFile(owner: string, name: string): Promise<string | undefined> {
  const { File, membersFolder } = await openFolders();
  const file = new File(membersFolder, owner, name);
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
  const { Directory, DownloadTask, File, membersFolder } = await openFolders();
  new Directory(membersFolder, owner).create({ intermediates: true, idempotent: true });
  const part = new File(membersFolder, owner, `${name}.part`);
  const oldSize = part.exists ? part.size : 0;
  const { uri: url, headers } = source;
  const progress = { fileUri: part.uri, isDirectory: false, resumeData: String(oldSize) };
  try {
    // The package's simple download gives up on a slow connection after 10 s, and then starts from
    // the beginning.
    await DownloadTask.fromSavable({ ...progress, url, headers }).resumeAsync();
    const file = new File(membersFolder, owner, name);
    await part.move(file, { overwrite: true });
    return { uri: file.uri };
  } catch (error) {
    const status = Number(STATUS.exec(String(error))?.[1]);
    // The part is as long as the file, or longer.
    const isTooLong = status === 416 && oldSize > 0;
    if ((isTooLong || isPhoneFull(error)) && part.exists) part.delete();
    if (isTooLong) return downloadMemberFile(owner, name, source);
    if (status) return { status };
    throw error;
  }
}

/** Stores a file that the member has sent from this phone, so that it needn't be downloaded. */
export async function keepMemberFile(owner: string, name: string, uri: string): Promise<string> {
  const { Directory, File, membersFolder } = await openFolders();
  new Directory(membersFolder, owner).create({ intermediates: true, idempotent: true });
  const part = new File(membersFolder, owner, `${name}.part`);
  await new File(uri).copy(part, { overwrite: true });
  const file = new File(membersFolder, owner, name);
  await part.move(file, { overwrite: true });
  return file.uri;
}

export async function dropMemberFile(owner: string, name: string): Promise<void> {
  const { File, membersFolder } = await openFolders();
  const file = new File(membersFolder, owner, name);
  if (file.exists) file.delete();
}

/** Deletes the files of all other members. */
export async function dropFilesOfOthers(owner: string): Promise<void> {
  const { membersFolder } = await openFolders();
  if (!membersFolder.exists) return;
  for (const folder of membersFolder.list()) if (folder.name !== owner) folder.delete();
}
