/**
 * Does work that no two pages or tabs may do at the same time; the others wait for their turn, and
 * are told that they did.
 */
export async function inOneTab<T>(name: string, work: (waited: boolean) => Promise<T>): Promise<T> {
  const { locks } = navigator;
  // An address without encryption has none.
  if (!locks) return work(false);
  const first = await locks.request(name, { ifAvailable: true }, async (lock) =>
    lock ? { made: await work(false) } : undefined,
  );
  return first ? first.made : await locks.request(name, () => work(true));
}
