import { writeCallBody } from '../utils/callBody';
import { post } from './post';
import type { CallBody, FileState } from './types';

export async function fileState(uri: string): Promise<FileState> {
  const { File } = await import('expo-file-system');
  const { exists, size } = new File(uri);
  return { exists, size };
}

/**
 * The body stands in a file of its own, which the phone sends without loading it. Calls that run at
 * the same time have different names; what a killed app left behind is written over.
 */
export async function callBody(name: string, params: object): Promise<CallBody> {
  const [{ File, Paths }, { readAsStringAsync }] = await Promise.all([
    import('expo-file-system'),
    // Only here can the phone itself turn a part of a file into base64.
    import('expo-file-system/legacy'),
  ]);
  let expected = 0;
  const open = (uri: string) => {
    const { size } = new File(uri);
    expected += size;
    let position = 0;
    return async (most: number) => {
      const length = Math.min(most, size - position);
      if (length === 0) return '';
      const part = { encoding: 'base64' as const, position, length };
      position += length;
      return readAsStringAsync(uri, part);
    };
  };
  const body = new File(Paths.cache, `call-${name}.json`);
  const discard = () => {
    if (body.exists) body.delete();
  };
  try {
    body.create({ overwrite: true });
    const fileSize = await writeCallBody(params, open, (text) =>
      body.write(text, { append: true }),
    );
    if (fileSize !== expected) throw new Error('A file changed while it was read');
    return {
      fileSize,
      post: (url, headers) => post(url, headers, { uri: body.uri }),
      discard,
    };
  } catch (error) {
    discard();
    throw error;
  }
}
