import type { World } from '../../kernel/world';

export const hasBlocked = (world: World, by: number, who: number): boolean =>
  world.state.chat.blocks.some((block) => block.by === by && block.who === who);

/** A block holds in both directions. */
export const blocked = (world: World, one: number, another: number): boolean =>
  hasBlocked(world, one, another) || hasBlocked(world, another, one);
