import { hasLeft } from '@/local-server/areas/accounts';
import type { World } from '@/local-server/kernel/world';

export const hasBlocked = (world: World, blockerId: number, blockedId: number): boolean =>
  world.state.chat.blocks.some((block) => block.by === blockerId && block.who === blockedId);

/** A block works in both directions. */
export const hasBlockBetween = (world: World, memberId: number, otherId: number): boolean =>
  hasBlocked(world, memberId, otherId) || hasBlocked(world, otherId, memberId);

/**
 * Returns whether two members are kept apart, with everything that they made: by a block, or
 * because one of them has deleted the account.
 */
export const isBlocked = (world: World, memberId: number, otherId: number): boolean =>
  hasBlockBetween(world, memberId, otherId) ||
  (memberId !== otherId && (hasLeft(world, memberId) || hasLeft(world, otherId)));
