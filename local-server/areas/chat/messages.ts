/*
 * Stores, changes and shows chat messages, and tells the members' phones about it. What a phone
 * sends becomes a `Draft` in `draftFrom`; `sendMessage` stores and saves it, then pushes a
 * separate `messageView` to each recipient. Other functions reach a conversation or message
 * through `requireSeat` or `visibleMessage`, which throw if the caller has no access. Read and
 * delivered marks are kept on the seats, not on the messages, and `statusOf` derives the ticks
 * from them. Ids must rise with time, since paging and both marks compare them by size.
 */
import { accountById, nameOf } from '@/local-server/areas/accounts';
import { newId } from '@/local-server/kernel/ids';
import { idParam, requiredText, textParam } from '@/local-server/kernel/params';
import { pictureIn } from '@/local-server/kernel/pictures';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { isRecord, text, toNumericId, type Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { isBlocked } from './blocks';
import {
  audienceOf,
  isPendingFor,
  isVisibleTo,
  messagesFor,
  messagesOf,
  partnerIdIn,
  requireSeat,
  seatOf,
} from './conversations';
import { deleteUnusedFile } from './files';
import { joinByCard } from './invitations';
import type { Conversation, Draft, Message, MessageKind } from './state';
import { isSticker } from './stickers';

/**
 * Counted in characters of the JSON text, not in bytes.
 */
const MAX_META_LENGTH = 8_000;
/** What members can send themselves. Only the service creates the other kinds. */
const SENDABLE_KINDS: MessageKind[] = ['text', 'sticker', 'share'];

/** A reaction must be an emoji, not words. */
const LETTER_OR_DIGIT = /[\p{L}\p{N}]/u;

/**
 * Looks at direct chats only, since a group has no single partner to compare with. In a group,
 * this check lets both sides of a block write.
 */
function refuseBlocked(world: World, conversation: Conversation, userId: number): void {
  if (!conversation.group && isBlocked(world, userId, partnerIdIn(conversation, userId))) {
    throw new Refusal('blocked', 'You can no longer send messages in this chat.');
  }
}

/**
 * Gives one entry for each emoji, in the order of first use, as a `Set` keeps insertion order. If
 * 11 and 14 reacted with 👍 and 12 with 🎉, member 12 gets 👍 with count 2 and `mine` false, then 🎉
 * with count 1 and `mine` true.
 */
function reactionsFor({ reactions }: Message, userId: number) {
  return [...new Set(reactions.map(({ emoji }) => emoji))].map((emoji) => {
    const sameReactions = reactions.filter((reaction) => reaction.emoji === emoji);
    const isOwn = sameReactions.some((reaction) => reaction.userId === userId);
    return { emoji, count: sameReactions.length, mine: isOwn };
  });
}

/**
 * The slowest member decides. For message 40, if one seat has read up to 45 and another has read
 * up to 38 but received up to 40, the result is 'delivered'.
 */
function statusOf(world: World, message: Message): string {
  const conversation = world.state.chat.conversations.find(
    (one) => one.id === message.conversationId,
  );
  const otherSeats = conversation?.seats.filter((seat) => seat.userId !== message.senderId) ?? [];
  // `every` is true for an empty list, so a sender who is alone would otherwise see 'read'.
  if (!otherSeats.length) return 'sent';
  if (otherSeats.every((seat) => seat.readUpTo >= message.id)) return 'read';
  return otherSeats.every((seat) => seat.deliveredUpTo >= message.id) ? 'delivered' : 'sent';
}

/** The fields that only the live copies of a message are sure to have. */
const idsOf = ({ conversationId, clientMessageId }: Message) => ({
  conversationId,
  clientMessageId,
});

/**
 * The status, the quote and `mine` depend on `userId`, so a view made for one member must not be
 * sent to another.
 */
export function messageView(world: World, message: Message, userId: number) {
  const { id, conversationId, senderId, type, body, meta, at } = message;
  const { conversations, messages } = world.state.chat;
  const conversation = conversations.find((one) => one.id === conversationId);
  const source = messages.find((one) => one.id === message.replyToId);
  // If the quoted message is gone or this member can't see it, the reply is still shown, just
  // without its quote.
  const quote = source && isVisibleTo(world, conversation, userId)(source) ? source : undefined;
  // Keeps `file`, by which the server finds the stored data, out of the reply. The fallback only
  // gives the destructuring something to work on: without an attachment, the field below is null.
  const { file: _, ...attachment } = message.attachment ?? { file: '' };
  return {
    id,
    ...extraFields(idsOf(message)),
    senderId,
    senderName: nameOf(world, senderId),
    senderAvatarUrl: accountById(world, senderId)?.avatar || null,
    type,
    body,
    meta: meta ?? null,
    attachment: message.attachment ? attachment : null,
    replyTo: quote
      ? {
          id: quote.id,
          body: quote.body,
          senderName: nameOf(world, quote.senderId),
          senderId: quote.senderId,
          type: quote.attachment?.mimeType.startsWith('audio/') ? 'audio' : quote.type,
        }
      : null,
    createdAt: new Date(at).toISOString(),
    status: senderId === userId ? statusOf(world, message) : null,
    reactions: reactionsFor(message, userId),
  };
}

/**
 * Adds a message to its conversation, and sends it to the members once it is saved: a message that
 * somebody has seen must not be lost. A repeated draft returns the first message.
 */
export async function sendMessage(world: World, sender: Account, draft: Draft): Promise<Message> {
  // Comes before the search for a repeat, so a member without a seat is refused even if the draft
  // was stored earlier.
  const { conversation } = requireSeat(world, draft.conversationId, sender.id);
  const existing = messagesOf(world, conversation.id).find(
    ({ senderId, clientMessageId }) =>
      senderId === sender.id && clientMessageId === draft.clientMessageId,
  );
  if (existing && !isPlain()) {
    // Nothing has changed here, but the first attempt may still be waiting for its save, and
    // returning the message tells the phone that it is stored.
    await world.save();
    return existing;
  }
  refuseBlocked(world, conversation, sender.id);
  // A reply to a message that is gone, or that belongs to another conversation, is sent without
  // the quote and not refused.
  const canQuote = messagesOf(world, conversation.id).some(({ id }) => id === draft.replyToId);
  // The draft is spread first, so that the id, the sender and the time set below win over anything
  // it carries.
  const message: Message = {
    ...draft,
    replyToId: canQuote ? draft.replyToId : undefined,
    id: newId(world),
    senderId: sender.id,
    reactions: [],
    hiddenFor: [],
    at: world.now(),
  };
  // There is no `await` between the search for a repeat and this line, so a retry that arrives
  // during the save can already find the message.
  world.state.chat.messages.push(message);
  // Answering a request accepts it.
  if (isPendingFor(conversation, sender.id)) delete conversation.request;
  await world.save();
  // The sender gets a copy too, for their other connections. The audience is worked out after the
  // save, so it reflects changes made during the wait.
  for (const userId of [sender.id, ...audienceOf(world, conversation, sender.id)]) {
    const copy = {
      ...messageView(world, message, userId),
      ...idsOf(message),
      messageId: message.id,
    };
    world.push(userId, 'chat:message:new', copy);
  }
  return message;
}

/** Reads a message that a phone has sent over the live connection. */
export function draftFrom(world: World, payload: Wire): Draft {
  // Looking the kind up, in place of a cast, narrows the type and also refuses kinds such as
  // 'gift' and 'system'.
  const type = SENDABLE_KINDS.find((kind) => kind === payload.type);
  if (!type) throw new Refusal('invalid_params', 'That kind of message is not known.');
  const meta = isRecord(payload.meta) ? payload.meta : undefined;
  // `JSON.stringify(undefined)` returns undefined, which has no length, hence the empty object.
  if (JSON.stringify(meta ?? {}).length > MAX_META_LENGTH) {
    throw new Refusal('too_long', 'That is too large to send.');
  }
  const body = textParam(payload, 'body', MAX_LENGTHS.message);
  // A text needs a body. Stickers and shares need `meta` instead, and their body may be empty.
  if (type === 'text' ? !body : !meta) {
    throw new Refusal('invalid_params', 'There is nothing to send.');
  }
  if (type === 'sticker' && !isSticker(world, meta?.image_url)) {
    throw new Refusal('not_found', 'This sticker is no longer available.');
  }
  return {
    conversationId: toNumericId(payload.conversationId),
    clientMessageId: requiredText(payload, 'clientMessageId', 100),
    type,
    body,
    meta: type === 'share' ? { ...meta, imageUrl: pictureIn(text(meta?.imageUrl)) } : meta,
    replyToId: idParam(payload, 'replyToId') || undefined,
  };
}

/** Returns a page of messages, newest first, and where the next older page starts. */
export async function messagePage(
  world: World,
  userId: number,
  conversationId: number,
  beforeId: number | undefined,
  limit: number,
) {
  // Has to come before the seat check, because a card may give the member their seat at this
  // moment.
  joinByCard(world, conversationId, userId);
  const { conversation } = requireSeat(world, conversationId, userId);
  // `beforeId` itself is left out, so a phone can pass back the last id it got.
  const older = messagesFor(world, conversation, userId).filter(
    (message) => !beforeId || message.id < beforeId,
  );
  // Takes the newest end of the list. With ids 1 to 5 and a limit of 2, the pages are 5 and 4,
  // then 3 and 2, then 1, with `nextBefore` 4, 2 and null. The limit must be at least 1, as
  // `slice(-0)` returns the whole list.
  const messages = older.slice(-limit).reverse();
  const data = messages.map((message) => messageView(world, message, userId));
  // The route doesn't save after a GET, so a seat gained through `joinByCard` has to be saved
  // here.
  await world.save();
  return { data, meta: { nextBefore: older.length > messages.length ? data.at(-1)?.id : null } };
}

/** Returns a message with its conversation. Throws if the caller can't see it. */
export function visibleMessage(world: World, userId: number, id: number) {
  const message = world.state.chat.messages.find((one) => one.id === id);
  const conversation = message && requireSeat(world, message.conversationId, userId).conversation;
  // A message that `messagesFor` leaves out is refused in the same words as one that doesn't
  // exist.
  if (!conversation || !messagesFor(world, conversation, userId).includes(message)) {
    throw new Refusal('not_found', 'This message is no longer available.');
  }
  return { message, conversation };
}

/**
 * Returns up to which message everyone but the sender has read. In a group, the ticks wait for the
 * last reader.
 */
const readByAllUpTo = ({ seats }: Conversation, senderId: number): number =>
  Math.min(...seats.filter((seat) => seat.userId !== senderId).map((seat) => seat.readUpTo));

export function markRead(world: World, userId: number, conversationId: number): void {
  const { conversation, seat } = requireSeat(world, conversationId, userId);
  const upTo = messagesOf(world, conversationId).at(-1)?.id ?? 0;
  // Also keeps the mark from going back after the newest messages have been deleted.
  if (upTo <= seat.readUpTo) return;
  // Don't send this to the reader: phones take it to mean that the others have read the messages.
  const otherIds = audienceOf(world, conversation, userId);
  // Must be taken before the seat changes. Say A has read up to 12, B up to 10 and C up to 7: when
  // C reads up to 12, the value for A goes from 7 to 10 and the one for B from 7 to 12, so each is
  // told a different number.
  const before = otherIds.map((other) => readByAllUpTo(conversation, other));
  seat.readUpTo = upTo;
  seat.deliveredUpTo = upTo;
  for (const [index, other] of otherIds.entries()) {
    const readUpTo = readByAllUpTo(conversation, other);
    if (readUpTo === before[index]) continue;
    world.push(other, 'chat:message:read', { conversationId, upTo: readUpTo });
  }
}

export function markDelivered(world: World, userId: number, messageId: number): void {
  const { message, conversation } = visibleMessage(world, userId, messageId);
  const seat = seatOf(conversation, userId);
  // Phones may report a message twice, or an older one after a newer one. The mark never goes back
  // here.
  if (!seat || message.senderId === userId || seat.deliveredUpTo >= messageId) return;
  seat.deliveredUpTo = messageId;
  // The mark is kept even if the sender is not in the audience, but then they aren't told.
  if (!audienceOf(world, conversation, userId).includes(message.senderId)) return;
  // In a group, the sender hears nothing until the last member has the message.
  if (statusOf(world, message) === 'sent') return;
  const payload = { conversationId: conversation.id, messageId };
  world.push(message.senderId, 'chat:message:delivered', payload);
}

/**
 * Nothing is stored, so a member without a connection just misses it. The payload names the
 * conversation but not who writes.
 */
export function announceTyping(
  world: World,
  userId: number,
  conversationId: number,
  isOn: boolean,
): void {
  const { conversation } = requireSeat(world, conversationId, userId);
  for (const other of audienceOf(world, conversation, userId)) {
    world.push(other, isOn ? 'chat:typing:start' : 'chat:typing:stop', { conversationId });
  }
}

/** Sets a member's only reaction. The same emoji again removes it, and another one replaces it. */
export function toggleReaction(world: World, userId: number, id: number, emoji: string) {
  const { message, conversation } = visibleMessage(world, userId, id);
  if (LETTER_OR_DIGIT.test(emoji)) throw new Refusal('invalid_params', 'That is not an emoji.');
  refuseBlocked(world, conversation, userId);
  const previous = message.reactions.find((reaction) => reaction.userId === userId);
  // The old reaction goes in either case, and the next line adds one only if the emoji differs.
  // For a first reaction, `previous` is undefined and nothing is filtered out.
  message.reactions = message.reactions.filter((reaction) => reaction !== previous);
  if (previous?.emoji !== emoji) message.reactions.push({ userId, emoji });
  return { reactions: reactionsFor(message, userId) };
}

/**
 * The message stays in the state for the others. This doesn't save: the route does so afterwards.
 */
export function hideMessage(world: World, userId: number, id: number): void {
  visibleMessage(world, userId, id).message.hiddenFor.push(userId);
}

export async function deleteForEveryone(world: World, userId: number, id: number): Promise<void> {
  const { message, conversation } = visibleMessage(world, userId, id);
  if (message.senderId !== userId) {
    throw new Refusal('forbidden', 'You can only delete your own messages for everyone.');
  }
  world.state.chat.messages = world.state.chat.messages.filter((one) => one !== message);
  // Saved before the file goes: if the server stops in between, a file is left over, but no stored
  // message lacks its file.
  await world.save();
  if (message.attachment) await deleteUnusedFile(world, message.attachment.file);
  // Goes to each seat, including the caller's, so that their other phones drop the message too.
  for (const { userId: memberId } of conversation.seats) {
    const payload = { conversationId: conversation.id, messageId: id };
    world.push(memberId, 'chat:message:deleted', payload);
  }
}

export async function forwardMessage(
  world: World,
  caller: Account,
  id: number,
  conversationId: number,
): Promise<void> {
  const { message } = visibleMessage(world, caller.id, id);
  const { type, body, meta, attachment } = message;
  if (type === 'gift' || type === 'system') {
    throw new Refusal('invalid_params', 'This message cannot be forwarded.');
  }
  // Attachments are looked up by id, so the copy needs its own. It still shares `file` with the
  // original, so deleting one message must not take the file from the other.
  const copy = attachment && { ...attachment, id: newId(world) };
  // New for each call, so forwarding a message twice stores two copies: `sendMessage` doesn't take
  // the second for a repeat.
  const clientMessageId = `forward-${newId(world)}`;
  // The usual checks of seat and block apply to the target chat. `replyToId` is left out, as the
  // quoted message belongs to the source.
  await sendMessage(world, caller, {
    conversationId,
    clientMessageId,
    type,
    body,
    meta,
    attachment: copy,
  });
}
