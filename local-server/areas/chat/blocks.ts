import type { World } from '../../kernel/world';
import { hasLeft } from '../accounts';

export const hasBlocked = (world: World, by: number, who: number): boolean =>
  world.state.chat.blocks.some((block) => block.by === by && block.who === who);

/** A block works in both directions. */
export const blockStands = (world: World, one: number, another: number): boolean =>
  hasBlocked(world, one, another) || hasBlocked(world, another, one);

/**
 * Returns whether two members are kept apart, with everything that they made: by a block, or
 * because one of them has deleted the account.
 */
export const blocked = (world: World, one: number, another: number): boolean =>
  blockStands(world, one, another) ||
  (one !== another && (hasLeft(world, one) || hasLeft(world, another)));
