/*
 * Checks how a thread merges polled and sent messages. The items have only an id, as merging looks
 * at nothing else.
 */
import { threadOf, withPolled, withSent } from './polledMessages';

const messages = (...ids: number[]) => ids.map((id) => ({ id }));
const idsOf = (thread: { messages: readonly { id: number }[] }) =>
  thread.messages.map(({ id }) => id);

test('overlapping replies add each message once, and a reply without new ones returns the same thread', () => {
  const loadedThread = threadOf(messages(3, 5));
  const first = withPolled(loadedThread, messages(6, 7));
  const second = withPolled(first, messages(6, 7, 8));
  expect([idsOf(second), second.cursor]).toEqual([[3, 5, 6, 7, 8], 8]);
  // `toBe` compares identity: neither 7 nor 8 is above the cursor 8, so the very same object must
  // come back.
  expect(withPolled(second, messages(7, 8))).toBe(second);
  expect(threadOf([])).toEqual({ messages: [], cursor: 0 });
});

test('the member’s own message appears once, and earlier messages of others are still added', () => {
  const thread = withSent(threadOf(messages(5)), { id: 8 });
  // If sending moved the cursor to 8, the poll below would drop message 7 as old.
  expect(thread.cursor).toBe(5);
  const polled = withPolled(thread, messages(7, 8, 9));
  expect([idsOf(polled), polled.cursor]).toEqual([[5, 7, 8, 9], 9]);
});
