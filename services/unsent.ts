import { inOneTab } from '../platform/oneTab';
import { dropUnsentFile } from './attachments';
import { isSent } from './chatHistory';
import { leftOnPhone } from './leftOnPhone';
import type { ThreadMessage } from './threadMessage';
import { underWay } from './underWay';

type Messages = readonly ThreadMessage[];

const nameOf = (conversationId: string): string => leftOnPhone.nameOf(`unsent ${conversationId}`);

/**
 * Returns the member's messages that the server doesn't have. They stay on the phone when the
 * member leaves the conversation.
 */
const keptIn = (conversationId: string): Messages =>
  (leftOnPhone.store.get()[nameOf(conversationId)] as Messages | undefined) ?? [];

/** Returns the name of a message in `underWay` while it is being sent. */
const wayTo = (kind: 'text' | 'file', conversationId: string, name = ''): string =>
  leftOnPhone.nameOf(`${kind} ${conversationId} ${name}`);

const wayOf = (conversationId: string, { attachment, clientMessageId }: ThreadMessage): string =>
  wayTo(attachment ? 'file' : 'text', conversationId, clientMessageId);

/** Sends a message, and marks it as on its way so that no other visit sends it too. */
export const sendingTo = <T>(
  conversationId: string,
  message: ThreadMessage,
  work: () => Promise<T>,
): Promise<T> => underWay.send(wayOf(conversationId, message), work);

/** Sends a text, unless another browser tab has already sent it. */
export function sendingText(
  conversationId: string,
  text: ThreadMessage,
  send: () => Promise<void>,
): Promise<void> {
  const inTurn = async () => {
    // A new text waits for this too, or it would overtake the older ones.
    await leftOnPhone.read();
    const kept = keptIn(conversationId).find(({ id }) => id === text.id);
    if (kept && kept.mayFollow === undefined) await send();
  };
  return sendingTo(conversationId, text, () => inOneTab(wayOf(conversationId, text), inTurn));
}

export const isOnItsWay = (conversationId: string, message: ThreadMessage): boolean =>
  underWay.has(wayOf(conversationId, message));

/** Whether a file for this conversation is among the `names` from `underWay`. */
export const isSendingFiles = (conversationId: string, names: ReadonlySet<string>): boolean =>
  [...names].some((name) => name.startsWith(wayTo('file', conversationId)));

/**
 * Returns the unsent messages, and marks those that aren't being sent now as failed. Call
 * `leftOnPhone.read` first to include earlier runs.
 */
export const unsentIn = (conversationId: string): Messages =>
  keptIn(conversationId).map((one) => {
    const failed = !isOnItsWay(conversationId, one);
    return Boolean(one.failed) === failed ? one : { ...one, failed };
  });

/** Deletes the unsent messages of a member whose account was deleted. */
export function forgetUnsent(): void {
  const own = nameOf('');
  for (const name of Object.keys(leftOnPhone.store.get())) {
    const id = name.slice(own.length);
    if (name.startsWith(own)) keepUnsent(id, keptIn(id), []);
  }
}

/**
 * Stores the unsent messages after a change to the conversation, and deletes the files of removed
 * ones.
 */
export function keepUnsent(conversationId: string, before: Messages, after: Messages): void {
  const known = before.filter((one) => !isSent(one));
  const left = after.filter((one) => !isSent(one));
  if (known.length === left.length && known.every((one, at) => one === left[at])) return;
  const names = new Set([...known, ...left].map((one) => one.clientMessageId));
  for (const { id, attachment } of known) {
    if (attachment && !left.some((one) => one.id === id)) void dropUnsentFile(id);
  }
  // The same conversation may be open twice, and the other one may have sent or deleted some.
  const kept = keptIn(conversationId);
  const isSettled = ({ id }: ThreadMessage) =>
    known.some((one) => one.id === id) && !kept.some((one) => one.id === id);
  const others = kept.filter((one) => !names.has(one.clientMessageId));
  const all = [...others, ...left.filter((one) => !isSettled(one))];
  void leftOnPhone.keep(nameOf(conversationId), all.length > 0 ? all : undefined);
}
