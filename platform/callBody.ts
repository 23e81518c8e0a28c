import { writeCallBody } from '@/utils/callBody';
import { postFile } from './post';
import type { CallBody, FileState } from './types';

export async function readFileState(uri: string): Promise<FileState> {
  const { File } = await import('expo-file-system');
  const { exists, size } = new File(uri);
  return { exists, size };
}

/**
 * Writes the body of a call to a temporary file, which the phone sends without loading it into
 * memory. Calls that run at the same time need different names. If an earlier run of the app has
 * left a file, it is overwritten.
 */
export async function createCallBody(name: string, params: object): Promise<CallBody> {
  const [{ File, Paths }, { readAsStringAsync }] = await Promise.all([
    import('expo-file-system'),
    // Only this module can read a part of a file as base64.
    import('expo-file-system/legacy'),
  ]);
  let expectedSize = 0;
  const openFile = (uri: string) => {
    const { size } = new File(uri);
    expectedSize += size;
    let position = 0;
    return async (max: number) => {
      const length = Math.min(max, size - position);
      if (length === 0) return '';
      const range = { encoding: 'base64' as const, position, length };
      position += length;
      return readAsStringAsync(uri, range);
    };
  };
  const body = new File(Paths.cache, `call-${name}.json`);
  const discard = () => {
    if (body.exists) body.delete();
  };
  try {
    body.create({ overwrite: true });
    const fileSize = await writeCallBody(params, openFile, (text) =>
      body.write(text, { append: true }),
    );
    if (fileSize !== expectedSize) throw new Error('A file changed while it was read');
    return {
      fileSize,
      post: (url, headers, onProgress) => postFile(url, headers, { uri: body.uri }, onProgress),
      discard,
    };
  } catch (error) {
    discard();
    throw error;
  }
}
