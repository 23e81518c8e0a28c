/** Deletes the app's own copy of a picked or recorded file. Never deletes the member's files. */
export async function dropCopy(uri: string): Promise<void> {
  const { File, Paths } = await import('expo-file-system');
  if (!uri.startsWith(Paths.cache.uri)) return;
  const copy = new File(uri);
  try {
    if (copy.exists) copy.delete();
  } catch {
    // Android deletes it later, and what was done with the file still counts.
  }
}
