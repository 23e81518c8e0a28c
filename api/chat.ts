import { postForm } from '@/platform/formFile';
import { dropFilesOfOthers } from '@/platform/memberFiles';
import { registerForPushNotifications } from '@/platform/notifications';
import { BACKEND_ORIGIN } from '@/platform/settings';
import { systemVersion } from '@/platform/systemVersion';
import type { LocalFile } from '@/platform/types';
import { mayBeDone, Unconfirmed } from '@/utils/failure';
import { isRecord, list, number, readJson, record, records, text, type Wire } from '@/utils/json';
import { Refused } from '@/utils/reply';
import { toPathSegment } from '@/utils/url';
import { withTimeout } from '@/utils/withTimeout';
import { account, forThisAccount } from './account';
import { api } from './backend';
import {
  anyId,
  flag,
  maybeFlag,
  maybeNumberFrom,
  maybeTextFrom,
  media,
  nested,
  numberFrom,
  recordOf,
  textFrom,
} from './fields';
import { mediaUrl as absoluteUrl } from './media';
import type { Id } from './methods/route';
import {
  CONNECTION_LOST,
  currentIdempotencyKey,
  idempotencyHeader,
  LONG_TIMEOUT_MS,
  lostReplyError,
  request,
  SHORT_TIMEOUT_MS,
  SOMETHING_WRONG,
  TOO_LARGE,
  withIdempotencyKey,
} from './request';

export { absoluteUrl };

/** The client of the chat service, which runs beside the backend and has its own data and token. */

export interface ChatIdentity {
  token: string;
  userId: number;
  /** Seconds. */
  expiresIn: number;
}

/** Fields without a value are missing in these records. */
export type Conversation = ReturnType<typeof toConversation>;
export type ChatAttachment = ReturnType<typeof toAttachment>;
export type Reaction = ReturnType<typeof toReaction>;
export type ChatPerson = ReturnType<typeof toPerson>;
export type MessageRequest = ReturnType<typeof toRequest>;
export type GroupMember = ReturnType<typeof toGroupMember>;

const toConversation = recordOf({
  id: anyId('id'),
  /** "group", or any other value for a direct chat. */
  type: maybeTextFrom('type'),
  title: maybeTextFrom('title'),
  avatarUrl: media('avatarUrl'),
  other: nested(
    'other',
    recordOf({
      userId: numberFrom('userId'),
      name: maybeTextFrom('name'),
      avatarUrl: media('avatarUrl'),
    }),
  ),
  lastBody: maybeTextFrom('lastBody'),
  lastSenderName: maybeTextFrom('lastSenderName'),
  lastMessageAt: maybeTextFrom('lastMessageAt'),
  unread: maybeNumberFrom('unread'),
  isMuted: maybeFlag('isMuted'),
  isArchived: maybeFlag('isArchived'),
  memberCount: maybeNumberFrom('memberCount'),
});

export const toAttachment = recordOf({
  id: anyId('id'),
  mimeType: maybeTextFrom('mimeType'),
  fileName: maybeTextFrom('fileName'),
  sizeBytes: maybeNumberFrom('sizeBytes'),
  width: maybeNumberFrom('width'),
  height: maybeNumberFrom('height'),
  durationMs: maybeNumberFrom('durationMs'),
});

export const toReaction = recordOf({
  emoji: textFrom('emoji'),
  count: numberFrom('count'),
  mine: flag('mine'),
});

const toPerson = recordOf({
  userId: numberFrom('userId'),
  name: maybeTextFrom('name'),
  username: maybeTextFrom('username'),
  /** Shows which of two people with the same name this is. */
  handle: ({ handle, username }): string | undefined =>
    text(handle) || (text(username) ? `@${text(username)}` : undefined),
  avatarUrl: media('avatarUrl'),
  online: maybeFlag('online'),
});

const toRequest = recordOf({
  id: anyId('id'),
  senderId: numberFrom('senderId'),
  senderName: maybeTextFrom('senderName'),
  senderUsername: maybeTextFrom('senderUsername'),
  senderAvatarUrl: media('senderAvatarUrl'),
  preview: maybeTextFrom('preview'),
  createdAt: maybeTextFrom('createdAt'),
});

const toGroupMember = recordOf({
  userId: numberFrom('userId'),
  name: maybeTextFrom('name'),
  username: maybeTextFrom('username'),
  avatarUrl: media('avatarUrl'),
  /** "admin" for those who run the group. */
  role: maybeTextFrom('role'),
});

type Maybe<T> = T | null;

