/*
 * Uploads a form from the browser. The file is first read whole from its local address.
 */
import type { LocalFile } from './types';

const MAX_WAIT_MS = 10 * 60_000;

export async function postForm(
  url: string,
  headers: Record<string, string>,
  fields: Record<string, string>,
  { uri, fileName, mimeType }: LocalFile,
): Promise<Response> {
  const content = await (await fetch(uri)).blob();
  const body = new FormData();
  for (const [name, value] of Object.entries(fields)) body.append(name, value);
  body.append('file', new File([content], fileName, { type: mimeType }));
  // Safari before version 16 has no `timeout`.
  const signal = AbortSignal.timeout?.(MAX_WAIT_MS);
  // The browser adds the content type with its boundary, so `headers` must not set one.
  return fetch(url, { method: 'POST', headers, body, signal });
}
