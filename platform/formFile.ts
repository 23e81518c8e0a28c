import { postFile } from './post';
import type { LocalFile } from './types';

/** Posts a form with a file from the phone. */
export async function postForm(
  url: string,
  headers: Record<string, string>,
  fields: Record<string, string>,
  { uri, fileName, mimeType }: LocalFile,
): Promise<Response> {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  // Android doesn't send a file without a type.
  const file = { uri, name: fileName, type: mimeType || 'application/octet-stream' };
  form.append('file', file as unknown as Blob);
  return postFile(url, headers, form);
}
