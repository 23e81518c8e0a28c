/** A message as the server keeps it: later ones have greater ids. */
interface Kept {
  readonly id: number;
}

/** A chat that is read by polling, and the newest message up to which it was read. */
export interface PolledThread<M extends Kept> {
  readonly messages: readonly M[];
  readonly cursor: number;
}

/** All that a load brought. */
export const threadOf = <M extends Kept>(messages: readonly M[]): PolledThread<M> => ({
  messages: joined([], messages),
  cursor: newest(messages, 0),
});

/**
 * The thread with what a poll brought. Answers may overlap, and an own message may be there since it
 * was sent; without news it is the same object, so that nothing is drawn again.
 */
export function withPolled<M extends Kept>(
  thread: PolledThread<M>,
  polled: readonly M[],
): PolledThread<M> {
  const fresh = polled.filter(({ id }) => id > thread.cursor);
  if (fresh.length === 0) return thread;
  return { messages: joined(thread.messages, fresh), cursor: newest(fresh, thread.cursor) };
}

/**
 * The thread with an own message as the answer to its sending brought it. The cursor stays: what
 * others wrote just before is still to come.
 */
export const withSent = <M extends Kept>(thread: PolledThread<M>, sent: M): PolledThread<M> => ({
  ...thread,
  messages: joined(thread.messages, [sent]),
});

const newest = (messages: readonly Kept[], least: number): number =>
  messages.reduce((most, { id }) => Math.max(most, id), least);

function joined<M extends Kept>(known: readonly M[], more: readonly M[]): readonly M[] {
  const ids = new Set(known.map(({ id }) => id));
  const fresh = more.filter(({ id }) => !ids.has(id) && ids.add(id));
  return [...known, ...fresh].sort((a, b) => a.id - b.id);
}
