import { inOneTab } from '@/platform/oneTab';
import { inFlight } from '@/services/inFlight';
import { UnfinishedItems, useAllUnfinished } from '@/services/unfinishedItems';
import { unfinishedWork } from '@/services/unfinishedWork';
import { sameContent } from '@/utils/same';
import { useStore } from '@/utils/store';
import { dropUnsentFile } from './attachments';
import { isSent } from './chatHistory';
import type { ThreadMessage } from './threadMessage';

type Messages = readonly ThreadMessage[];

/**
 * The member's messages that the server doesn't have. They stay on the phone when the member leaves
 * the conversation. Each has its own record, as two tabs may change different ones at the same
 * time.
 */
const itemsIn = (conversationId: string) =>
  new UnfinishedItems<ThreadMessage>(`unsent ${conversationId}`);

/** Returns the name of a message in `inFlight` while it is being sent. */
const nameFor = (kind: 'text' | 'file', conversationId: string, name = ''): string =>
  unfinishedWork.nameOf(`${kind} ${conversationId} ${name}`);

const nameOf = (conversationId: string, { attachment, clientMessageId }: ThreadMessage): string =>
  nameFor(attachment ? 'file' : 'text', conversationId, clientMessageId);

/**
 * Sends a message. Meanwhile, it is in `inFlight`, so that no other visit to the chat sends it too.
 */
export const trackSending = <T>(
  conversationId: string,
  message: ThreadMessage,
  work: () => Promise<T>,
): Promise<T> => inFlight.send(nameOf(conversationId, message), work);

/** Sends a text, unless another browser tab has already sent it. */
export function sendTextOnce(
  conversationId: string,
  text: ThreadMessage,
  send: () => Promise<void>,
): Promise<void> {
  const sendIfUnsent = async () => {
    // A new text waits for this too, or it would overtake the older ones.
    await unfinishedWork.read();
    const stored = itemsIn(conversationId).find(text.id);
    if (stored && stored.mayFollow === undefined) await send();
  };
  return trackSending(conversationId, text, () =>
    inOneTab(nameOf(conversationId, text), sendIfUnsent),
  );
}

export const isBeingSent = (conversationId: string, message: ThreadMessage): boolean =>
  inFlight.has(nameOf(conversationId, message));

/** Whether a file for this conversation is among the `names` from `inFlight`. */
export const isSendingFiles = (conversationId: string, names: ReadonlySet<string>): boolean =>
  [...names].some((name) => name.startsWith(nameFor('file', conversationId)));

/**
 * Returns the unsent messages, and marks those that aren't being sent now as failed. Call
 * `unfinishedWork.read` first to include earlier runs.
 */
export const unsentMessages = (conversationId: string): Messages =>
  itemsIn(conversationId)
    .all()
    .map((one) => (isBeingSent(conversationId, one) ? one : { ...one, failed: true }));

/** Returns the last message that the server may not have, unless it is being sent. */
export function useLastUnsent(conversationId: string): ThreadMessage | undefined {
  const last = useAllUnfinished(itemsIn(conversationId)).at(-1);
  const isSending = useStore(inFlight.names, () => last && isBeingSent(conversationId, last));
  return isSending ? undefined : last;
}

/** Deletes the unsent files of a member whose account was deleted. */
export function dropUnsentFiles(): void {
  for (const { id, attachment } of unfinishedWork.listOwn<ThreadMessage>('unsent ')) {
    if (attachment) void dropUnsentFile(id);
  }
}

/**
 * Stores the unsent messages that have changed in the conversation, and deletes removed ones with
 * their files.
 */
export function keepUnsent(conversationId: string, before: Messages, after: Messages): void {
  const items = itemsIn(conversationId);
  const earlierUnsent = new Map(before.filter((one) => !isSent(one)).map((one) => [one.id, one]));
  for (const message of after) {
    const previous = earlierUnsent.get(message.id);
    earlierUnsent.delete(message.id);
    if (isSent(message) || message === previous) continue;
    // Each tab has its own `failed`: it only says whether that tab is sending the message.
    const { failed: _, ...record } = message;
    const stored = items.find(message.id);
    // The same conversation may be open in another place, which may have sent or deleted this
    // message.
    const isSettled = previous && !stored;
    if (!isSettled && !sameContent(stored, record)) void items.store(message.id, record);
  }
  for (const { id, attachment } of earlierUnsent.values()) {
    if (attachment) void dropUnsentFile(id);
    void items.drop(id);
  }
}
