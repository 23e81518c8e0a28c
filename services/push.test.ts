/*
 * Drives the retry loop of the push registration on fake time. The mocked chat service answers
 * false until a test changes that, and the captured listener stands for a reconnection. The count
 * of calls to the chat service shows when the loop tries again or has ended.
 */
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { registerPushDevice } from '@/api/chat';
import { keepPushesRegistered } from './push';

let mockReconnect = () => {};
jest.mock('@/api/chatSocket', () => ({
  chatSocket: {
    on: (_event: string, listener: () => void) => {
      mockReconnect = listener;
      return () => {
        mockReconnect = () => {};
      };
    },
  },
}));
jest.mock('@/api/chat', () => ({ registerPushDevice: jest.fn() }));
jest.mock('@/platform/notifications', () => ({
  registerForPushNotifications: async () => 'the push token of this phone',
}));
const register = jest.mocked(registerPushDevice);

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(api, 'registerPushToken').mockResolvedValue({});
  register.mockReset().mockResolvedValue(false);
  account.setMember(3);
});
afterEach(() => jest.useRealTimers());

/** Returns how often the app has asked the chat service after this many seconds. */
async function triesAfter(seconds: number): Promise<number> {
  await jest.advanceTimersByTimeAsync(seconds * 1000);
  return register.mock.calls.length;
}

test('retries a lost registration after longer and longer pauses, and at once after a reconnection', async () => {
  keepPushesRegistered();
  // The pauses are 5 s, then 10 s: tries come at 0 and 5 s, none by 14 s, and the third at 15 s.
  expect([await triesAfter(0), await triesAfter(5), await triesAfter(9)]).toEqual([1, 2, 2]);
  expect(await triesAfter(1)).toBe(3);
  register.mockResolvedValue(true);
  mockReconnect();
  expect(await triesAfter(86_400)).toBe(4);
});

test('stops when the account changes', async () => {
  keepPushesRegistered();
  expect(await triesAfter(0)).toBe(1);
  // The loop compares the uid with the one it began with, so the reconnection below makes it
  // unsubscribe without another call.
  account.setMember(4);
  mockReconnect();
  expect(await triesAfter(86_400)).toBe(1);
});
