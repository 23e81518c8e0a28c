import type { World } from './world';

/** Seeded records have lower ids. */
export const FIRST_ID = 10_000;

/** Returns an id that nothing else has or ever had. */
export function newId(world: World): number {
  world.state.lastId += 1;
  return world.state.lastId;
}

type WithId = { id: number };

/** The last known index of each id in a list: long lists are searched thousands of times. */
const indexesByList = new WeakMap<readonly WithId[], Map<number, number>>();

export function byId<T extends WithId>(list: readonly T[], id: number): T | undefined {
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
export function finderByOwner<T extends WithId>(ownerIdOf: (entry: T) => number) {
  const caches = new WeakMap<readonly T[], { count: number; groups: Map<number, T[]> }>();
  return (list: readonly T[], ownerId: number): readonly T[] => {
    let cache = caches.get(list);
    if (!cache || cache.count > list.length) cache = { count: 0, groups: new Map() };
    caches.set(list, cache);
    for (; cache.count < list.length; cache.count++) {
      const entry = list[cache.count] as T;
      const entryOwnerId = ownerIdOf(entry);
      const group = cache.groups.get(entryOwnerId);
      if (group) group.push(entry);
      else cache.groups.set(entryOwnerId, [entry]);
    }
    return cache.groups.get(ownerId) ?? [];
  };
}
