import { AccountStore } from './accountStore';
import { isSent } from './chatHistory';
import type { ThreadMessage } from './threadMessage';

type Messages = readonly ThreadMessage[];

/** What the member sent and the server doesn't have, by conversation: it stays when that is left. */
const unsent = new AccountStore<Readonly<Record<string, Messages>>>({}, true);

/** Nobody waits for their answers any more, so they are marked. */
export const unsentIn = (conversationId: string): Messages =>
  (unsent.get()[conversationId] ?? []).map((one) =>
    one.failed ? one : { ...one, failed: true, mayHaveArrived: true },
  );

/** Takes over what a change of a conversation's messages did to the unsent ones. */
export function keepUnsent(conversationId: string, before: Messages, after: Messages): void {
  const known = before.filter((one) => !isSent(one));
  const left = after.filter((one) => !isSent(one));
  if (known.length === 0 && left.length === 0) return;
  const names = new Set(known.map((one) => one.clientMessageId));
  // The same conversation may be open a second time.
  const others = unsent.get()[conversationId]?.filter((one) => !names.has(one.clientMessageId));
  unsent.set({ ...unsent.get(), [conversationId]: [...(others ?? []), ...left] });
}
