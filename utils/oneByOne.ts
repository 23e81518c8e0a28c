const lastByName = new Map<string, Promise<unknown>>();

/**
 * Runs work with the same name one after another, in the order of the calls. Work that had to wait
 * gets `hasWaited` as true.
 */
export async function runOneByOne<T>(
  name: string,
  work: (hasWaited: boolean) => Promise<T>,
): Promise<T> {
  const previous = lastByName.get(name);
  const result = previous ? previous.then(() => work(true)) : work(false);
  const finished = result.catch(() => undefined);
  lastByName.set(name, finished);
  try {
    return await result;
  } finally {
    if (lastByName.get(name) === finished) lastByName.delete(name);
  }
}
