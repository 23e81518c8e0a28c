import { sendKey, underKey } from '../../../api/request';
import { sameContent } from '../../../utils/same';
import { AdminError } from '../calls';

const CHANGED = 'This has changed since you opened it. Look at it again.';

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
  if (now === undefined || sameContent(now, shown)) return underKey(key, decide);
  newer?.(now);
  throw new AdminError('moved_on', CHANGED);
}
