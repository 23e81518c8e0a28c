import { threadOf, withPolled, withSent } from './polledMessages';

const said = (...ids: number[]) => ids.map((id) => ({ id }));
const idsOf = (thread: { messages: readonly { id: number }[] }) =>
  thread.messages.map(({ id }) => id);

test('overlapping replies add each message once, and a reply without new ones returns the same thread', () => {
  const loaded = threadOf(said(3, 5));
  const once = withPolled(loaded, said(6, 7));
  const late = withPolled(once, said(6, 7, 8));
  expect([idsOf(late), late.cursor]).toEqual([[3, 5, 6, 7, 8], 8]);
  expect(withPolled(late, said(7, 8))).toBe(late);
  expect(threadOf([])).toEqual({ messages: [], cursor: 0 });
});

test('the member’s own message appears once, and earlier messages of others are still added', () => {
  const sent = withSent(threadOf(said(5)), { id: 8 });
  expect(sent.cursor).toBe(5);
  const polled = withPolled(sent, said(7, 8, 9));
  expect([idsOf(polled), polled.cursor]).toEqual([[5, 7, 8, 9], 9]);
});
