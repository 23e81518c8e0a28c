/** Files that the app keeps between its runs, by name, until it deletes them. */

async function openFolder() {
  const { File, Paths } = await import('expo-file-system');
  return { File, Paths, fileNamed: (name: string) => new File(Paths.document, name) };
}

/** Returns the address for a new file. */
export async function newFileUri(name: string): Promise<string> {
  return (await openFolder()).fileNamed(name).uri;
}

/** Stores a file and returns its new address. Moves the app's own files, and copies all others. */
export async function keepFile(uri: string, name: string): Promise<string> {
  const { File, Paths, fileNamed } = await openFolder();
  const target = fileNamed(name);
  const isOwn = [Paths.cache, Paths.document].some((ownFolder) => uri.startsWith(ownFolder.uri));
  await (isOwn ? new File(uri).move(target) : new File(uri).copy(target));
  return fileNamed(name).uri;
}

/** Only needed in browsers: the phone's recorder writes its file itself. */
export async function appendToFile(_name: string, _piece: Blob, _index: number): Promise<void> {}

export async function findFile(name: string): Promise<string | undefined> {
  const file = (await openFolder()).fileNamed(name);
  return file.exists ? file.uri : undefined;
}

export async function dropFile(name: string): Promise<void> {
  const file = (await openFolder()).fileNamed(name);
  if (file.exists) file.delete();
}

export async function readBase64(uri: string): Promise<string> {
  const { File } = await openFolder();
  return new File(uri).base64();
}
