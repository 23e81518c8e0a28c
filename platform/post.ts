/** How long a line may take nothing. The whole may take as long as it needs. */
const SILENCE_MS = 120_000;

/**
 * Posts what lies in files of the phone, which are read while they are sent. React Native's own client
 * has the cookies of `fetch`, and sends nothing twice by itself, as that of the file package does. It
 * would wait on a dead line for ever.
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
    // After an answer too, when it changes nothing more.
    line.onloadend = () => {
      clearTimeout(silence);
      failed(new Error('No answer'));
    };
    heard();
    line.send(body as FormData);
  });
}
