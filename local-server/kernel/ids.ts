import type { World } from './world';

/** Seeded things have lower ids. */
export const FIRST_ID = 10_000;

/** An id that no other thing has or had. */
export function newId(world: World): number {
  world.state.lastId += 1;
  return world.state.lastId;
}
