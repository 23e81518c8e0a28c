import { AppState } from 'react-native';
import { account } from '@/api/account';
import { type Conversation, listConversations } from '@/api/chat';
import { pendingReply } from '@/api/fakeFetch';
import { UnreadStore } from './unread';

const mockHandlers: Record<string, (event: object) => void> = {};
jest.mock('@/api/chatSocket', () => ({
  chatSocket: {
    on: (event: string, handler: (event: object) => void) => {
      mockHandlers[event] = handler;
    },
    getState: () => 'closed',
  },
}));
jest.mock('@/api/chat', () => ({ listConversations: jest.fn(), knownChatUserId: () => 11 }));
const listMock = jest.mocked(listConversations);

const conversationsWith = (...counts: number[]) =>
  counts.map((unread, id) => ({ id, unread }) as Conversation);

test('counts once more if it is asked to during a count', async () => {
  const first = pendingReply<Conversation[]>();
  listMock.mockReturnValueOnce(first.promise).mockResolvedValue(conversationsWith(1, 1));
  const unread = new UnreadStore();
  const counting = unread.refresh();
  await Promise.all([unread.refresh(), unread.refresh()]);
  first.answer(conversationsWith(1, 4));
  await counting;
  expect(unread.get()).toBe(2);
  expect(listMock).toHaveBeenCalledTimes(2);
});

test("doesn't make the next member's badge wait for the last one's count", async () => {
  account.setMember(3);
  listMock.mockReturnValueOnce(new Promise(() => undefined));
  const unread = new UnreadStore();
  void unread.refresh();
  account.noteSessionChange();
  account.setMember(4);
  listMock.mockResolvedValueOnce(conversationsWith(2));
  await unread.refresh();
  expect(unread.get()).toBe(2);
});

test('counts again after a chat was read only if it may have had unread messages', async () => {
  jest.useFakeTimers();
  listMock.mockReset().mockResolvedValue(conversationsWith(0, 3));
  const unread = new UnreadStore();
  unread.subscribe(() => undefined);
  const emit = (event: string, conversationId: number) =>
    mockHandlers[event]?.({ conversationId, senderId: 12 });
  const requestCount = async () => {
    await jest.advanceTimersByTimeAsync(2_000);
    return listMock.mock.calls.length;
  };
  unread.handleRead('0');
  expect(await requestCount()).toBe(1);
  unread.handleRead('0');
  emit('chat:message:read', 0);
  expect(await requestCount()).toBe(1);
  unread.handleRead('1');
  expect(await requestCount()).toBe(2);

  unread.countFrom(conversationsWith(0, 0));
  emit('chat:message:new', 0);
  emit('chat:message:read', 0);
  expect(unread.get()).toBe(1);
  unread.cancelRecount();
  unread.countFrom(conversationsWith(1, 0));
  expect(await requestCount()).toBe(2);
  emit('chat:message:read', 0);
  expect(await requestCount()).toBe(3);
  listMock.mockResolvedValue(conversationsWith(0, 2));
  emit('chat:message:deleted', 1);
  expect(await requestCount()).toBe(4);
  expect(unread.get()).toBe(2);
  jest.useRealTimers();
});

test('counts again on a new page after five minutes, and at once for the next member', async () => {
  jest.useFakeTimers();
  listMock.mockReset().mockResolvedValue(conversationsWith(1));
  const unread = new UnreadStore();
  const requestCount = async (ms: number) => {
    await jest.advanceTimersByTimeAsync(ms);
    unread.refreshIfOld();
    await jest.advanceTimersByTimeAsync(2_000);
    return listMock.mock.calls.length;
  };
  expect([await requestCount(0), await requestCount(0), await requestCount(4 * 60_000)]).toEqual([
    1, 1, 1,
  ]);
  expect(await requestCount(60_000)).toBe(2);
  account.noteSessionChange();
  account.setMember(5);
  expect(await requestCount(0)).toBe(3);
  jest.useRealTimers();
});

test('counts once after many events, once after the app was in the background, and not while the inbox is open', async () => {
  jest.useFakeTimers();
  listMock.mockReset().mockResolvedValue(conversationsWith(1));
  let returnToApp = () => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    returnToApp = () => listener('active');
    return { remove: () => undefined } as never;
  });
  const unread = new UnreadStore();
  unread.subscribe(() => undefined);
  const receive = async (times: number, pauseMs: number) => {
    for (let count = 0; count < times; count += 1) {
      mockHandlers['chat:message:new']?.({ conversationId: 1, senderId: 12 });
      await jest.advanceTimersByTimeAsync(pauseMs);
    }
  };
  await receive(3, 1_000);
  expect(listMock).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(200);
  expect(listMock).toHaveBeenCalledTimes(1);
  // In a busy group there is no pause.
  await receive(25, 1_000);
  expect(listMock).toHaveBeenCalledTimes(3);
  await jest.advanceTimersByTimeAsync(2_000);

  listMock.mockClear();
  AppState.currentState = 'background';
  await receive(3, 5_000);
  expect(listMock).not.toHaveBeenCalled();
  AppState.currentState = 'active';
  returnToApp();
  returnToApp();
  expect(listMock).toHaveBeenCalledTimes(1);

  const readInbox = jest.fn();
  const close = unread.replaceCount(readInbox);
  await receive(1, 2_000);
  close();
  expect(readInbox).toHaveBeenCalledTimes(1);
  expect(listMock).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
