/*
 * Keeps the channels between members, direct ones and groups, with their messages, read markers
 * and typing signals. A channel has a seat for each member, which holds how far they have read and
 * when they stop typing. Callers get a channel from requireSeat or openDirectChannel, then pass it
 * on to send or read. Sending either notifies the other members or, for a seeded member, sets a
 * time at which answerMessages writes back. An empty title marks a direct channel throughout.
 */
import { accountById } from '@/local-server/areas/accounts';
import { isBot } from '@/local-server/areas/accounts/seeds';
import { hasBlockBetween, isBlocked } from '@/local-server/areas/chat/blocks';
import { refuseUnwelcome } from '@/local-server/areas/chat/conversations';
import { markRead, notifyOnce } from '@/local-server/areas/notifications';
import { publicDetails, reachableMember } from '@/local-server/areas/people/members';
import { kenyanClock, kenyanDay } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { roundedAgo } from '@/utils/dates';
import type { Channel, DirectMessage, Seat } from './state';

/** How long a member counts as writing. Phones repeat the signal well before this ends. */
const TYPING_MS = 6_000;
/**
 * How long after a message a seeded member answers.
 */
const ANSWER_MS = 6_000;
/**
 * The last part of that wait, in which the member seems to write. For a message at 0 s, typing
 * shows after 2 s and the answer is due at 6 s.
 */
const BOT_TYPES_MS = 4_000;
/** A thread has no pages, so it only shows the last messages. */
const MAX_SHOWN = 200;

const ANSWERS = [
  'Sawa 👍',
  'Haha, that is so true 😄',
  'Let me finish this round, then I will write to you.',
  'Poa! Are you in the pool on Friday?',
];

const seatOf = ({ places }: Channel, userId: number): Seat | undefined =>
  places.find((seat) => seat.userId === userId);

/**
 * Messages are added at the end, so the last one is the latest. Read markers compare ids, so a
 * later message must have a higher id.
 */
const messagesOf = (world: World, { id }: Channel): DirectMessage[] =>
  world.state.directMessages.list.filter(({ channelId }) => channelId === id);

/**
 * Returns a channel and the caller's seat in it. Throws for everyone else, as if it didn't exist.
 */
export function requireSeat(world: World, channelId: number, userId: number) {
  const channel = world.state.directMessages.channels.find((one) => one.id === channelId);
  const seat = channel && seatOf(channel, userId);
  if (!seat) throw new Refusal('not_found', 'This conversation is not available.');
  return { channel, seat };
}

/**
 * Returns 0 for a group, and for a channel with no one else in it. Callers use this as "no
 * partner".
 */
const partnerIdIn = ({ title, places }: Channel, userId: number): number =>
  title ? 0 : (places.find((seat) => seat.userId !== userId)?.userId ?? 0);

/**
 * Finds the channel whichever of the two members opened it. Groups never match, even with just
 * these two in them.
 */
export const directWith = (world: World, userId: number, partnerId: number): Channel | undefined =>
  world.state.directMessages.channels.find(
    (channel) =>
      !channel.title && seatOf(channel, userId) && partnerIdIn(channel, userId) === partnerId,
  );

/** Returns the direct channel of two members, and creates it if there is none. */
export function openDirectChannel(world: World, userId: number, partnerId: number): Channel {
  // Writing to oneself gets the same refusal as a member who can't be reached.
  const partner = partnerId === userId ? undefined : reachableMember(world, partnerId, userId);
  if (!partner) throw new Refusal('not_found', 'That member could not be found.');
  const existing = directWith(world, userId, partnerId);
  if (existing) return existing;
  // Checked only for a new channel. Members who already have one got it back above.
  refuseUnwelcome(world, partnerId, userId);
  const places = [userId, partnerId].map((id) => ({ userId: id, readUpTo: 0 }));
  const channel = { id: newId(world), title: '', places };
  world.state.directMessages.channels.push(channel);
  return channel;
}

/**
 * Doesn't check that the sender has a seat, so callers must do that first, for example with
 * requireSeat.
 */
export function sendDirectMessage(
  world: World,
  { id: senderId }: Account,
  channel: Channel,
  body: string,
): void {
  const partnerId = partnerIdIn(channel, senderId);
  // Applies to direct channels only, as the partner id is 0 in a group.
  if (partnerId && isBlocked(world, senderId, partnerId)) {
    throw new Refusal('blocked', 'You can no longer send messages in this chat.');
  }
  const at = world.now();
  const id = newId(world);
  world.state.directMessages.list.push({ id, channelId: channel.id, senderId, body, at });
  // The message has arrived, so its sender no longer counts as writing.
  delete seatOf(channel, senderId)?.typingUntil;
  for (const seat of channel.places) {
    if (seat.userId === senderId) continue;
    // Seeded members answer in direct channels but stay silent in groups. An answer that is
    // already due keeps its time, so messages at 0 s and 3 s get one answer, at 6 s.
    if (!isBot(seat.userId)) notifyOfMessages(world, channel, seat);
    else if (partnerId) seat.answersAt ??= at + ANSWER_MS;
  }
}

/**
 * Also serves as the key of the notice: readMessages builds the same title to mark it as read. A
 * change to the wording must stay shared by both.
 */
const noticeTitle = (world: World, channel: Channel, userId: number): string =>
  `New messages from ${channel.title || accountById(world, partnerIdIn(channel, userId))?.name}`;

/** Notifies a member once, until they have read the messages: no tab and no badge shows them. */
function notifyOfMessages(world: World, channel: Channel, { userId }: Seat): void {
  const title = noticeTitle(world, channel, userId);
  notifyOnce(world, userId, 'answer', title, '', { url: '/messages' });
}

