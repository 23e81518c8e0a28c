import { type ChatMessage, history } from '../api/chat';
import type { Id } from '../api/methods/row';
import type { ThreadMessage } from './threadMessage';

type Listed = Pick<ThreadMessage, 'id' | 'clientMessageId' | 'mine'>;
type Said = Listed & Pick<ThreadMessage, 'text' | 'at' | 'attachment' | 'mayFollow'>;

export const isSent = ({ id }: Listed) => id > 0;
export const newest = (list: readonly { id: number }[]) =>
  Math.max(0, ...list.map(({ id }) => Number(id)));
const oldest = (list: readonly { id: number }[]) => Math.min(...list.map(({ id }) => Number(id)));

/**
 * Merges a page of history into a list, oldest first. Each message appears once, as on the page.
 * Known messages between `from` and `to` that the page lacks were deleted, so they are removed.
 * Unsent messages stay at the end, unless the page shows that they arrived.
 */
export function mergeMessages<M extends Listed>(
  known: readonly M[],
  page: readonly M[],
  from = oldest(page),
  to = newest(page),
): M[] {
  // Only the member's own messages count: another member's could have the same `clientMessageId`.
  const arrived = new Set(page.map(({ mine, clientMessageId }) => mine && clientMessageId));
  const sent = known.filter(isSent).filter(({ id }) => id < from || id > to);
  const waiting = known.filter(
    (one) => !isSent(one) && !(one.clientMessageId && arrived.has(one.clientMessageId)),
  );
  return [...[...sent, ...page].sort((a, b) => a.id - b.id), ...waiting];
}

/**
 * Adds the `clientMessageId`s, which the history lacks. Messages that are already on the list keep
 * theirs. An unsent message is recognised by its content, and each copy in the history stands for
 * only one of them.
 */
export function withNames<M extends Said>(page: readonly M[], known: readonly M[]): M[] {
  const listed = new Map(known.map((one) => [one.id, one]));
  const waiting = new Set(known.filter((one) => !isSent(one)));
  const arrived = (copy: M) => {
    const found = [...waiting].find((one) => isCopyOf(copy, one));
    if (found) waiting.delete(found);
    return found;
  };
  return page.map((one) => {
    if (!one.mine || one.clientMessageId) return one;
    const { clientMessageId } = listed.get(one.id) ?? arrived(one) ?? one;
    return clientMessageId ? { ...one, clientMessageId } : one;
  });
}

/** The clocks of the phone and the server differ by less than this. */
const CLOCKS_MS = 60_000;

const isCopyOf = (copy: Said, { text, at, attachment, mayFollow = Infinity }: Said): boolean =>
  copy.id > mayFollow &&
  // `mayFollow` is 0 if the history wasn't loaded when the message was sent, so the time counts
  // too.
  !(copy.at < at - CLOCKS_MS) &&
  copy.text === text &&
  copy.attachment?.sizeBytes === attachment?.sizeBytes;

interface Missed {
  /** Oldest first. */
  messages: ChatMessage[];
  /** No message with this or a higher id is missing. */
  from: number;
  /** The cursor of the page before them. `undefined` at the beginning of the chat. */
  before?: Id;
}

/** Loads all messages since the `known` id, or only the newest page if that is 0. */
export async function messagesSince(
  conversationId: Id,
  known: number,
  limit: number,
): Promise<Missed> {
  const messages: ChatMessage[] = [];
  let before: Id | undefined;
  do {
    const page = await history(conversationId, before, limit);
    messages.unshift(...page.messages);
    before = page.nextBefore;
  } while (before && known > 0 && oldest(messages) > known);
  return { messages, from: before ? oldest(messages) : 0, before };
}