/** A message as the server sent it, in a reply or an event. `toBubble` checks its fields. */
export interface ChatMessage {
  id: number;
  /** The id that the sender's app gave the message. */
  clientMessageId?: string;
  senderId?: number;
  senderName?: string;
  senderAvatarUrl?: string;
  type?: string;
  body?: Maybe<string>;
  meta?: Maybe<Wire>;
  attachment?: Maybe<ChatAttachment>;
  replyTo?: Maybe<{
    id: number;
    body?: string;
    senderName?: string;
    senderId?: number;
    type?: string;
  }>;
  replyToId?: Maybe<number>;
  createdAt?: string;
  status?: Maybe<string>;
  reactions?: object[];
}

const toMessage = (data: Wire) =>
  ({ ...data, senderAvatarUrl: absoluteUrl(text(data.senderAvatarUrl)) }) as unknown as ChatMessage;

/** A message that arrives as an event. */
export interface LiveMessage extends ChatMessage {
  messageId: number;
  conversationId: Id;
}

export interface MessagePage {
  /** Oldest first. */
  messages: ChatMessage[];
  nextBefore?: Id;
}

export const SOCKET_URL = BACKEND_ORIGIN;
export const SOCKET_PATH = '/chat-socket';

const DAY_SECONDS = 86_400;
/** A token isn't used in its last minute. */
const SPARE_SECONDS = 60;

let identity: (ChatIdentity & { mintedAt: number; sessionNumber: number }) | undefined;

/** Whether the member has muted a conversation, for those that were in a list. */
const muteStates = new Map<string, boolean>();

export function forgetChatIdentity(): void {
  identity = undefined;
}

account.onChange(() => {
  forgetChatIdentity();
  muteStates.clear();
  // This runs once the next member is known, as that member's files must stay.
  queueMicrotask(() => void dropFilesOfOthers(fileOwner()).catch(() => undefined));
});

/** Returns the name under which the phone stores the signed-in member's files. */
export const fileOwner = (): string => String(account.uid() ?? 0);

/** Returns the member's id in the chat service, if it is known yet. */
export function knownChatUserId(): number | undefined {
  return identity?.sessionNumber === account.sessionNumber() ? identity.userId : undefined;
}

export async function getChatIdentity(force = false): Promise<ChatIdentity> {
  const now = Date.now();
  const isValid =
    identity?.sessionNumber === account.sessionNumber() &&
    now - identity.mintedAt < (identity.expiresIn - SPARE_SECONDS) * 1000;
  if (identity && isValid && !force) return identity;
  const reply = record(await api.chatToken(`android ${systemVersion()}`.trim()));
  const data = record(reply.data ?? record(reply.result).data);
  const token = text(data.chat_token);
  if (!token) throw new Error('Could not obtain a chat token.');
  identity = {
    token,
    userId: number(data.user_id),
    expiresIn: number(data.expires_in) || DAY_SECONDS,
    mintedAt: Date.now(),
    sessionNumber: account.sessionNumber(),
  };
  return identity;
}

interface ChatReply {
  data: unknown;
  meta: unknown;
}

/**
 * Sends a request to the chat service. Throws if the account changes meanwhile. With
 * `SHORT_TIMEOUT_MS`, the request may be sent twice.
 */
