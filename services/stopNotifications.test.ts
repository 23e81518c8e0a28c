/*
 * Checks the loop that ends notifications after a sign-out, with the real platform module on top
 * of mocked Expo libraries and a storage in memory. Fake timers step through its pauses, and the
 * number of unregister calls shows how often it tried. The account and the storage carry over from
 * the first test to the second.
 */
import * as library from 'expo-notifications';
import { account } from '@/api/account';
import { registerForPushNotifications } from '@/platform/notifications';
import { stopNotifications } from './stopNotifications';

const mockStored = new Map<string, string>();
jest.mock('@/platform/storage', () => ({
  storage: {
    get: async (key: string) => mockStored.get(key) ?? null,
    set: async (key: string, value: string) => mockStored.set(key, value),
    remove: async (key: string) => mockStored.delete(key),
  },
}));
jest.mock('@/platform/settings', () => ({ PUSH_PROJECT_ID: 'brivano' }));
jest.mock('expo-device', () => ({ isDevice: true }));
jest.mock('expo-notifications', () => ({
  AndroidImportance: {},
  setNotificationHandler: () => {},
  setNotificationChannelAsync: async () => null,
  getPermissionsAsync: async () => ({ status: 'granted' }),
  getExpoPushTokenAsync: jest.fn(),
  dismissAllNotificationsAsync: jest.fn(async () => {}),
  setAutoServerRegistrationEnabledAsync: jest.fn(async () => {}),
  unregisterForNotificationsAsync: jest.fn(),
}));
const { getExpoPushTokenAsync, dismissAllNotificationsAsync, unregisterForNotificationsAsync } =
  jest.mocked(library);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('stops push notifications after an offline sign-out, as soon as there is a connection', async () => {
  getExpoPushTokenAsync.mockResolvedValue({ type: 'expo', data: 'of the first' });
  account.setMember(3);
  await registerForPushNotifications();
  account.setMember(undefined);
  unregisterForNotificationsAsync.mockRejectedValueOnce(new Error('offline')).mockResolvedValue();
  const silencing = stopNotifications();
  // Advancing by zero lets the first, failing attempt finish without ending the 5 s pause that
  // follows it.
  await jest.advanceTimersByTimeAsync(0);
  expect(dismissAllNotificationsAsync).toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(5_000);
  await silencing;
  expect(unregisterForNotificationsAsync).toHaveBeenCalledTimes(2);
  // If a visitor opens the app later, there is nothing to stop.
  await stopNotifications();
  expect(unregisterForNotificationsAsync).toHaveBeenCalledTimes(2);

  getExpoPushTokenAsync.mockResolvedValue({ type: 'expo', data: 'of the second' });
  account.setMember(4);
  expect(await registerForPushNotifications()).toBe('of the second');
});

test('stops trying when the next member signs in', async () => {
  await registerForPushNotifications();
  account.setMember(undefined);
  // The reset also drops the calls counted in the first test, so the final count is this test's
  // own.
  unregisterForNotificationsAsync.mockReset().mockRejectedValue(new Error('offline'));
  const silencing = stopNotifications();
  await jest.advanceTimersByTimeAsync(0);
  account.setMember(5);
  // The loop looks at the uid again after its pause, so it ends at 5 s. Without that check,
  // further attempts at 5, 15 and 35 s would bring the count to 4.
  await jest.advanceTimersByTimeAsync(60_000);
  await silencing;
  expect(unregisterForNotificationsAsync).toHaveBeenCalledTimes(1);
});
