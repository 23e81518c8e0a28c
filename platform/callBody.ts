import { writeCallBody } from '../utils/callBody';
import type { CallBody, FileState } from './types';

/** One call at a time carries a file, so what a killed app left behind is written over. */
const NAME = 'call-body.json';

export async function fileState(uri: string): Promise<FileState> {
  const { File } = await import('expo-file-system');
  const { exists, size } = new File(uri);
  return { exists, size: size ?? 0 };
}

/** The body stands in a file of its own, which the phone sends without loading it. */
export async function callBody(params: object, field: string, uri: string): Promise<CallBody> {
  const { File, FileMode, Paths } = await import('expo-file-system');
  const body = new File(Paths.cache, NAME);
  const discard = () => {
    if (body.exists) body.delete();
  };
  const source = new File(uri).open(FileMode.ReadOnly);
  try {
    body.create({ overwrite: true });
    const fileSize = await writeCallBody(
      params,
      field,
      async (length) => {
        // Between two pieces the app answers taps.
        await new Promise((done) => setTimeout(done, 0));
        return source.readBytes(length);
      },
      (text) => body.write(text, { append: true }),
    );
    return {
      fileSize,
      async post(url, headers) {
        const { status, headers: received, body: text } = await body.upload(url, { headers });
        return new Response(text, { status, headers: received });
      },
      discard,
    };
  } catch (error) {
    discard();
    throw error;
  } finally {
    source.close();
  }
}
