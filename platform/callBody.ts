import { writeCallBody } from '../utils/callBody';
import type { CallBody, FileState } from './types';

/** One call at a time carries a file, so what a killed app left behind is written over. */
const NAME = 'call-body.json';

export async function fileState(uri: string): Promise<FileState> {
  const { File } = await import('expo-file-system');
  const { exists, size } = new File(uri);
  return { exists, size };
}

/** The body stands in a file of its own, which the phone sends without loading it. */
export async function callBody(params: object, field: string, uri: string): Promise<CallBody> {
  const [{ File, Paths }, { readAsStringAsync }] = await Promise.all([
    import('expo-file-system'),
    // Only here can the phone itself turn a part of a file into base64.
    import('expo-file-system/legacy'),
  ]);
  const { size } = new File(uri);
  let position = 0;
  const read = async (most: number) => {
    const length = Math.min(most, size - position);
    if (length === 0) return '';
    const part = { encoding: 'base64' as const, position, length };
    position += length;
    return readAsStringAsync(uri, part);
  };
  const body = new File(Paths.cache, NAME);
  const discard = () => {
    if (body.exists) body.delete();
  };
  try {
    body.create({ overwrite: true });
    const fileSize = await writeCallBody(params, field, read, (text) =>
      body.write(text, { append: true }),
    );
    if (fileSize !== size) throw new Error('The file changed while it was read');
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
  }
}
