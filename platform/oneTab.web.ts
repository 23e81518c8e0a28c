/**
 * Runs work that only one page or tab may do at a time. Others wait for their turn, and then get
 * `waited` as true.
 */
export async function inOneTab<T>(name: string, work: (waited: boolean) => Promise<T>): Promise<T> {
  const { locks } = navigator;
  // Pages without HTTPS have no locks.
  if (!locks) return work(false);
  const first = await locks.request(name, { ifAvailable: true }, async (lock) =>
    lock ? { made: await work(false) } : undefined,
  );
  return first ? first.made : await locks.request(name, () => work(true));
}
