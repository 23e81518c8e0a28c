/** How long a connection may transfer nothing. The whole request may take as long as it needs. */
const SILENCE_MS = 120_000;

/**
 * Posts files from the phone, which are read while they are sent. This uses React Native's own
 * client: it has the cookies of `fetch` and, unlike the file package, never sends a request twice.
 * But it would wait forever on a dead connection, so this ends the request.
 */
export function post(
  url: string,
  headers: Record<string, string>,
  body: FormData | { uri: string },
): Promise<Response> {
  return new Promise((done, failed) => {
    const line = new XMLHttpRequest();
    let silence: ReturnType<typeof setTimeout> | undefined;
    const heard = () => {
      clearTimeout(silence);
      silence = setTimeout(() => line.abort(), SILENCE_MS);
    };
    line.open('POST', url);
    for (const [name, value] of Object.entries(headers)) line.setRequestHeader(name, value);
    line.upload.onprogress = heard;
    line.onload = () => {
      const type = line.getResponseHeader('content-type') ?? '';
      done(
        new Response(line.responseText, { status: line.status, headers: { 'content-type': type } }),
      );
    };
    // This also runs after a reply, when `failed` no longer has an effect.
    line.onloadend = () => {
      clearTimeout(silence);
      failed(new Error('No answer'));
    };
    heard();
    line.send(body as FormData);
  });
}
