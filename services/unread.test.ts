import { account } from '../api/account';
import { type Conversation, listConversations } from '../api/chat';
import { later } from '../api/fakeFetch';
import { UnreadStore } from './unread';

jest.mock('../api/chatSocket', () => ({ chatSocket: { on: () => {} } }));
jest.mock('../api/chat', () => ({ listConversations: jest.fn() }));
const conversations = jest.mocked(listConversations);

const waiting = (...counts: number[]) =>
  counts.map((unread, id) => ({ id, unread }) as Conversation);

test('what is asked for during a count leads to one more', async () => {
  const first = later<Conversation[]>();
  conversations.mockReturnValueOnce(first.promise).mockResolvedValue(waiting(1, 1));
  const unread = new UnreadStore();
  const counting = unread.refresh();
  await Promise.all([unread.refresh(), unread.refresh()]);
  first.answer(waiting(1, 4));
  await counting;
  expect(unread.get()).toBe(2);
  expect(conversations).toHaveBeenCalledTimes(2);
});

test("the next member's badge does not wait for the last one's count", async () => {
  account.hold(3);
  conversations.mockReturnValueOnce(new Promise(() => undefined));
  const unread = new UnreadStore();
  void unread.refresh();
  account.sessionChanged();
  account.hold(4);
  conversations.mockResolvedValueOnce(waiting(2));
  await unread.refresh();
  expect(unread.get()).toBe(2);
});
