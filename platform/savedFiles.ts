import { addressIn } from '../utils/fileName';

/** What the member takes out of the app: into the gallery, or into a folder of their own. */

const PIECE = 1024 * 1024;

export const hasGallery = true;

export async function mayAddToGallery() {
  const { getPermissionsAsync } = await import('expo-media-library');
  return getPermissionsAsync(true);
}

export async function askToAddToGallery() {
  const { requestPermissionsAsync } = await import('expo-media-library');
  return requestPermissionsAsync(true);
}

/** Adds a photo, a video or a sound under the given name; fails when the gallery refuses it. */
export async function addToGallery(uri: string, name: string): Promise<void> {
  const [{ Asset }, { Directory, File, Paths }] = await Promise.all([
    import('expo-media-library'),
    import('expo-file-system'),
  ]);
  // The gallery takes name and kind from the file itself.
  const folder = new Directory(Paths.cache, `saving-${Date.now()}`);
  folder.create({ intermediates: true });
  try {
    const named = addressIn(folder.uri, name);
    await new File(uri).copy(new File(named));
    await Asset.create(named);
  } finally {
    folder.delete();
  }
}

/** A folder that the app may write into from now on, or none when the member cancels. */
export async function pickFolder(): Promise<string | undefined> {
  const { Directory } = await import('expo-file-system');
  try {
    return (await Directory.pickDirectoryAsync()).uri;
  } catch {
    return undefined;
  }
}

/** Fails when the folder is gone or closed to the app. */
export async function writeIntoFolder(
  folder: string,
  uri: string,
  name: string,
  mimeType: string,
): Promise<void> {
  const { Directory, File, FileMode } = await import('expo-file-system');
  const made = new Directory(folder).createFile(name, mimeType);
  const from = new File(uri).open(FileMode.ReadOnly);
  try {
    // In pieces: a large file doesn't fit into the memory of a cheap phone. Each of them opens the
    // file anew, since Android closes one that stays open as soon as it tidies up its memory.
    for (let piece = from.readBytes(PIECE); piece.length > 0; piece = from.readBytes(PIECE)) {
      made.write(piece, { append: true });
    }
  } catch (error) {
    made.delete();
    throw error;
  } finally {
    from.close();
  }
}
