import type { World } from './world';

/** Seeded things have lower ids. */
export const FIRST_ID = 10_000;

/** An id that no other thing has or had. */
export function newId(world: World): number {
  world.state.lastId += 1;
  return world.state.lastId;
}

type Listed = { id: number };

/** Where everything stood last, since lists of thousands are searched thousands of times. */
const places = new WeakMap<readonly Listed[], Map<number, number>>();

export function byId<T extends Listed>(list: readonly T[], id: number): T | undefined {
  const found = list[places.get(list)?.get(id) ?? -1];
  if (found?.id === id) return found;
  const placesNow = new Map(list.map((entry, place) => [entry.id, place]));
  places.set(list, placesNow);
  return list[placesNow.get(id) ?? -1];
}

/**
 * Finds what belongs to a shop, an item and so on without going through the whole list each time.
 * For lists whose entries are added at the end and never change hands.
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
