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
