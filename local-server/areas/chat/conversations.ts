import { accountById, nameOf } from '@/local-server/areas/accounts';
import { isCustomerOf } from '@/local-server/areas/orders/life';
import { mayBeWrittenTo, maySee } from '@/local-server/areas/people/members';
import { HOUR } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { validName } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { firstPresent, text } from '@/utils/json';
import { hasBlockBetween, hasBlocked, isBlocked } from './blocks';
import { type Conversation, directChatOf, type Message, type Seat } from './state';

const MAX_TITLE_LENGTH = 120;
const MAX_MEMBERS = 200;

export const newSeat = (userId: number, isAdmin = false, upTo = 0): Seat => ({
  userId,
  admin: isAdmin,
  readUpTo: upTo,
  deliveredUpTo: upTo,
  muted: false,
  archived: false,
});

export const seatOf = (conversation: Conversation, userId: number): Seat | undefined =>
  conversation.seats.find((seat) => seat.userId === userId);

/**
 * Returns a conversation and the caller's seat in it. Throws for everyone else, as if it didn't
 * exist.
 */
export function requireSeat(world: World, conversationId: number, userId: number) {
  const conversation = world.state.chat.conversations.find((one) => one.id === conversationId);
  const seat = conversation && seatOf(conversation, userId);
  if (!seat) throw new Refusal('not_found', 'This conversation is not available.');
  return { conversation, seat };
}

function requireGroup(world: World, id: number, userId: number) {
  const { conversation, seat } = requireSeat(world, id, userId);
  if (!conversation.group) throw new Refusal('invalid_params', 'This is not a group.');
  return { conversation, seat };
}

function requireGroupAsAdmin(world: World, id: number, userId: number): Conversation {
  const { conversation, seat } = requireGroup(world, id, userId);
  if (!seat.admin) throw new Refusal('forbidden', 'Only an admin of the group can do that.');
  return conversation;
}

export const partnerIdIn = (conversation: Conversation, userId: number): number =>
  conversation.seats.find((seat) => seat.userId !== userId)?.userId ?? 0;

/** Returns whether this member has not accepted the conversation yet, or has declined it. */
export const isPendingFor = ({ request }: Conversation, userId: number): boolean =>
  request?.to === userId;

/** Returns the other members who may notice what this one does in the conversation. */
export function audienceOf(world: World, conversation: Conversation, userId: number): number[] {
  return conversation.seats
    .map((seat) => seat.userId)
    .filter((other) => other !== userId && !isPendingFor(conversation, other))
    .filter(
      (other) => (conversation.group && !conversation.open) || !isBlocked(world, userId, other),
    );
}

function requireReachable(world: World, userId: number, callerId: number): Account {
  const person = accountById(world, userId);
  if (!person || userId === callerId || hasBlocked(world, userId, callerId)) {
    throw new Refusal('not_found', 'That member could not be found.');
  }
  if (isBlocked(world, userId, callerId)) {
    throw new Refusal('forbidden', `You can’t chat with ${person.name}.`);
  }
  return person;
}

/**
 * Throws if a member accepts no new messages, or has declined this sender's. Groups and gifts need
 * this check too, because members could use them to send messages anyway.
 */
export function refuseUnwelcome(world: World, userId: number, callerId: number): void {
  const chat = directChatOf(world, userId, callerId);
  if (chat && !isPendingFor(chat, userId)) return;
  if (!chat?.request?.declined && mayBeWrittenTo(world, userId)) return;
  throw new Refusal('forbidden', `${nameOf(world, userId)} doesn’t accept new messages.`);
}

/** Returns the direct chat of two members, and creates it if there is none. */
export function openDirectChat(world: World, caller: Account, userId: number): Conversation {
  requireReachable(world, userId, caller.id);
  const existing = directChatOf(world, caller.id, userId);
  if (existing) {
    // Opening the chat accepts the request.
    if (isPendingFor(existing, caller.id)) delete existing.request;
    return existing;
  }
  refuseUnwelcome(world, userId, caller.id);
  const conversation: Conversation = {
    id: newId(world),
    group: false,
    title: '',
    seats: [newSeat(caller.id), newSeat(userId)],
    // A shop's question about an order must not wait among requests from strangers.
    request: isCustomerOf(world, caller.id, userId) ? undefined : { to: userId, declined: false },
    createdAt: world.now(),
  };
  world.state.chat.conversations.push(conversation);
  return conversation;
}

