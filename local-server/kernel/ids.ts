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
const places = new WeakMap<readonly Listed[], Map<number, number>>();

export function byId<T extends Listed>(list: readonly T[], id: number): T | undefined {
  const candidate = list[places.get(list)?.get(id) ?? -1];
  if (candidate?.id === id) return candidate;
  const newPlaces = new Map(list.map((entry, index) => [entry.id, index]));
  places.set(list, newPlaces);
  return list[newPlaces.get(id) ?? -1];
}

/**
 * Returns a function that finds the entries of an owner, such as a shop, without searching the
 * whole list each time. Use it only for lists that grow at the end, and whose entries never change
 * owner.
 */
export function grouped<T extends Listed>(ownerOf: (entry: T) => number) {
  const byList = new WeakMap<readonly T[], { count: number; groups: Map<number, T[]> }>();
  return (list: readonly T[], owner: number): readonly T[] => {
    let index = byList.get(list);
    if (!index || index.count > list.length) index = { count: 0, groups: new Map() };
    byList.set(list, index);
    for (; index.count < list.length; index.count++) {
      const entry = list[index.count] as T;
      const entryOwner = ownerOf(entry);
      const group = index.groups.get(entryOwner);
      if (group) group.push(entry);
      else index.groups.set(entryOwner, [entry]);
    }
    return index.groups.get(owner) ?? [];
  };
}
