import { createCallBody } from '@/platform/callBody';
import { containsFile } from '@/utils/callBody';
import { isPhoneFull, NO_ROOM } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import { forThisAccount } from './account';
import { api } from './backend';
import { currentIdempotencyKey, withIdempotencyKey } from './request';

/**
 * With `isRepeatable`, the request changes nothing important, so it may be sent again if the reply
 * is lost.
 */
type Options = [{ isRepeatable: true }?];

const UNREADABLE = 'A photo or document could not be read. Choose it again.';

/** The names of the calls whose bodies are stored on the phone now. */
const usedNames = new Set<string>();

/**
 * Posts a call whose params may contain files. These are sent straight from the phone's storage, so
 * they can be large. Several calls with the same `name` can run at the same time.
 */
export async function callWithFiles(
  name: string,
  path: string,
  params: object,
  ...options: Options
): Promise<Reply | null> {
  if (!containsFile(params)) return api.call(path, params, ...options);
  let freeName = name;
  for (let index = 2; usedNames.has(freeName); index++) freeName = `${name}-${index}`;
  usedNames.add(freeName);
  try {
    return await sendWithFiles(freeName, path, params, ...options);
  } finally {
    usedNames.delete(freeName);
  }
}

async function sendWithFiles(
  name: string,
  path: string,
  params: object,
  ...options: Options
): Promise<Reply | null> {
  const key = currentIdempotencyKey();
  const writing = createCallBody(name, params);
  try {
    const checkedWriting = writing.catch((error) => {
      throw new Error(isPhoneFull(error) ? NO_ROOM : UNREADABLE);
    });
    // Writing takes a while. If another member signs in meanwhile, they must not send it.
    const body = await forThisAccount(checkedWriting);
    return await withIdempotencyKey(key, () => api.callWithFile(path, body, ...options));
  } finally {
    await writing.then(
      (body) => body.discard(),
      () => undefined,
    );
  }
}
