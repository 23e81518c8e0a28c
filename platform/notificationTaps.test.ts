/*
 * Checks which clock a tap's age is measured against. The mocks run idle work at once and hand the
 * listener to `mockTap`, through which the test sends its taps.
 */
import { setServerTime } from '@/utils/time';
import { onNotificationTap } from './notificationTaps';

const HOUR = 3_600_000;

let mockTap = (_response: object) => {};
jest.mock('./idle', () => ({ whenIdle: (work: () => void) => work() }));
jest.mock('expo-notifications', () => ({
  addNotificationResponseReceivedListener: (listener: typeof mockTap) => {
    mockTap = listener;
  },
  getLastNotificationResponse: () => null,
}));

test('the age of a push depends on the server’s clock, that of a local notification on the phone’s', async () => {
  // The phone's clock is an hour fast.
  const now = Date.now();
  setServerTime(new Date(now - HOUR).toUTCString(), 0);
  const fresh: boolean[] = [];
  // The wrong clock would shift an age by a full hour, beyond this limit.
  onNotificationTap((_data, age) => fresh.push(Math.abs(age) < HOUR / 2));
  // The listener is only added after a dynamic import has resolved.
  await new Promise(setImmediate);
  const tap = (identifier: string, date: number, trigger: object | null) =>
    mockTap({ notification: { date, request: { identifier, trigger, content: {} } } });
  tap('push', now - HOUR, { type: 'push' });
  tap('chat 7', now, { channelId: 'messages' });
  expect(fresh).toEqual([true, true]);
});
