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
  const found = list[places.get(list)?.get(id) ?? -1];
  if (found?.id === id) return found;
  const placesNow = new Map(list.map((entry, place) => [entry.id, place]));
  places.set(list, placesNow);
  return list[placesNow.get(id) ?? -1];
}

/**
 * Returns a function that finds the entries of an owner, such as a shop, without searching the
 * whole list each time. Use it only for lists that grow at the end, and whose entries never change
 * owner.
 */
export function grouped<T extends Listed>(ownerOf: (entry: T) => number) {
  const known = new WeakMap<readonly T[], { seen: number; groups: Map<number, T[]> }>();
  return (list: readonly T[], owner: number): readonly T[] => {
    let held = known.get(list);
    if (!held || held.seen > list.length) held = { seen: 0, groups: new Map() };
    known.set(list, held);
    for (; held.seen < list.length; held.seen++) {
      const entry = list[held.seen] as T;
      const of = ownerOf(entry);
      const group = held.groups.get(of);
      if (group) group.push(entry);
      else held.groups.set(of, [entry]);
    }
    return held.groups.get(owner) ?? [];
  };
}
