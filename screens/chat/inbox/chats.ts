import { account } from '../../../api/account';
import {
  type ChatPerson,
  type Conversation,
  type LiveMessage,
  listConversations,
  listPeople,
  setArchived,
  setMuted,
} from '../../../api/chat';
import { chatSocket } from '../../../api/chatSocket';
import type { Id } from '../../../api/methods/row';
import { inWords } from '../../../member-frame/kit/errorText';
import { AccountStore } from '../../../services/accountStore';
import { unread } from '../../../services/unread';
import { messageOf } from '../../../utils/failure';
import { number } from '../../../utils/json';

export interface Chats {
  conversations: Conversation[];
  archived: Conversation[];
  people: ChatPerson[];
  /** Whether the lists have been loaded. */
  known: boolean;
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
  known: false,
});

export const chosenFilter = new AccountStore<Filter>('All');

let reading: Promise<void> | undefined;
let next: Promise<void> | undefined;
/** Whether the next read also loads the archived chats and the people. */
let wantsAll = false;

/**
 * Without a connection, requests take long to fail. The next member must not wait for those of the
 * last one.
 */
account.onChange(() => {
  reading = undefined;
  next = undefined;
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
  let wasUp = chatSocket.getState() === 'ready';
  const hear = ({ conversationId }: Pick<LiveMessage, 'conversationId'>) => {
    // A message only changes the list that contains its chat.
    const isThisChat = ({ id }: Conversation) => String(id) === String(conversationId);
    wantsAll ||= chats.get().archived.some(isThisChat);
    unread.scheduleRefresh();
  };
  const ends = [
    unread.letCount(readOnce),
    chatSocket.on('chat:message:new', hear),
    chatSocket.on('chat:message:deleted', hear),
    chatSocket.on('connection:ready', () => {
      // The server doesn't repeat events that were missed while the connection was lost.
      wantsAll ||= wasUp;
      wasUp = true;
      unread.scheduleRefresh();
    }),
  ];
  return () => {
    for (const end of ends) end();
  };
}

/** Runs one read at a time. All calls during a read share the next one. */
function readOnce(): Promise<void> {
  if (next) return next;
  if (!reading) {
    const ownRead = read().finally(() => {
      if (reading === ownRead) reading = undefined;
    });
    reading = ownRead;
    return ownRead;
  }
  next = reading.then(() => {
    next = undefined;
    return readOnce();
  });
  return next;
}

async function read(): Promise<void> {
  unread.spareRecount();
  await chats.read(ask, (news, previous) => ({ ...previous, ...news }));
  const { known, problem, conversations } = chats.get();
  if (known && !problem) unread.take(conversations);
}

async function ask(): Promise<Partial<Chats>> {
  const isWhole = wantsAll || !chats.get().known;
  wantsAll = false;
  try {
    const [conversations, archived, people] = await Promise.all([
      listConversations(),
      isWhole ? listConversations(true) : undefined,
      isWhole ? listPeople() : undefined,
    ]);
    const rest = archived && people && { archived, people, known: true };
    return { conversations, ...rest, problem: undefined };
  } catch (error) {
    wantsAll ||= isWhole;
    return { problem: inWords(messageOf(error)) };
  }
}

export function showProblem(problem: string | undefined): void {
  chats.set({ ...chats.get(), problem });
}

export async function mute(id: Id, isMuted: boolean): Promise<void> {
  const marked = (list: Conversation[]) =>
    list.map((one) => (one.id === id ? { ...one, isMuted } : one));
  const { conversations, archived } = chats.get();
  await change({ conversations: marked(conversations), archived: marked(archived) }, () =>
    setMuted(id, isMuted),
  );
}

/** Moves a chat to the top of the other list. */
export async function archive(id: Id, isArchived: boolean): Promise<void> {
  const { conversations, archived } = chats.get();
  const [from, to] = isArchived ? [conversations, archived] : [archived, conversations];
  const chat = from.find((one) => one.id === id);
  if (!chat) return;
  const rest = from.filter((one) => one !== chat);
  const joined = [{ ...chat, isArchived }, ...to];
  const lists = isArchived
    ? { conversations: rest, archived: joined }
    : { conversations: joined, archived: rest };
  await change(lists, () => setArchived(id, isArchived));
}

/** Shows a change at once, and saves it. Reloads the lists if that fails. */
async function change(lists: Partial<Chats>, save: () => Promise<void>): Promise<void> {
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
  const words = query.trim().toLowerCase();
  const hasQuery = (said?: string | null) => Boolean(said?.toLowerCase().includes(words));
  return (filter === 'Archived' ? lists.archived : lists.conversations)
    .filter((one) => filter !== 'Unread' || hasUnread(one))
    .filter((one) => filter !== 'Groups' || isGroup(one))
    .filter(({ other, lastBody }) => !words || hasQuery(other?.name) || hasQuery(lastBody));
}

/** Returns the number of unread chats under a filter. */
export function countOf({ conversations, archived }: Chats, filter: Filter): number {
  if (filter === 'All') return 0;
  const waiting = (filter === 'Archived' ? archived : conversations).filter(hasUnread);
  return (filter === 'Groups' ? waiting.filter(isGroup) : waiting).length;
}

/** Looks for one of the member's chats on the server, also among the archived ones. */
export async function findChat(id: string): Promise<Conversation | undefined> {
  if (!id) return undefined;
  const isThisChat = (one: Conversation) => String(one.id) === id;
  return (
    (await listConversations()).find(isThisChat) ?? (await listConversations(true)).find(isThisChat)
  );
}
