/** Calls `work` for each item, four at a time. Returns the results in the order of the items. */
export async function fewAtOnce<T, R>(
  things: readonly T[],
  work: (thing: T) => Promise<R>,
): Promise<R[]> {
  const done: R[] = [];
  const left = things.entries();
  const worker = async () => {
    for (const [place, thing] of left) done[place] = await work(thing);
  };
  await Promise.all(Array.from({ length: 4 }, worker));
  return done;
}
