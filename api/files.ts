import { callBody } from '../platform/callBody';
import { holdsFile } from '../utils/callBody';
import type { Reply } from '../utils/reply';
import { api } from './backend';

/**
 * Posts a call whose params may hold files of this phone. They go from its storage to the line,
 * however large they are. `name` tells the call from others that run at the same time.
 */
export async function callWithFiles(
  name: string,
  path: string,
  params: object,
): Promise<Reply | null> {
  if (!holdsFile(params)) return api.call(path, params);
  const body = await callBody(name, params).catch(() => {
    throw new Error('A photo or document could not be read. Choose it again.');
  });
  try {
    return await api.callWithFile(path, body);
  } finally {
    body.discard();
  }
}
