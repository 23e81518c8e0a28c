import { oneByOne } from '../utils/oneByOne';

/**
 * Runs work that only one page or tab may do at a time. Others wait for their turn, in the order of
 * their calls, and then get `waited` as true.
 */
export async function inOneTab<T>(name: string, work: (waited: boolean) => Promise<T>): Promise<T> {
  const { locks } = navigator;
  // Pages without HTTPS have no locks, but at least each tab does one thing at a time.
  if (!locks) return oneByOne(name, work);
  let made: Promise<T> | undefined;
  const atOnce = locks.request(name, { ifAvailable: true }, (lock) => {
    if (lock) made = work(false);
    return made;
  });
  // Requested now, not once the first request has failed, so that no later call comes first: what a
  // tab stores before it ends its work has to be there when the next tab begins.
  const inTurn = locks.request(name, () => made ?? work(true));
  // If `made` fails, both requests do, and the caller gets the error from only one of them.
  inTurn.catch(() => undefined);
  await atOnce.catch(() => undefined);
  return made ?? inTurn;
}
