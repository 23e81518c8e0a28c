import { account } from '../api/account';
import { dropUnsentFile } from './attachments';
import { isSent } from './chatHistory';
import type { ThreadMessage } from './threadMessage';
import { unanswered } from './unanswered';

type Messages = readonly ThreadMessage[];

/** The session may have ended meanwhile. */
const nameOf = (conversationId: string): string =>
  unanswered.nameOf(`unsent ${conversationId}`, account.owner());

/** What the member sent there and the server doesn't have: it stays when the conversation is left. */
const keptIn = (conversationId: string): Messages =>
  (unanswered.store.get()[nameOf(conversationId)] as Messages | undefined) ?? [];

/** What a file goes by while it is on its way there. */
export const wayOf = (
  conversationId: string,
  { clientMessageId }: Partial<ThreadMessage>,
): string => unanswered.nameOf(`file ${conversationId} ${clientMessageId ?? ''}`, account.owner());

/** Nobody waits for the answers to texts any more, so they are marked. */
export async function unsentIn(conversationId: string): Promise<Messages> {
  await unanswered.read();
  const underWay = unanswered.underWay.get();
  return keptIn(conversationId).map((one) => {
    if (one.attachment) return { ...one, failed: !underWay.has(wayOf(conversationId, one)) };
    return one.failed ? one : { ...one, failed: true, mayHaveArrived: true };
  });
}

/** For a member whose account is gone. */
export function forgetUnsent(): void {
  const own = nameOf('');
  for (const name of Object.keys(unanswered.store.get())) {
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
  // The same conversation may be open a second time.
  const others = keptIn(conversationId).filter((one) => !names.has(one.clientMessageId));
  const all = [...others, ...left];
  void unanswered.keep(nameOf(conversationId), all.length > 0 ? all : undefined);
}
