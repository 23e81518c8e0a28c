import { fileAddressIn } from '@/utils/fileName';

/** Saves files outside the app: in the phone's gallery, or in a folder that the member chooses. */

const PIECE_BYTES = 1024 * 1024;

export const hasGallery = true;

export async function mayAddToGallery() {
  const { getPermissionsAsync } = await import('expo-media-library');
  return getPermissionsAsync(true);
}

export async function askToAddToGallery() {
  const { requestPermissionsAsync } = await import('expo-media-library');
  return requestPermissionsAsync(true);
}

/**
 * Adds a photo, a video or a sound to the gallery under the given name. Throws if the gallery
 * refuses it.
 */
export async function addToGallery(uri: string, name: string): Promise<void> {
  const [{ Asset }, { Directory, File, Paths }] = await Promise.all([
    import('expo-media-library'),
    import('expo-file-system'),
  ]);
  // The gallery uses the name and type of the file itself, so this makes a copy with the right
  // name.
  const folder = new Directory(Paths.cache, `saving-${Date.now()}`);
  folder.create({ intermediates: true });
  try {
    const namedUri = fileAddressIn(folder.uri, name);
    await new File(uri).copy(new File(namedUri));
    await Asset.create(namedUri);
  } finally {
    folder.delete();
  }
}

/** Returns a folder that the app may write to from now on, or undefined if the member cancels. */
export async function pickFolder(): Promise<string | undefined> {
  const { Directory } = await import('expo-file-system');
  try {
    return (await Directory.pickDirectoryAsync()).uri;
  } catch {
    return undefined;
  }
}

/** Throws if the folder is gone, or if the app may no longer write to it. */
export async function writeIntoFolder(
  folder: string,
  uri: string,
  name: string,
  mimeType: string,
): Promise<void> {
  const { Directory, File, FileMode } = await import('expo-file-system');
  const copy = new Directory(folder).createFile(name, mimeType);
  const source = new File(uri).open(FileMode.ReadOnly);
  try {
    // In pieces, as a large file doesn't fit into the memory of a cheap phone. Each piece opens the
    // new file again, as Android closes files that stay open when it frees memory.
    for (
      let piece = await source.readBytes(PIECE_BYTES);
      piece.length > 0;
      piece = await source.readBytes(PIECE_BYTES)
    ) {
      await copy.write(piece, { append: true });
    }
  } catch (error) {
    copy.delete();
    throw error;
  } finally {
    source.close();
  }
}
