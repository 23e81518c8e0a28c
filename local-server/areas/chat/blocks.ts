import type { World } from '../../kernel/world';
import { hasLeft } from '../accounts';

export const hasBlocked = (world: World, by: number, who: number): boolean =>
  world.state.chat.blocks.some((block) => block.by === by && block.who === who);

/** A block works in both directions. */
export const blockStands = (world: World, memberId: number, otherId: number): boolean =>
  hasBlocked(world, memberId, otherId) || hasBlocked(world, otherId, memberId);

/**
 * Returns whether two members are kept apart, with everything that they made: by a block, or
 * because one of them has deleted the account.
 */
export const isBlocked = (world: World, memberId: number, otherId: number): boolean =>
  blockStands(world, memberId, otherId) ||
  (memberId !== otherId && (hasLeft(world, memberId) || hasLeft(world, otherId)));
