import { fileAddressIn } from '@/utils/fileName';

/**
 * Shares a file with other apps. If there is no share sheet, returns the file's address on the
 * phone instead.
 */
export async function shareFile(
  name: string,
  base64: string,
  mimeType: string,
  title: string,
): Promise<string | undefined> {
  const [{ File, Paths }, { isAvailableAsync, shareAsync }] = await Promise.all([
    import('expo-file-system'),
    import('expo-sharing'),
  ]);
  const file = new File(fileAddressIn(Paths.cache.uri, name));
  file.create({ overwrite: true });
  await file.write(base64, { encoding: 'base64' });
  if (!(await isAvailableAsync())) return file.uri;
  await shareAsync(file.uri, { mimeType, dialogTitle: title });
  return undefined;
}