export async function callChat(
  method: string,
  path: string,
  body?: object,
  ms = method === 'GET' ? SHORT_TIMEOUT_MS : LONG_TIMEOUT_MS,
): Promise<ChatReply> {
  const isRead = method === 'GET';
  const key = currentIdempotencyKey();
  const send = ({ token }: ChatIdentity) => {
    const headers = {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${token}`,
      // Otherwise the phone caches the messages on disk, where they stay after the member logs out.
      ...(isRead && { 'Cache-Control': 'no-store' }),
    };
    // Otherwise a browser makes a request wait for an earlier one to the same address.
    const cache = isRead ? ({ cache: 'no-store' } as const) : undefined;
    const isRepeatable = ms === SHORT_TIMEOUT_MS;
    const init = {
      method,
      headers,
      isRepeatable,
      ...cache,
      ...(body && { body: JSON.stringify(body) }),
    };
    return forThisAccount(
      withIdempotencyKey(key, () => request(`${BACKEND_ORIGIN}${path}`, init, ms)),
    );
  };
  try {
    const first = await send(await getChatIdentity());
    const response = first.status === 401 ? await send(await getChatIdentity(true)) : first;
    return await payloadOf(response, isRead);
  } catch (error) {
    throw mayBeDone(error) ? lostReplyError(ms === SHORT_TIMEOUT_MS) : error;
  }
}

/** The reasons for a refusal, if the service sends a status but no code. */
const REASON_BY_STATUS = new Map([
  [403, 'forbidden'],
  [404, 'not_found'],
]);

async function payloadOf(response: Response, isRead = false): Promise<ChatReply> {
  const reading = response.text().catch(() => undefined);
  const content = await forThisAccount(withTimeout(reading, SHORT_TIMEOUT_MS, undefined));
  const body = content && readJson(content);
  const { data, meta, error } = record(body);
  // An incomplete reply isn't an empty list, and a proxy's page isn't a reply from the service.
  const isComplete = isRecord(body) || (content === '' && !isRead);
  if (response.ok && isComplete && !error) return { data, meta };
  // Without the service's own `error`, whose code is a text, the reply is from a proxy, and the
  // service may have done the work.
  if (!isRecord(error) || typeof error.code === 'number') {
    throw response.status === 413 ? new Error(TOO_LARGE) : new Unconfirmed(CONNECTION_LOST);
  }
  const { code, message } = error;
  const reason = text(code) || REASON_BY_STATUS.get(response.status);
  const messageText = text(message) || SOMETHING_WRONG;
  throw reason ? new Refused(reason, messageText) : new Error(messageText);
}

/**
 * Returns what the service created. Throws if it is missing from the reply, which is incomplete in
 * that case.
 */
export function requireRecord(data: unknown): Wire {
  if (!isRecord(data)) throw lostReplyError(false);
  return data;
}

const CHAT_PATH = '/api/v1/chat';
const conversationPath = (id: Id) => `${CHAT_PATH}/conversations/${toPathSegment(id)}`;
const messagePath = (id: Id) => `${CHAT_PATH}/messages/${toPathSegment(id)}`;

export async function listConversations(isArchived = false): Promise<Conversation[]> {
  const { data } = await callChat('GET', `${CHAT_PATH}/conversations?archived=${isArchived}`);
  const conversations = records(data).map(toConversation);
  for (const { id, isMuted } of conversations) muteStates.set(String(id), Boolean(isMuted));
  return conversations;
}

export async function isMuted(conversationId: Id): Promise<boolean> {
  const id = String(conversationId);
  if (!muteStates.has(id)) await listConversations();
  if (!muteStates.has(id)) await listConversations(true);
  // If no list has the conversation, don't load the lists again for it.
  if (!muteStates.has(id)) muteStates.set(id, false);
  return muteStates.get(id) === true;
}

export async function openDirect(userId: Id): Promise<Conversation> {
  // The member is waiting, and a second request opens the same chat.
  const { data } = await callChat(
    'POST',
    `${CHAT_PATH}/conversations/direct`,
    { userId },
    SHORT_TIMEOUT_MS,
  );
  return toConversation(requireRecord(data));
}

export async function loadHistory(
  conversationId: Id,
  before?: Id,
  limit = 30,
): Promise<MessagePage> {
  const cursor = before ? `&before=${encodeURIComponent(before)}` : '';
  const path = `${conversationPath(conversationId)}/messages?limit=${limit}${cursor}`;
  const { data, meta } = await callChat('GET', path);
  const messages = records(data).map(toMessage).reverse();
  const nextBefore = record(meta).nextBefore as Id | null | undefined;
  return { messages, nextBefore: nextBefore ?? undefined };
}

interface OutgoingFile extends LocalFile {
  conversationId: Id;
  clientMessageId: string;
  caption?: string;
  durationMs?: number;
}

export async function sendAttachment(file: OutgoingFile): Promise<ChatMessage> {
  const { token } = await getChatIdentity();
  const fields = {
    conversationId: String(file.conversationId),
    clientMessageId: file.clientMessageId,
    ...(file.caption && { caption: file.caption }),
    ...(file.durationMs && { durationMs: String(Math.round(file.durationMs)) }),
  };
  const headers = { Authorization: `Bearer ${token}`, ...idempotencyHeader() };
  const upload = postForm(`${BACKEND_ORIGIN}${CHAT_PATH}/attachments`, headers, fields, file);
  const response = await forThisAccount(
    upload.catch(() => {
      throw new Unconfirmed(CONNECTION_LOST);
    }),
  );
  // The next attempt gets a new token.
  if (response.status === 401) forgetChatIdentity();
  const { data } = await payloadOf(response);
  return toMessage(requireRecord(data));
}

export const attachmentUrl = (id: Id): string =>
  `${BACKEND_ORIGIN}${CHAT_PATH}/attachments/${toPathSegment(id)}`;

export async function attachmentHeaders(): Promise<{ Authorization: string }> {
  const { token } = await getChatIdentity();
  return { Authorization: `Bearer ${token}` };
}

export async function markRead(conversationId: Id): Promise<void> {
  await callChat('POST', `${conversationPath(conversationId)}/read`, undefined, SHORT_TIMEOUT_MS);
}

export async function setArchived(conversationId: Id, isArchived: boolean): Promise<void> {
  await callChat('PATCH', conversationPath(conversationId), { isArchived });
}

export async function setMuted(conversationId: Id, muted: boolean): Promise<void> {
  await callChat('PATCH', conversationPath(conversationId), { isMuted: muted });
  muteStates.set(String(conversationId), muted);
}

export async function listPeople(): Promise<ChatPerson[]> {
  const { data } = await callChat('GET', `${CHAT_PATH}/people`);
  return records(data).map(toPerson);
}

export async function createGroup(title: string, userIds: number[]): Promise<Conversation> {
  const { data } = await callChat('POST', `${CHAT_PATH}/conversations/group`, { title, userIds });
  return toConversation(requireRecord(data));
}

export async function listGroupMembers(conversationId: Id): Promise<GroupMember[]> {
  const { data } = await callChat('GET', `${conversationPath(conversationId)}/members`);
  return records(data).map(toGroupMember);
}

export async function addGroupMembers(conversationId: Id, userIds: number[]): Promise<void> {
  await callChat('POST', `${conversationPath(conversationId)}/members`, { userIds });
}

export async function removeGroupMember(conversationId: Id, userId: Id): Promise<void> {
  await callChat('DELETE', `${conversationPath(conversationId)}/members/${toPathSegment(userId)}`);
}

export async function renameGroup(conversationId: Id, title: string): Promise<void> {
  await callChat('PATCH', `${conversationPath(conversationId)}/title`, { title });
}

export async function listRequests(): Promise<MessageRequest[]> {
  const { data } = await callChat('GET', `${CHAT_PATH}/requests`);
  return records(record(data).requests).map(toRequest);
}

/** Returns the id of the conversation that the request became, if there is one. */
export async function acceptRequest(requestId: Id): Promise<Id | undefined> {
  const { data } = await callChat(
    'POST',
    `${CHAT_PATH}/requests/${toPathSegment(requestId)}/accept`,
  );
  return (record(data).conversationId as Id | null | undefined) ?? undefined;
}

export async function declineRequest(requestId: Id): Promise<void> {
  await callChat('POST', `${CHAT_PATH}/requests/${toPathSegment(requestId)}/decline`);
}

export async function blockUser(userId: Id): Promise<void> {
  await callChat('POST', `${CHAT_PATH}/blocks`, { userId });
}

export async function listBlocks(): Promise<number[]> {
  const { data } = await callChat('GET', `${CHAT_PATH}/blocks`);
  return list(data).map((id) => number(id));
}

export async function unblockUser(userId: Id): Promise<void> {
  await callChat('DELETE', `${CHAT_PATH}/blocks/${toPathSegment(Number(userId))}`);
}

/** Returns the message's reactions after the change. */
export async function reactToMessage(messageId: Id, emoji: string): Promise<Reaction[]> {
  const { data } = await callChat('POST', `${messagePath(messageId)}/react`, { emoji });
  return records(record(data).reactions).map(toReaction);
}

/** Hides a message for this member only. */
export async function hideMessage(messageId: Id): Promise<void> {
  await callChat('POST', `${messagePath(messageId)}/hide`);
}

export async function deleteMessageForEveryone(messageId: Id): Promise<void> {
  await callChat('DELETE', messagePath(messageId));
}

export async function forwardMessage(messageId: Id, conversationId: Id): Promise<void> {
  await callChat('POST', `${messagePath(messageId)}/forward`, { conversationId });
}

export interface Report {
  subjectType: 'message' | 'sticker';
  subjectId: Id;
  reason: string;
}

export async function reportSubject(report: Report): Promise<{ alreadyReported?: boolean }> {
  const { data } = await callChat('POST', `${CHAT_PATH}/reports`, report);
  return record(data);
}

/**
 * Registers this phone for push notifications with the chat service. Returns whether that worked.
 * Never throws.
 */
export async function registerPushDevice(): Promise<boolean> {
  try {
    const token = await forThisAccount(registerForPushNotifications());
    if (!token) return false;
    await callChat('POST', `${CHAT_PATH}/devices`, { token, platform: 'android' });
    return true;
  } catch {
    return false;
  }
}
