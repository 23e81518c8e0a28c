import type { Download, MediaSource } from './types';

/** Files that the server gives to one member alone, in a folder of that member in the app's cache. */

const STATUS = /status: (\d+)/;

async function folders() {
  const { Directory, File, Paths } = await import('expo-file-system');
  return { Directory, File, all: new Directory(Paths.cache, 'members') };
}

export async function findMemberFile(owner: string, name: string): Promise<string | undefined> {
  const { File, all } = await folders();
  const file = new File(all, owner, name);
  return file.exists ? file.uri : undefined;
}

/** Fails when no answer came. Half a file never gets the name of a whole one. */
export async function downloadMemberFile(
  owner: string,
  name: string,
  { uri, headers }: MediaSource,
): Promise<Download> {
  const { Directory, File, all } = await folders();
  new Directory(all, owner).create({ intermediates: true, idempotent: true });
  const part = new File(all, owner, `${name}.part`);
  try {
    // Unless it tells how far it is, the package keeps all other calls waiting, the server's too.
    const onProgress = () => {};
    await File.downloadFileAsync(uri, part, { headers, idempotent: true, onProgress });
    const whole = new File(all, owner, name);
    await part.move(whole, { overwrite: true });
    return { uri: whole.uri };
  } catch (error) {
    if (part.exists) part.delete();
    const [, status] = STATUS.exec(String(error)) ?? [];
    if (status) return { status: Number(status) };
    throw error;
  }
}

/** For a file that the member sent from this phone: it needn't come back over the line. */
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

/** Removes what belongs to anyone else. */
export async function keepMemberFilesOf(owner: string): Promise<void> {
  const { all } = await folders();
  if (!all.exists) return;
  for (const folder of all.list()) if (folder.name !== owner) folder.delete();
}