function titleFrom(title: string): string {
  if (!title) throw new Refusal('invalid_params', 'Give the group a name.');
  if (title.length > MAX_TITLE_LENGTH) throw new Refusal('too_long', 'That name is too long.');
  return validName(title, true);
}

export function createGroup(
  world: World,
  caller: Account,
  title: string,
  userIds: number[],
): Conversation {
  const otherIds = [...new Set(userIds)].filter((id) => id !== caller.id);
  for (const id of otherIds) {
    requireReachable(world, id, caller.id);
    refuseUnwelcome(world, id, caller.id);
  }
  if (!otherIds.length) throw new Refusal('invalid_params', 'Choose at least one member.');
  if (otherIds.length >= MAX_MEMBERS) throw new Refusal('too_many', 'That group is too large.');
  const conversation: Conversation = {
    id: newId(world),
    group: true,
    title: titleFrom(title),
    seats: [newSeat(caller.id, true), ...otherIds.map((id) => newSeat(id))],
    createdAt: world.now(),
  };
  const message = 'You have created a lot of groups. Try again in an hour.';
  limitTries(world, `groups of ${caller.id}`, 10, HOUR, message);
  world.state.chat.conversations.push(conversation);
  return conversation;
}

export function renameGroup(world: World, caller: Account, id: number, title: string): void {
  requireGroupAsAdmin(world, id, caller.id).title = titleFrom(title);
}

export function addMembers(
  world: World,
  caller: Account,
  groupId: number,
  userIds: number[],
  hasConsent = false,
): void {
  const group = requireGroupAsAdmin(world, groupId, caller.id);
  const newIds = [...new Set(userIds)].filter((userId) => !seatOf(group, userId));
  for (const userId of newIds) {
    requireReachable(world, userId, caller.id);
    if (hasConsent) continue;
    refuseUnwelcome(world, userId, caller.id);
    if (group.left?.includes(userId)) {
      const words = `${nameOf(world, userId)} has left this group. Share it in your chat instead, so that they can decide.`;
      throw new Refusal('forbidden', words);
    }
  }
  if (group.seats.length + newIds.length > MAX_MEMBERS) {
    throw new Refusal('too_many', 'That group is full.');
  }
  // Messages from before they joined don't count as unread.
  const upTo = messagesOf(world, groupId).at(-1)?.id ?? 0;
  group.seats.push(...newIds.map((userId) => newSeat(userId, false, upTo)));
  group.removed = group.removed?.filter((userId) => !newIds.includes(userId));
  group.left = group.left?.filter((userId) => !newIds.includes(userId));
}

/**
 * Removes a member from a group. Admins can remove anyone, and everyone can leave. If no admin is
 * left, the first remaining member becomes one.
 */
export function removeMember(world: World, caller: Account, groupId: number, userId: number): void {
  const isLeaving = userId === caller.id;
  const { conversation } = isLeaving
    ? requireGroup(world, groupId, caller.id)
    : { conversation: requireGroupAsAdmin(world, groupId, caller.id) };
  conversation.seats = conversation.seats.filter((seat) => seat.userId !== userId);
  const listName = isLeaving ? 'left' : 'removed';
  conversation[listName] = [...(conversation[listName] ?? []), userId];
  for (const card of world.state.shares) {
    if (card.kind === 'group' && card.target === String(groupId)) {
      card.left = [...(card.left ?? []), userId];
    }
  }
  const [oldestSeat] = conversation.seats;
  if (oldestSeat && !conversation.seats.some((seat) => seat.admin)) oldestSeat.admin = true;
}

