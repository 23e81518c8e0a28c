import { account } from '@/api/account';
import {
  type ChatPerson,
  type Conversation,
  type LiveMessage,
  listConversations,
  listPeople,
  setArchived,
  setMuted,
} from '@/api/chat';
import { chatSocket } from '@/api/chatSocket';
import type { Id } from '@/api/methods/route';
import { toMemberText } from '@/member-frame/kit/errorText';
import { AccountStore } from '@/services/accountStore';
import { unread } from '@/services/chat/unread';
import { messageOf } from '@/utils/failure';
import { number } from '@/utils/json';

export interface Chats {
  conversations: Conversation[];
  archived: Conversation[];
  people: ChatPerson[];
  /** Whether the lists have been loaded. */
  isLoaded: boolean;
  /** Why the last read, or the opening of a chat, failed. */
  problem?: string;
}

export const FILTERS = ['All', 'Unread', 'Groups', 'Archived'] as const;
export type Filter = (typeof FILTERS)[number];

/**
 * The lists stay here while other pages are open, so that the inbox shows them at once when the
 * member comes back.
 */
export const chats = new AccountStore<Chats>({
  conversations: [],
  archived: [],
  people: [],
  isLoaded: false,
});

export const chosenFilter = new AccountStore<Filter>('All');

let reading: Promise<void> | undefined;
let nextRead: Promise<void> | undefined;
/** Whether the next read also loads the archived chats and the people. */
let wantsAll = false;

/**
 * Without a connection, requests take long to fail. The next member must not wait for those of the
 * last one.
 */
account.onChange(() => {
  reading = undefined;
  nextRead = undefined;
});

/** Reads the lists again. Never fails. */
export function readChats(): Promise<void> {
  wantsAll = true;
  return readOnce();
}

/**
 * Reloads the chats when messages arrive, while the inbox is open. Returns a function that stops
 * it.
 */
export function followChats(): () => void {
  let wasConnected = chatSocket.getState() === 'ready';
  const handleMessage = ({ conversationId }: Pick<LiveMessage, 'conversationId'>) => {
    // A message only changes the list that contains its chat.
    const isThisChat = ({ id }: Conversation) => String(id) === String(conversationId);
    wantsAll ||= chats.get().archived.some(isThisChat);
    unread.scheduleRefresh();
  };
  const unsubscribers = [
    unread.replaceCount(readOnce),
    chatSocket.on('chat:message:new', handleMessage),
    chatSocket.on('chat:message:deleted', handleMessage),
    chatSocket.on('connection:ready', () => {
      // The server doesn't repeat events that were missed while the connection was lost.
      wantsAll ||= wasConnected;
      wasConnected = true;
      unread.scheduleRefresh();
    }),
  ];
  return () => {
    for (const unsubscribe of unsubscribers) unsubscribe();
  };
}

/** Runs one read at a time. All calls during a read share the next one. */
function readOnce(): Promise<void> {
  if (nextRead) return nextRead;
  if (!reading) {
    const thisRead = readLists().finally(() => {
      if (reading === thisRead) reading = undefined;
    });
    reading = thisRead;
    return thisRead;
  }
  nextRead = reading.then(() => {
    nextRead = undefined;
    return readOnce();
  });
  return nextRead;
}

async function readLists(): Promise<void> {
  unread.cancelRecount();
  await chats.read(loadLists, (newLists, previous) => ({ ...previous, ...newLists }));
  const { isLoaded, problem, conversations } = chats.get();
  if (isLoaded && !problem) unread.countFrom(conversations);
}

async function loadLists(): Promise<Partial<Chats>> {
  const isFullRead = wantsAll || !chats.get().isLoaded;
  wantsAll = false;
  try {
    const [conversations, archived, people] = await Promise.all([
      listConversations(),
      isFullRead ? listConversations(true) : undefined,
      isFullRead ? listPeople() : undefined,
    ]);
    const otherLists = archived && people && { archived, people, isLoaded: true };
    return { conversations, ...otherLists, problem: undefined };
  } catch (error) {
    wantsAll ||= isFullRead;
    return { problem: toMemberText(messageOf(error)) };
  }
}

export function showProblem(problem: string | undefined): void {
  chats.set({ ...chats.get(), problem });
}

export async function changeMuted(id: Id, isMuted: boolean): Promise<void> {
  const withMuted = (list: Conversation[]) =>
    list.map((one) => (one.id === id ? { ...one, isMuted } : one));
  const { conversations, archived } = chats.get();
  await saveChange({ conversations: withMuted(conversations), archived: withMuted(archived) }, () =>
    setMuted(id, isMuted),
  );
}

/** Moves a chat to the top of the other list. */
export async function changeArchived(id: Id, isArchived: boolean): Promise<void> {
  const { conversations, archived } = chats.get();
  const [from, to] = isArchived ? [conversations, archived] : [archived, conversations];
  const chat = from.find((one) => one.id === id);
  if (!chat) return;
  const remaining = from.filter((one) => one !== chat);
  const extended = [{ ...chat, isArchived }, ...to];
  const lists = isArchived
    ? { conversations: remaining, archived: extended }
    : { conversations: extended, archived: remaining };
  await saveChange(lists, () => setArchived(id, isArchived));
}

/** Shows a change at once, and saves it. Reloads the lists if that fails. */
async function saveChange(lists: Partial<Chats>, save: () => Promise<void>): Promise<void> {
  chats.set({ ...chats.get(), ...lists });
  const isSaved = await save().then(
    () => true,
    () => false,
  );
  // A read that started before the change was saved may not include it.
  if (!isSaved || reading) await readChats();
}

export const hasUnread = ({ unread: count }: Conversation): boolean => number(count) > 0;
export const isGroup = ({ type }: Conversation): boolean => type === 'group';

/** Returns the chats that match a filter and a search, in the server's order. */
export function filterChats(lists: Chats, filter: Filter, query: string): Conversation[] {
  const search = query.trim().toLowerCase();
  const hasQuery = (text?: string | null) => Boolean(text?.toLowerCase().includes(search));
  return (filter === 'Archived' ? lists.archived : lists.conversations)
    .filter((one) => filter !== 'Unread' || hasUnread(one))
    .filter((one) => filter !== 'Groups' || isGroup(one))
    .filter(({ other, lastBody }) => !search || hasQuery(other?.name) || hasQuery(lastBody));
}

/** Returns the number of unread chats under a filter. */
export function countUnread({ conversations, archived }: Chats, filter: Filter): number {
  if (filter === 'All') return 0;
  const unreadChats = (filter === 'Archived' ? archived : conversations).filter(hasUnread);
  return (filter === 'Groups' ? unreadChats.filter(isGroup) : unreadChats).length;
}

/** Looks for one of the member's chats on the server, also among the archived ones. */
export async function findChat(id: string): Promise<Conversation | undefined> {
  if (!id) return undefined;
  const isThisChat = (one: Conversation) => String(one.id) === id;
  return (
    (await listConversations()).find(isThisChat) ?? (await listConversations(true)).find(isThisChat)
  );
}
