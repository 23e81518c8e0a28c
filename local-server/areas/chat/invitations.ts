import { accountById } from '@/local-server/areas/accounts';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { addMembers, newSeat, seatOf } from './conversations';
import type { Conversation } from './state';

/** Adds a member to an open discussion, unless an admin has removed them from it. */
export function joinDiscussion(chat: Conversation, userId: number): void {
  if (chat.removed?.includes(userId)) {
    throw new Refusal('forbidden', 'You can no longer take part in this discussion.');
  }
  if (!seatOf(chat, userId)) chat.seats.push(newSeat(userId));
}

/**
 * Adds a member to a group if one of its admins has sent them its card. Members who left or were
 * removed need a new card.
 */
export function joinByCard(world: World, groupId: number, userId: number): void {
  const { conversations } = world.state.chat;
  const group = conversations.find((one) => one.id === groupId);
  if (!group?.group || seatOf(group, userId)) return;
  const cards = world.state.shares.filter(({ kind, target, conversationId }) => {
    const chat = conversations.find((one) => one.id === conversationId);
    return kind === 'group' && target === String(groupId) && chat && seatOf(chat, userId);
  });
  if (cards.length === 0) return;
  if (group.open) {
    joinDiscussion(group, userId);
    return;
  }
  const card = cards.find(
    ({ by, left = [] }) => seatOf(group, by)?.admin && !left.includes(userId),
  );
  const admin = card && accountById(world, card.by);
  if (!admin) throw new Refusal('forbidden', 'An admin of this group has to add you first.');
  addMembers(world, admin, groupId, [userId], true);
}
