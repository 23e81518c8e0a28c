import type { World } from './world';

/** Seeded records have lower ids. */
export const FIRST_ID = 10_000;

/** Returns an id that nothing else has or ever had. */
export function newId(world: World): number {
  world.state.lastId += 1;
  return world.state.lastId;
}

type Listed = { id: number };

/** The last known index of each id in a list: long lists are searched thousands of times. */
const indexesByList = new WeakMap<readonly Listed[], Map<number, number>>();

export function byId<T extends Listed>(list: readonly T[], id: number): T | undefined {
  const candidate = list[indexesByList.get(list)?.get(id) ?? -1];
  if (candidate?.id === id) return candidate;
  const newIndexes = new Map(list.map((entry, index) => [entry.id, index]));
  indexesByList.set(list, newIndexes);
  return list[newIndexes.get(id) ?? -1];
}

/**
 * Returns a function that finds the entries of an owner, such as a shop, without searching the
 * whole list each time. Use it only for lists that grow at the end, and whose entries never change
 * owner.
 */
export function finderByOwner<T extends Listed>(ownerOf: (entry: T) => number) {
  const caches = new WeakMap<readonly T[], { count: number; groups: Map<number, T[]> }>();
  return (list: readonly T[], owner: number): readonly T[] => {
    let cache = caches.get(list);
    if (!cache || cache.count > list.length) cache = { count: 0, groups: new Map() };
    caches.set(list, cache);
    for (; cache.count < list.length; cache.count++) {
      const entry = list[cache.count] as T;
      const entryOwner = ownerOf(entry);
      const group = cache.groups.get(entryOwner);
      if (group) group.push(entry);
      else cache.groups.set(entryOwner, [entry]);
    }
    return cache.groups.get(owner) ?? [];
  };
}
