import { callBody } from '../platform/callBody';
import { holdsFile } from '../utils/callBody';
import { isFull, NO_ROOM } from '../utils/failure';
import type { Reply } from '../utils/reply';
import { forThisAccount } from './account';
import { api } from './backend';
import { sendKey, underKey } from './request';

/** One that `reads` changes nothing that counts: after a lost answer it may be sent again. */
type Options = [{ reads: true }?];

const UNREADABLE = 'A photo or document could not be read. Choose it again.';

/** Whose bodies stand on the phone now. */
const open = new Set<string>();

/**
 * Posts a call whose params may hold files of this phone. They go from its storage to the line,
 * however large they are. `name` says whose call it is; several of them may run at the same time.
 */
export async function callWithFiles(
  name: string,
  path: string,
  params: object,
  ...options: Options
): Promise<Reply | null> {
  if (!holdsFile(params)) return api.call(path, params, ...options);
  let own = name;
  for (let at = 2; open.has(own); at++) own = `${name}-${at}`;
  open.add(own);
  try {
    return await send(own, path, params, ...options);
  } finally {
    open.delete(own);
  }
}

async function send(
  name: string,
  path: string,
  params: object,
  ...options: Options
): Promise<Reply | null> {
  const key = sendKey();
  const written = callBody(name, params);
  try {
    const readable = written.catch((error) => {
      throw new Error(isFull(error) ? NO_ROOM : UNREADABLE);
    });
    // Writing takes a while, and whoever signs in meanwhile must not send what is in it.
    const body = await forThisAccount(readable);
    return await underKey(key, () => api.callWithFile(path, body, ...options));
  } finally {
    await written.then(
      (body) => body.discard(),
      () => undefined,
    );
  }
}
