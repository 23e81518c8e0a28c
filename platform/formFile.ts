import { addressIn } from '../utils/fileName';
import { randomId } from './random';
import type { LocalFile } from './types';

/** Posts a form with a file of the phone, which is read while it is sent: none of it is in memory. */
export async function postForm(
  url: string,
  headers: Record<string, string>,
  fields: Record<string, string>,
  { uri, fileName, mimeType }: LocalFile,
): Promise<Response> {
  const { Directory, File, Paths, UploadType } = await import('expo-file-system');
  // The form calls a file what the phone calls it, which for a copy is any name.
  const folder = new Directory(Paths.cache, `form-${randomId()}`);
  folder.create({ intermediates: true });
  try {
    const named = new File(addressIn(folder.uri, fileName.replace(/[/\\]/g, '_')));
    await new File(uri).copy(named);
    const sent = await named.upload(url, {
      headers,
      parameters: fields,
      uploadType: UploadType.MULTIPART,
      fieldName: 'file',
      mimeType,
    });
    return new Response(sent.body, { status: sent.status, headers: sent.headers });
  } finally {
    folder.delete();
  }
}
