import type { LocalFile } from './types';

/** Adds a file of the phone to a form under its own name and type. */
export async function appendFile(form: FormData, field: string, file: LocalFile): Promise<void> {
  const { File } = await import('expo-file-system');
  const { uri, fileName: name, mimeType: type } = file;
  // The form reads a part through `bytes`; the typings only know the browser's blobs.
  const part = { name, type, bytes: () => new File(uri).bytes() } as unknown as Blob;
  form.append(field, part);
}
