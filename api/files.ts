import { callBody } from '../platform/callBody';
import { holdsFile } from '../utils/callBody';
import { isFull, NO_ROOM } from '../utils/failure';
import type { Reply } from '../utils/reply';
import { forThisAccount } from './account';
import { api } from './backend';
import { currentIdempotencyKey, withIdempotencyKey } from './request';

/**
 * With `reads`, the request changes nothing important, so it may be sent again if the reply is
 * lost.
 */
type Options = [{ reads: true }?];

const UNREADABLE = 'A photo or document could not be read. Choose it again.';

/** The names of the calls whose bodies are stored on the phone now. */
const open = new Set<string>();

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
  if (!holdsFile(params)) return api.call(path, params, ...options);
  let freeName = name;
  for (let index = 2; open.has(freeName); index++) freeName = `${name}-${index}`;
  open.add(freeName);
  try {
    return await send(freeName, path, params, ...options);
  } finally {
    open.delete(freeName);
  }
}

async function send(
  name: string,
  path: string,
  params: object,
  ...options: Options
): Promise<Reply | null> {
  const key = currentIdempotencyKey();
  const written = callBody(name, params);
  try {
    const readable = written.catch((error) => {
      throw new Error(isFull(error) ? NO_ROOM : UNREADABLE);
    });
    // Writing takes a while. If another member signs in meanwhile, they must not send it.
    const body = await forThisAccount(readable);
    return await withIdempotencyKey(key, () => api.callWithFile(path, body, ...options));
  } finally {
    await written.then(
      (body) => body.discard(),
      () => undefined,
    );
  }
}
