/** Removes what was picked or recorded for the app alone. The member's own files are safe from it. */
export async function dropCopy(uri: string): Promise<void> {
  const { File, Paths } = await import('expo-file-system');
  if (!uri.startsWith(Paths.cache.uri)) return;
  const copy = new File(uri);
  if (copy.exists) copy.delete();
}
