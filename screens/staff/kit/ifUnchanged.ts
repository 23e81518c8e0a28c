import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { AdminError } from '@/screens/staff/calls';
import { sameContent } from '@/utils/same';

/**
 * Fields with the address of a photo or document. A claim's `url` isn't one, because a member typed
 * it.
 */
const FILE_FIELDS = ['photoUrl', 'fileUrl', 'image'];

const CHANGED = 'This has changed since you opened it. Check it again.';

/**
 * Calls `decide` only if the record is still as staff saw it. If it has changed, it passes the new
 * version to `onNewer` and throws. If the record is gone, the server's reply to `decide` says so.
 */
export async function ifUnchanged<T, Done>(
  previous: NoInfer<T> | undefined,
  read: () => Promise<T | undefined>,
  decide: () => Promise<Done>,
  onNewer?: (latest: T) => void,
): Promise<Done> {
  const key = currentIdempotencyKey();
  const latest = await read();
  if (latest === undefined || sameContent(withoutSignatures(latest), withoutSignatures(previous)))
    return withIdempotencyKey(key, decide);
  onNewer?.(latest);
  throw new AdminError('moved_on', CHANGED);
}

/**
 * Leaves out the part of a file's address after "?", as servers may sign it differently on each
 * load.
 */
const withoutSignatures = (record: unknown): unknown =>
  JSON.parse(
    JSON.stringify(record ?? null, (field, value) =>
      FILE_FIELDS.includes(field) && typeof value === 'string' ? value.split('?')[0] : value,
    ),
  );
