/** Files that the app keeps between its runs, by name, until it deletes them. */

async function folder() {
  const { File, Paths } = await import('expo-file-system');
  return { File, Paths, kept: (name: string) => new File(Paths.document, name) };
}

/** Returns the address for a new file. */
export async function newFile(name: string): Promise<string> {
  return (await folder()).kept(name).uri;
}

/** Stores a file and returns its new address. Moves the app's own files, and copies all others. */
export async function keepFile(uri: string, name: string): Promise<string> {
  const { File, Paths, kept } = await folder();
  const place = kept(name);
  const isOwn = [Paths.cache, Paths.document].some((own) => uri.startsWith(own.uri));
  await (isOwn ? new File(uri).move(place) : new File(uri).copy(place));
  return kept(name).uri;
}

/** Only needed in browsers: the phone's recorder writes its file itself. */
export async function appendToFile(_name: string, _piece: Blob, _place: number): Promise<void> {}

export async function findFile(name: string): Promise<string | undefined> {
  const place = (await folder()).kept(name);
  return place.exists ? place.uri : undefined;
}

export async function dropFile(name: string): Promise<void> {
  const place = (await folder()).kept(name);
  if (place.exists) place.delete();
}

export async function readBase64(uri: string): Promise<string> {
  const { File } = await folder();
  return new File(uri).base64();
}
