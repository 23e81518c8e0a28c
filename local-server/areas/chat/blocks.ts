import type { World } from '../../kernel/world';
import { hasLeft } from '../accounts';

export const hasBlocked = (world: World, by: number, who: number): boolean =>
  world.state.chat.blocks.some((block) => block.by === by && block.who === who);

/** A block holds in both directions. */
export const blockStands = (world: World, one: number, another: number): boolean =>
  hasBlocked(world, one, another) || hasBlocked(world, another, one);

/** A deleted account is as far from everybody as one behind a block, with all that it made. */
export const blocked = (world: World, one: number, another: number): boolean =>
  blockStands(world, one, another) ||
  (one !== another && (hasLeft(world, one) || hasLeft(world, another)));
