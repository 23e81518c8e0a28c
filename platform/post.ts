import type { OnProgress } from './types';

/** How long a connection may transfer nothing. The whole request may take as long as it needs. */
const SILENCE_MS = 120_000;

/**
 * Posts files, which are read while they are sent. On phones, this uses React Native's own client:
 * it has the cookies of `fetch` and, unlike the file package, never sends a request twice. But it
 * would wait forever on a dead connection, so this ends the request.
 */
export function postFile(
  url: string,
  headers: Record<string, string>,
  body: FormData | Blob | { uri: string },
  onProgress?: OnProgress,
): Promise<Response> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    let silenceTimer: ReturnType<typeof setTimeout> | undefined;
    const restartTimer = () => {
      clearTimeout(silenceTimer);
      silenceTimer = setTimeout(() => request.abort(), SILENCE_MS);
    };
    request.open('POST', url);
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = ({ loaded, total }) => {
      restartTimer();
      onProgress?.(Math.round((100 * loaded) / total));
    };
    request.onload = () => {
      const type = request.getResponseHeader('content-type') ?? '';
      resolve(
        new Response(request.responseText, {
          status: request.status,
          headers: { 'content-type': type },
        }),
      );
    };
    // This also runs after a reply, when `reject` no longer has an effect.
    request.onloadend = () => {
      clearTimeout(silenceTimer);
      reject(new Error('No reply'));
    };
    restartTimer();
    request.send(body as FormData);
  });
}
