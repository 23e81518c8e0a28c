/*
 * Handles the people side of chat: whom a member can write to, who asks to write to them, whom
 * they block or report, and how they find others. The functions take the world and the caller's
 * id, work directly on the shared chat state, and throw a `Refusal` for a call that can't be
 * granted. A request is no record of its own but a mark on a conversation, so listing and
 * answering use the same check. None of them calls `world.save` itself.
 */
import { accountById, nameOf } from '@/local-server/areas/accounts';
import {
  discoverableMembers,
  limitLookups,
  publicDetails,
} from '@/local-server/areas/people/members';
import { addReport } from '@/local-server/areas/reports';
import { choiceParam, idParam, requiredText, textParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import { digest } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { toNumericId, type Wire } from '@/utils/json';
import { kenyanPhone } from '@/utils/phone';
import { isBlocked } from './blocks';
import { messagesOf, partnerIdIn, seatOf, summaryOf } from './conversations';
import { visibleMessage } from './messages';
import type { Conversation } from './state';

const MAX_PEOPLE = 60;
const MAX_MATCHES = 20;

/**
 * Returns the people with whom the member can chat, those online first. A long list leaves out
 * strangers, but never people whom the member knows.
 */
export function contactsOf(world: World, userId: number) {
  // A chat that is still an unanswered request counts too, so its partner isn't treated as a
  // stranger.
  const chats = world.state.chat.conversations.filter((one) => !one.group && seatOf(one, userId));
  const partnerIds = new Set(chats.map((one) => partnerIdIn(one, userId)));
  const members = discoverableMembers(world, userId)
    .map((account) => {
      const { id, name, username, avatar } = account;
      // `online` needs a default: `Number(undefined)` is NaN, and the sort below would then
      // compare by name alone.
      const { city, online = false } = publicDetails(world, account);
      const handle = city ? `@${username} · ${city}` : `@${username}`;
      const person = { userId: id, name, username, avatarUrl: avatar || null, online };
      return { ...person, ...extraFields({ handle }) };
    })
    .sort((a, b) => Number(b.online) - Number(a.online) || a.name.localeCompare(b.name));
  const strangers = members.filter((one) => !partnerIds.has(one.userId));
  // With 45 partners, the first 15 strangers stay and the rest are surplus. With 70, the limit
  // would be -10, which `slice` counts from the end, so `Math.max` makes it 0 and all strangers
  // go.
  const surplusStrangers = new Set(strangers.slice(Math.max(0, MAX_PEOPLE - partnerIds.size)));
  // Filtering the sorted list, instead of joining partners and strangers, keeps the order by
  // online state and name.
  return members.filter((one) => !surplusStrangers.has(one));
}

/**
 * A declined request stays on the conversation but no longer waits. A request also disappears
 * while there is a block, or once its sender has deleted the account.
 */
const isWaitingRequest = (world: World, userId: number) => (conversation: Conversation) =>
  conversation.request?.to === userId &&
  !conversation.request.declined &&
  !isBlocked(world, userId, partnerIdIn(conversation, userId));

/** Returns first messages from people with whom the member has no conversation yet. */
export function requestsFor(world: World, userId: number) {
  const waitingRequests = world.state.chat.conversations.filter(isWaitingRequest(world, userId));
  // Sorting in place is harmless here, because `filter` has already made a new array and the
  // stored order stays as it was.
  const newestFirst = waitingRequests.sort((a, b) => b.createdAt - a.createdAt);
  return newestFirst.flatMap((conversation) => {
    // Opening a direct chat creates the conversation before anything is written, so a request can
    // still be empty. It is left out until it has a message.
    const [first] = messagesOf(world, conversation.id);
    if (!first) return [];
    const sender = accountById(world, first.senderId);
    return [
      {
        id: conversation.id,
        senderId: first.senderId,
        senderName: nameOf(world, first.senderId),
        senderUsername: sender?.username || null,
        senderAvatarUrl: sender?.avatar || null,
        preview: first.body,
        createdAt: new Date(first.at).toISOString(),
      },
    ];
  });
}

/**
 * Checks again that the request is waiting, since it may have been answered or blocked after the
 * phone listed it. An unknown id gets the same refusal.
 */
export function answerRequest(world: World, userId: number, id: number, isAccepted: boolean) {
  const conversation = world.state.chat.conversations.find((one) => one.id === id);
  if (!conversation || !isWaitingRequest(world, userId)(conversation)) {
    throw new Refusal('not_found', 'This request is no longer available.');
  }
  // Without the mark, this is an ordinary chat. A declined one keeps it, so the chat stays out of
  // this member's list and `refuseUnwelcome` turns the sender away.
  if (isAccepted) delete conversation.request;
  else conversation.request = { to: userId, declined: true };
  return { conversationId: isAccepted ? id : null };
}

/**
 * Blocking twice leaves one entry. A block by the other member is a separate entry, and this one
 * is added beside it.
 */
export function blockMember(world: World, userId: number, otherId: number): void {
  if (otherId === userId || !accountById(world, otherId)) {
    throw new Refusal('not_found', 'That member could not be found.');
  }
  const { blocks } = world.state.chat;
  if (!blocks.some((one) => one.by === userId && one.who === otherId)) {
    blocks.push({ by: userId, who: otherId });
  }
}

/**
 * Removes only the caller's own entry. If members 11 and 12 have blocked each other and 11
 * unblocks, the entry of 12 remains and still keeps both apart. Unblocking somebody who isn't
 * blocked changes nothing.
 */
export function unblockMember(world: World, userId: number, otherId: number): void {
  const { chat } = world.state;
  chat.blocks = chat.blocks.filter((one) => one.by !== userId || one.who !== otherId);
}

/**
 * Lists only the member's own blocks, so it doesn't reveal who has blocked them.
 */
export const blockedIdsOf = (world: World, userId: number): number[] =>
  world.state.chat.blocks.filter(({ by }) => by === userId).map(({ who }) => who);

/** Reports a message or a sticker. `subjectId` is the id of the message in both cases. */
export function reportMessage(world: World, userId: number, body: Wire) {
  const kind = choiceParam(body, 'subjectType', ['message', 'sticker'] as const);
  const subjectId = toNumericId(body.subjectId);
  const { message } = visibleMessage(world, userId, subjectId);
  // The reported member is taken from the stored message, not from the request, so the caller
  // can't name somebody else.
  const { senderId } = message;
  const reason = textParam(body, 'reason', 1_000);
  const words = summaryOf(message);
  return addReport(world, { by: userId, kind, subjectId, about: senderId, words, reason });
}

/** Reports a member. The backend's own route also accepts reports about other things. */
export function reportMember(world: World, userId: number, params: Wire): void {
  const subjectId = idParam(params, 'target_id');
  if (params.target_model !== 'res.users' || !accountById(world, subjectId)) {
    throw new Refusal('not_found', 'That member could not be found.');
  }
  const reason = textParam(params, 'reason', 1_000);
  addReport(world, { by: userId, kind: 'member', subjectId, about: subjectId, words: '', reason });
}

/** Registers a phone for push notifications. It belongs to the member who registered it last. */
export function registerDevice(world: World, userId: number, body: Wire): void {
  // The key is a digest of the token, so the same phone finds its old entry and overwrites the
  // owner. A member can have several phones.
  world.state.chat.devices[digest(requiredText(body, 'token', 500))] = userId;
}

/**
 * Finds members by name, username, or a complete phone number or email address. Returns a phone
 * number only to members who searched for it.
 */
export function findMembers(world: World, userId: number, query: string) {
  const lowerQuery = query.toLowerCase().replace(/^@/, '');
  const phone = kenyanPhone(query);
  if (lowerQuery.length < 2) return [];
  if (phone || lowerQuery.includes('@')) limitLookups(world, userId);
  // Names and usernames match on a part, but an email address or phone number must match
  // completely, so that typing a fragment doesn't reveal whose it is.
  return discoverableMembers(world, userId)
    .filter(
      (account) =>
        (phone && account.phone === phone) ||
        account.email.toLowerCase() === lowerQuery ||
        [account.name, account.username].some((text) => text.toLowerCase().includes(lowerQuery)),
    )
    .slice(0, MAX_MATCHES)
    .map(({ id, name, username, phone: memberPhone }) => ({
      id,
      user_id: id,
      name,
      handle: username && `@${username}`,
      ...(phone && memberPhone === phone && { phone: memberPhone }),
    }));
}
