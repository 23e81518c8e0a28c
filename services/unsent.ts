import { inOneTab } from '../platform/oneTab';
import { dropUnsentFile } from './attachments';
import { isSent } from './chatHistory';
import { leftOnPhone } from './leftOnPhone';
import type { ThreadMessage } from './threadMessage';
import { underWay } from './underWay';

type Messages = readonly ThreadMessage[];

const nameOf = (conversationId: string): string => leftOnPhone.nameOf(`unsent ${conversationId}`);

/** What the member sent there and the server doesn't have: it stays when the conversation is left. */
const keptIn = (conversationId: string): Messages =>
  (leftOnPhone.store.get()[nameOf(conversationId)] as Messages | undefined) ?? [];

/** What messages go by while they are on their way there. */
const wayTo = (kind: 'text' | 'file', conversationId: string, name = ''): string =>
  leftOnPhone.nameOf(`${kind} ${conversationId} ${name}`);

const wayOf = (conversationId: string, { attachment, clientMessageId }: ThreadMessage): string =>
  wayTo(attachment ? 'file' : 'text', conversationId, clientMessageId);

/** Sends a message, which no other visit to its conversation does meanwhile. */
export const sendingTo = <T>(
  conversationId: string,
  message: ThreadMessage,
  work: () => Promise<T>,
): Promise<T> => underWay.send(wayOf(conversationId, message), work);

/** The same for a text, which another tab of the browser may have sent or be sending by itself. */
export function sendingText(
  conversationId: string,
  text: ThreadMessage,
  send: () => Promise<void>,
): Promise<void> {
  const inTurn = async () => {
    // Also for a new one: it would overtake those before it, which have to be looked up.
    await leftOnPhone.read();
    const kept = keptIn(conversationId).find(({ id }) => id === text.id);
    if (kept && kept.mayFollow === undefined) await send();
  };
  return sendingTo(conversationId, text, () => inOneTab(wayOf(conversationId, text), inTurn));
}

export const isOnItsWay = (conversationId: string, message: ThreadMessage): boolean =>
  underWay.has(wayOf(conversationId, message));

/** By the names of what is under way. */
export const isSendingFiles = (conversationId: string, names: ReadonlySet<string>): boolean =>
  [...names].some((name) => name.startsWith(wayTo('file', conversationId)));

/** `leftOnPhone.read` brings those of earlier runs. What nobody is sending any more is marked. */
export const unsentIn = (conversationId: string): Messages =>
  keptIn(conversationId).map((one) => {
    const failed = !isOnItsWay(conversationId, one);
    return Boolean(one.failed) === failed ? one : { ...one, failed };
  });

/** For a member whose account is gone. */
export function forgetUnsent(): void {
  const own = nameOf('');
  for (const name of Object.keys(leftOnPhone.store.get())) {
    const id = name.slice(own.length);
    if (name.startsWith(own)) keepUnsent(id, keptIn(id), []);
  }
}

/** Takes over what a change of a conversation's messages did to the unsent ones. */
export function keepUnsent(conversationId: string, before: Messages, after: Messages): void {
  const known = before.filter((one) => !isSent(one));
  const left = after.filter((one) => !isSent(one));
  if (known.length === left.length && known.every((one, at) => one === left[at])) return;
  const names = new Set([...known, ...left].map((one) => one.clientMessageId));
  for (const { id, attachment } of known) {
    if (attachment && !left.some((one) => one.id === id)) void dropUnsentFile(id);
  }
  // The same conversation may be open a second time, and have settled some of them.
  const kept = keptIn(conversationId);
  const isSettled = ({ id }: ThreadMessage) =>
    known.some((one) => one.id === id) && !kept.some((one) => one.id === id);
  const others = kept.filter((one) => !names.has(one.clientMessageId));
  const all = [...others, ...left.filter((one) => !isSettled(one))];
  void leftOnPhone.keep(nameOf(conversationId), all.length > 0 ? all : undefined);
}
