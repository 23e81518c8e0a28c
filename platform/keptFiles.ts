/** Files of the app that outlive its run, by name, until it drops them. */

async function folder() {
  const { File, Paths } = await import('expo-file-system');
  return { File, Paths, kept: (name: string) => new File(Paths.document, name) };
}

/** Where a new one may be written. */
export async function newFile(name: string): Promise<string> {
  return (await folder()).kept(name).uri;
}

/** Gives its place from now on; there is nothing at the old one any more if only the app had it. */
export async function keepFile(uri: string, name: string): Promise<string> {
  const { File, Paths, kept } = await folder();
  const place = kept(name);
  const isOwn = [Paths.cache, Paths.document].some((own) => uri.startsWith(own.uri));
  await (isOwn ? new File(uri).move(place) : new File(uri).copy(place));
  return kept(name).uri;
}

/** Adds a piece to a file that is still being made. The phone's recorder writes its own. */
export async function growFile(_name: string, _piece: Blob, _place: number): Promise<void> {}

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
