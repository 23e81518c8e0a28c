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
 * Takes a page of history into a list, oldest first. Each message is there once, in the page's
 * version; what the page lacks of the ids that it covers was deleted. Messages that wait to be
 * sent stay at the end, unless the page shows that they did arrive.
 */
export function mergeMessages<M extends Listed>(
  known: readonly M[],
  page: readonly M[],
  from = oldest(page),
  to = newest(page),
): M[] {
  // Only the own ones: another member could give a message the name of one of these.
  const arrived = new Set(page.map(({ mine, clientMessageId }) => mine && clientMessageId));
  const sent = known.filter(isSent).filter(({ id }) => id < from || id > to);
  const waiting = known.filter(
    (one) => !isSent(one) && !(one.clientMessageId && arrived.has(one.clientMessageId)),
  );
  return [...[...sent, ...page].sort((a, b) => a.id - b.id), ...waiting];
}

/**
 * The history doesn't tell the senders' own names for their messages. Those on the list keep theirs,
 * and the copy of one that may have arrived is known by what it says: each stands for one of them.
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

/** The clocks of phone and server differ by less. */
const CLOCKS_MS = 60_000;

const isCopyOf = (copy: Said, { text, at, attachment, mayFollow = Infinity }: Said): boolean =>
  copy.id > mayFollow &&
  // One that left before its chat was read may follow anything.
  !(copy.at < at - CLOCKS_MS) &&
  copy.text === text &&
  copy.attachment?.sizeBytes === attachment?.sizeBytes;

interface Missed {
  /** Oldest first. */
  messages: ChatMessage[];
  /** The id from which on they are complete. */
  from: number;
  /** The cursor of the page before them; none at the beginning of the chat. */
  before?: Id;
}

/** All messages from a known one on; the newest page when none is known. */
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
