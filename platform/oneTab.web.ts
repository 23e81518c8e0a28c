import { runOneByOne } from '@/utils/oneByOne';

/**
 * Runs work that only one page or tab may do at a time. Others wait for their turn, in the order of
 * their calls, and then get `hasWaited` as true.
 */
export async function inOneTab<T>(
  name: string,
  work: (hasWaited: boolean) => Promise<T>,
): Promise<T> {
  const { locks } = navigator;
  // Pages without HTTPS have no locks, but at least each tab does one thing at a time.
  if (!locks) return runOneByOne(name, work);
  let result: Promise<T> | undefined;
  const immediateRequest = locks.request(name, { ifAvailable: true }, (lock) => {
    if (lock) result = work(false);
    return result;
  });
  // Takes its place in the queue now, so that no later call gets ahead. What one tab stores before
  // its work ends has to be there when the next tab begins.
  const queuedRequest = locks.request(name, () => result ?? work(true));
  // If `result` fails, both requests fail too. The caller gets the error from `result` itself.
  queuedRequest.catch(() => undefined);
  await immediateRequest.catch(() => undefined);
  return result ?? queuedRequest;
}
