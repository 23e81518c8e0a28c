import { inOneTab } from '../platform/oneTab';
import { sameContent } from '../utils/same';
import { useStore } from '../utils/store';
import { dropUnsentFile } from './attachments';
import { isSent } from './chatHistory';
import { inFlight } from './inFlight';
import type { ThreadMessage } from './threadMessage';
import { UnfinishedItems, useAllHeld } from './unfinishedItems';
import { unfinishedWork } from './unfinishedWork';

type Messages = readonly ThreadMessage[];

/**
 * The member's messages that the server doesn't have. They stay on the phone when the member leaves
 * the conversation. Each has its own record, as two tabs may change different ones at the same
 * time.
 */
const keptIn = (conversationId: string) =>
  new UnfinishedItems<ThreadMessage>(`unsent ${conversationId}`);

/** Returns the name of a message in `inFlight` while it is being sent. */
const nameFor = (kind: 'text' | 'file', conversationId: string, name = ''): string =>
  unfinishedWork.nameOf(`${kind} ${conversationId} ${name}`);

const nameOf = (conversationId: string, { attachment, clientMessageId }: ThreadMessage): string =>
  nameFor(attachment ? 'file' : 'text', conversationId, clientMessageId);

/**
 * Sends a message. Meanwhile, it is in `inFlight`, so that no other visit to the chat sends it too.
 */
export const sendingTo = <T>(
  conversationId: string,
  message: ThreadMessage,
  work: () => Promise<T>,
): Promise<T> => inFlight.send(nameOf(conversationId, message), work);

/** Sends a text, unless another browser tab has already sent it. */
export function sendingText(
  conversationId: string,
  text: ThreadMessage,
  send: () => Promise<void>,
): Promise<void> {
  const inTurn = async () => {
    // A new text waits for this too, or it would overtake the older ones.
    await unfinishedWork.read();
    const kept = keptIn(conversationId).find(text.id);
    if (kept && kept.mayFollow === undefined) await send();
  };
  return sendingTo(conversationId, text, () => inOneTab(nameOf(conversationId, text), inTurn));
}

export const isOnItsWay = (conversationId: string, message: ThreadMessage): boolean =>
  inFlight.has(nameOf(conversationId, message));

/** Whether a file for this conversation is among the `names` from `inFlight`. */
export const isSendingFiles = (conversationId: string, names: ReadonlySet<string>): boolean =>
  [...names].some((name) => name.startsWith(nameFor('file', conversationId)));

/**
 * Returns the unsent messages, and marks those that aren't being sent now as failed. Call
 * `unfinishedWork.read` first to include earlier runs.
 */
export const unsentIn = (conversationId: string): Messages =>
  keptIn(conversationId)
    .all()
    .map((one) => (isOnItsWay(conversationId, one) ? one : { ...one, failed: true }));

/** Returns the last message that the server may not have, unless it is being sent. */
export function useLastUnsent(conversationId: string): ThreadMessage | undefined {
  const last = useAllHeld(keptIn(conversationId)).at(-1);
  const isSending = useStore(inFlight.names, () => last && isOnItsWay(conversationId, last));
  return isSending ? undefined : last;
}

/** Deletes the unsent files of a member whose account was deleted. */
export function dropUnsentFiles(): void {
  for (const { id, attachment } of unfinishedWork.own<ThreadMessage>('unsent ')) {
    if (attachment) void dropUnsentFile(id);
  }
}

/**
 * Stores the unsent messages that have changed in the conversation, and deletes removed ones with
 * their files.
 */
export function keepUnsent(conversationId: string, before: Messages, after: Messages): void {
  const kept = keptIn(conversationId);
  const known = new Map(before.filter((one) => !isSent(one)).map((one) => [one.id, one]));
  for (const one of after) {
    const last = known.get(one.id);
    known.delete(one.id);
    if (isSent(one) || one === last) continue;
    // Each tab has its own `failed`: it only says whether that tab is sending the message.
    const { failed: _, ...record } = one;
    const stored = kept.find(one.id);
    // The same conversation may be open in another place, which may have sent or deleted this
    // message.
    const isSettled = last && !stored;
    if (!isSettled && !sameContent(stored, record)) void kept.hold(one.id, record);
  }
  for (const { id, attachment } of known.values()) {
    if (attachment) void dropUnsentFile(id);
    void kept.drop(id);
  }
}