/** Takes a member who deletes the account out of all groups. Their messages stay. */
export function leaveGroups(world: World, member: Account): void {
  for (const chat of world.state.chat.conversations) {
    if (chat.group && seatOf(chat, member.id)) removeMember(world, member, chat.id, member.id);
  }
}

export const messagesOf = (world: World, conversationId: number): Message[] =>
  world.state.chat.messages.filter((message) => message.conversationId === conversationId);

/**
 * Returns whether a member may see a message. In an open discussion, a block hides messages too.
 */
export const isVisibleTo =
  (world: World, conversation: Conversation | undefined, userId: number) =>
  ({ hiddenFor, senderId }: Message): boolean =>
    !hiddenFor.includes(userId) && !(conversation?.open && isBlocked(world, userId, senderId));

/** Returns the messages in a conversation that this member may see. */
export const messagesFor = (world: World, conversation: Conversation, userId: number): Message[] =>
  messagesOf(world, conversation.id).filter(isVisibleTo(world, conversation, userId));

/** Returns the text that lists show for a message, even if the message itself has no text. */
export function summaryOf({ body, attachment, type, meta }: Message): string {
  if (body) return body;
  if (type === 'sticker') return 'Sticker';
  if (!attachment) return text(firstPresent(meta?.title, meta?.name));
  if (attachment.mimeType.startsWith('image/')) return '📷 Photo';
  return attachment.mimeType.startsWith('audio/') ? '🎤 Voice note' : `📎 ${attachment.fileName}`;
}

export function conversationView(world: World, conversation: Conversation, userId: number) {
  const seat = seatOf(conversation, userId);
  const messages = messagesFor(world, conversation, userId);
  const last = messages.at(-1);
  const other = accountById(world, partnerIdIn(conversation, userId));
  return {
    id: conversation.id,
    type: conversation.group ? 'group' : 'direct',
    title: conversation.title || null,
    avatarUrl: null,
    other:
      conversation.group || !other
        ? null
        : { userId: other.id, name: other.name, avatarUrl: other.avatar || null },
    lastBody: last ? (isPlain() ? last.body : summaryOf(last)) : null,
    lastSenderName: last ? nameOf(world, last.senderId) : null,
    lastMessageAt: last ? new Date(last.at).toISOString() : null,
    unread: messages.filter(({ id, senderId }) => id > (seat?.readUpTo ?? 0) && senderId !== userId)
      .length,
    isMuted: seat?.muted ?? false,
    isArchived: seat?.archived ?? false,
    memberCount: conversation.seats.length,
  };
}

/**
 * Returns the member's conversations, newest first. Direct chats are left out if they have no
 * messages yet, or if there is a block.
 */
export function listConversations(world: World, userId: number, isArchived: boolean) {
  return world.state.chat.conversations
    .filter((one) => seatOf(one, userId)?.archived === isArchived && !isPendingFor(one, userId))
    .filter((one) => one.group || !hasBlockBetween(world, userId, partnerIdIn(one, userId)))
    .map((one) => ({ at: one.createdAt, view: conversationView(world, one, userId) }))
    .filter(({ view }) => view.type === 'group' || view.lastMessageAt)
    .map(({ at, view }) => ({ at: view.lastMessageAt ? Date.parse(view.lastMessageAt) : at, view }))
    .sort((a, b) => b.at - a.at)
    .map(({ view }) => view);
}

export function memberViews(world: World, userId: number, conversationId: number) {
  const { conversation } = requireSeat(world, conversationId, userId);
  const writers = new Set(messagesFor(world, conversation, userId).map((one) => one.senderId));
  // Members who hide stay hidden in an open discussion too, unless they write in it.
  const isShown = (other: number) =>
    !conversation.open || writers.has(other) || maySee(world, other, userId);
  return conversation.seats.flatMap((seat) => {
    const account = accountById(world, seat.userId);
    if (!account || !isShown(seat.userId)) return [];
    const { id: memberId, name, username, avatar } = account;
    const role = seat.admin ? 'admin' : 'member';
    return [{ userId: memberId, name, username, avatarUrl: avatar || null, role }];
  });
}
