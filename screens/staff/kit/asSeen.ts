import { sendKey, underKey } from '../../../api/request';
import { sameContent } from '../../../utils/same';
import { AdminError } from '../calls';

/** Fields with the address of a photo or paper. A claim's `url` isn't one: a member typed it. */
const FILES = ['photoUrl', 'fileUrl', 'image'];

const CHANGED = 'This has changed since you opened it. Check it again.';

/**
 * Decides only on what is shown: a colleague may have sent it back, and what came in since is other
 * work. Of what isn't there any more the server tells. `newer` is given what stands there now.
 */
export async function asSeen<T, Done>(
  shown: NoInfer<T> | undefined,
  read: () => Promise<T | undefined>,
  decide: () => Promise<Done>,
  newer?: (now: T) => void,
): Promise<Done> {
  const key = sendKey();
  const now = await read();
  if (now === undefined || sameContent(unsigned(now), unsigned(shown)))
    return underKey(key, decide);
  newer?.(now);
  throw new AdminError('moved_on', CHANGED);
}

/** Servers may sign the address of a file anew for each read: the part after "?" says nothing. */
const unsigned = (record: unknown): unknown =>
  JSON.parse(
    JSON.stringify(record ?? null, (field, value) =>
      FILES.includes(field) && typeof value === 'string' ? value.split('?')[0] : value,
    ),
  );
