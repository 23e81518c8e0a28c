import { type ChatMessage, loadHistory } from '@/api/chat';
import type { Id } from '@/api/methods/route';
import { serverTime } from '@/utils/time';
import type { ThreadMessage } from './threadMessage';

type ListedMessage = Pick<ThreadMessage, 'id' | 'clientMessageId' | 'mine'>;
type ComparableMessage = ListedMessage &
  Pick<ThreadMessage, 'text' | 'at' | 'attachment' | 'mayFollow'>;

export const isSent = ({ id }: ListedMessage) => id > 0;
export const newestId = (list: readonly { id: number }[]) =>
  Math.max(0, ...list.map(({ id }) => Number(id)));
const oldestId = (list: readonly { id: number }[]) => Math.min(...list.map(({ id }) => Number(id)));

/**
 * Merges a page of history into a list, oldest first. Each message appears once, as on the page.
 * Known messages between `from` and `to` that the page lacks were deleted, so they are
 * removed. Unsent messages stay at the end, unless the page shows that they arrived.
 */
export function mergeMessages<M extends ComparableMessage>(
  current: readonly M[],
  page: readonly M[],
  from = oldestId(page),
  to = newestId(page),
): M[] {
  // Only the member's own messages count: another member's could have the same `clientMessageId`.
  const copies = new Map(page.filter(({ mine }) => mine).map((one) => [one.clientMessageId, one]));
  const others = current.filter(isSent).filter(({ id }) => id < from || id > to);
  const arrived: M[] = [];
  const unsent: M[] = [];
  for (const message of current.filter((one) => !isSent(one))) {
    const copy = message.clientMessageId && copies.get(message.clientMessageId);
    if (copy) arrived.push(copy);
    else unsent.push(arrived.reduce(excludeCopy, message));
  }
  return [...[...others, ...page].sort((a, b) => a.id - b.id), ...unsent];
}

/**
 * Adds the `clientMessageId`s, which the history lacks. Messages that are already on the list keep
 * theirs. An unsent message is recognised by its content, and each copy in the history stands for
 * only one of them.
 */
export function withClientIds<M extends ComparableMessage>(
  page: readonly M[],
  current: readonly M[],
): M[] {
  const listed = new Map(current.map((one) => [one.id, one]));
  const unsent = new Set(current.filter((one) => !isSent(one)));
  const takeUnsent = (copy: M) => {
    const found = [...unsent].find((one) => isCopyOf(copy, one));
    if (found) unsent.delete(found);
    return found;
  };
  return page.map((message) => {
    if (!message.mine || message.clientMessageId) return message;
    const { clientMessageId } = listed.get(message.id) ?? takeUnsent(message) ?? message;
    return clientMessageId ? { ...message, clientMessageId } : message;
  });
}

/**
 * `copy` belongs to an earlier message. If this one has the same content, the next visit to the
 * chat must not take the copy for it.
 */
const excludeCopy = <M extends ComparableMessage>(message: M, copy: M): M =>
  isCopyOf(copy, message) ? { ...message, mayFollow: copy.id } : message;

const isCopyOf = (copy: ComparableMessage, message: ComparableMessage): boolean =>
  isAfter(copy, message) &&
  copy.text === message.text &&
  copy.attachment?.sizeBytes === message.attachment?.sizeBytes;

/** The clocks of the phone and the server differ by less than this. */
const MAX_CLOCK_DIFFERENCE_MS = 60_000;

/** Whether a message in the history may have arrived after an unsent one was sent. */
const isAfter = (
  { id, at }: Pick<ComparableMessage, 'id' | 'at'>,
  { at: sentAt, mayFollow = Infinity }: ComparableMessage,
): boolean =>
  // `mayFollow` is 0 if the app hadn't loaded any history when the message was sent, so the time
  // counts too.
  id > mayFollow && !(at < sentAt - MAX_CLOCK_DIFFERENCE_MS);

interface MissedMessages {
  /** Oldest first. */
  messages: ChatMessage[];
  /** No message with this or a higher id is missing. */
  completeFrom: number;
  /** The cursor of the page before them. `undefined` at the beginning of the chat. */
  earlierCursor?: Id;
}

/**
 * Loads all messages after `lastId`, or only the newest page if that is 0. Loads earlier pages too
 * if they may have copies of the `unsent` messages.
 */
export async function loadMessagesSince(
  conversationId: Id,
  lastId: number,
  unsent: readonly ComparableMessage[],
  limit: number,
): Promise<MissedMessages> {
  const messages: ChatMessage[] = [];
  const lacksMessages = () => {
    const first = { id: oldestId(messages), at: serverTime(messages[0]?.createdAt) };
    return (lastId > 0 && first.id > lastId) || unsent.some((one) => isAfter(first, one));
  };
  let earlierCursor: Id | undefined;
  do {
    const page = await loadHistory(conversationId, earlierCursor, limit);
    messages.unshift(...page.messages);
    earlierCursor = page.nextBefore;
  } while (earlierCursor && lacksMessages());
  return { messages, completeFrom: earlierCursor ? oldestId(messages) : 0, earlierCursor };
}