/** Makes seeded members without a login answer their messages. */
export function answerMessages(world: World): void {
  for (const channel of world.state.directMessages.channels) {
    for (const seat of channel.places) {
      if (!seat.answersAt || seat.answersAt > world.now()) continue;
      // Cleared before the checks below, so a missing account or a block ends this answer instead
      // of trying it again on each run.
      delete seat.answersAt;
      const account = accountById(world, seat.userId);
      if (!account) continue;
      const messages = messagesOf(world, channel);
      // Marks the messages as read before the answer is written, as a person would.
      seat.readUpTo = messages.at(-1)?.id ?? 0;
      // sendDirectMessage would throw here, and the remaining channels would get no answers in
      // this run.
      if (isBlocked(world, account.id, partnerIdIn(channel, account.id))) continue;
      // The number of messages picks the answer, so they take turns: with 5 messages, 5 % 4 is 1,
      // the second answer.
      sendDirectMessage(world, account, channel, ANSWERS[messages.length % ANSWERS.length] ?? '');
    }
  }
}

/** "14:05", and on another day "5 Jan, 14:05" */
function timeOf(at: number, now: number): string {
  // Relies on the comma in the clock text: in "5 Jan, 14:05" it is at index 5, so the time starts
  // at 7.
  const time = kenyanClock(at);
  return kenyanDay(at) === kenyanDay(now) ? time.slice(time.indexOf(', ') + 2) : time;
}

/** Returns the messages that the caller doesn't have yet, and marks them as read. */
export function readMessages(world: World, channel: Channel, userId: number, afterId = 0) {
  const newMessages = messagesOf(world, channel).filter(({ id }) => id > afterId);
  const seat = seatOf(channel, userId);
  // Never moves the marker back. With no new messages the second value is 0, and the old marker
  // stays.
  if (seat) seat.readUpTo = Math.max(seat.readUpTo, newMessages.at(-1)?.id ?? 0);
  // Lets the next message notify this member again.
  markRead(world, userId, noticeTitle(world, channel, userId));
  const otherSeats = channel.places.filter((other) => other !== seat);
  // Cuts the list after the marker has moved. Of 250 new messages the last 200 are returned, but
  // all 250 count as read.
  return newMessages.slice(-MAX_SHOWN).map(({ id, senderId, body, at }) => ({
    id,
    body,
    is_mine: senderId === userId,
    time: timeOf(at, world.now()),
    is_read: otherSeats.every(({ readUpTo }) => readUpTo >= id),
  }));
}

/** Returns up to which message everyone else has read. */
export const readByOthersUpTo = ({ places }: Channel, userId: number): number =>
  Math.min(...places.filter((seat) => seat.userId !== userId).map(({ readUpTo }) => readUpTo));

/**
 * A partner whom this member can't reach shows as offline.
 */
export const isOnline = (world: World, userId: number, partnerId: number): boolean => {
  const partner = reachableMember(world, partnerId, userId);
  return Boolean(partner && publicDetails(world, partner).online);
};

/** Returns the names of the members who are writing now. */
export function typingNamesIn(world: World, channel: Channel, userId: number): string[] {
  const now = world.now();
  return channel.places.flatMap(({ userId: id, typingUntil = 0, answersAt = 0 }) => {
    // The first part is for people, who send a signal. The second is for seeded members, whose
    // typing follows from the time of their answer.
    const isTyping = typingUntil > now || (answersAt > now && answersAt < now + BOT_TYPES_MS);
    const account = isTyping && id !== userId && reachableMember(world, id, userId);
    return account ? [account.name] : [];
  });
}

/**
 * Changes the seat itself, so it must be the one stored in the channel, not a copy. Each signal
 * starts the time again.
 */
export function markTyping(world: World, seat: Seat): void {
  seat.typingUntil = world.now() + TYPING_MS;
}

export function leaveChannel(world: World, id: number, userId: number): void {
  const { channel } = requireSeat(world, id, userId);
  if (!channel.title) throw new Refusal('invalid_params', 'This is not a group.');
  // The member's messages stay in the group for the others.
  channel.places = channel.places.filter((seat) => seat.userId !== userId);
}

function rowOf(world: World, channel: Channel, userId: number) {
  // The row takes the last message, its age and the unread count from this one list. A member's
  // own messages never count as unread.
  const messages = messagesOf(world, channel);
  const last = messages.at(-1);
  const partner = accountById(world, partnerIdIn(channel, userId));
  const { readUpTo = 0, pinned = false } = seatOf(channel, userId) ?? {};
  return {
    channel_id: channel.id,
    is_group: channel.title !== '',
    is_pinned: pinned,
    last_message: last?.body ?? '',
    time_ago: last ? roundedAgo(last.at, world.now()) : '',
    unread_count: messages.filter((one) => one.id > readUpTo && one.senderId !== userId).length,
    partner_id: partner?.id,
    partner_name: partner?.name,
    name: channel.title,
    is_online: partner !== undefined && isOnline(world, userId, partner.id),
  };
}

/** Returns the member's conversations, latest first. A block hides a direct conversation. */
export function conversationsOf(world: World, userId: number) {
  // Gives 0 for a channel without messages. That hides a direct channel nobody has written in,
  // while an empty group stays and sorts last.
  const latestTime = (channel: Channel) => messagesOf(world, channel).at(-1)?.at ?? 0;
  // The filters return a new array, so sorting doesn't change the order of the stored channels.
  return world.state.directMessages.channels
    .filter((channel) => seatOf(channel, userId))
    .filter((channel) => channel.title || latestTime(channel) > 0)
    .filter((channel) => !hasBlockBetween(world, userId, partnerIdIn(channel, userId)))
    .sort((a, b) => latestTime(b) - latestTime(a))
    .map((channel) => rowOf(world, channel, userId));
}
