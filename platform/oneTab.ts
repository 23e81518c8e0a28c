const last = new Map<string, Promise<unknown>>();

/** A phone has no tabs, but two pages can start the same work. */
export async function inOneTab<T>(name: string, work: (waited: boolean) => Promise<T>): Promise<T> {
  const before = last.get(name);
  const turn = before ? before.then(() => work(true)) : work(false);
  const ended = turn.catch(() => undefined);
  last.set(name, ended);
  try {
    return await turn;
  } finally {
    if (last.get(name) === ended) last.delete(name);
  }
}
