/** A message from the server. Later messages have higher ids. */
interface Item {
  readonly id: number;
}

/**
 * A chat that is loaded by polling. `cursor` is the id of the newest message that a poll returned.
 */
export interface PolledThread<M extends Item> {
  readonly messages: readonly M[];
  readonly cursor: number;
}

/** Returns the thread after the first load. */
export const threadOf = <M extends Item>(messages: readonly M[]): PolledThread<M> => ({
  messages: joinMessages([], messages),
  cursor: newestId(messages, 0),
});

/**
 * Adds the messages that a poll returned. Some may be in the thread already, such as the member's
 * own. Without new messages, returns the same object, so that nothing is rendered again.
 */
export function withPolled<M extends Item>(
  thread: PolledThread<M>,
  polled: readonly M[],
): PolledThread<M> {
  const fresh = polled.filter(({ id }) => id > thread.cursor);
  if (fresh.length === 0) return thread;
  return { messages: joinMessages(thread.messages, fresh), cursor: newestId(fresh, thread.cursor) };
}

/**
 * Adds the member's own message after it was sent. Doesn't move the cursor, as the next poll may
 * still return earlier messages of others.
 */
export const withSent = <M extends Item>(thread: PolledThread<M>, message: M): PolledThread<M> => ({
  ...thread,
  messages: joinMessages(thread.messages, [message]),
});

const newestId = (messages: readonly Item[], min: number): number =>
  messages.reduce((most, { id }) => Math.max(most, id), min);

function joinMessages<M extends Item>(earlier: readonly M[], later: readonly M[]): readonly M[] {
  const ids = new Set(earlier.map(({ id }) => id));
  const fresh = later.filter(({ id }) => !ids.has(id) && ids.add(id));
  return [...earlier, ...fresh].sort((a, b) => a.id - b.id);
}
