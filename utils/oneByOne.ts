const last = new Map<string, Promise<unknown>>();

/**
 * Runs work with the same name one after another, in the order of the calls. Work that had to wait
 * gets `hasWaited` as true.
 */
export async function oneByOne<T>(
  name: string,
  work: (hasWaited: boolean) => Promise<T>,
): Promise<T> {
  const before = last.get(name);
  const result = before ? before.then(() => work(true)) : work(false);
  const ended = result.catch(() => undefined);
  last.set(name, ended);
  try {
    return await result;
  } finally {
    if (last.get(name) === ended) last.delete(name);
  }
}
