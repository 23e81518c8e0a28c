import { account } from '@/api/account';
import { api } from '@/api/backend';
import { registerPushDevice } from '@/api/chat';
import { chatSocket } from '@/api/chatSocket';
import { registerForPushNotifications } from '@/platform/notifications';

export { registerForPushNotifications };

const MIN_PAUSE_MS = 5_000;
const MAX_PAUSE_MS = 30 * 60_000;

/**
 * Registers this phone for push notifications with the backend. Returns whether that worked. Never
 * throws.
 */
export async function sendTokenToBackend(token: string): Promise<boolean> {
  try {
    await api.registerPushToken(token);
    return true;
  } catch (error) {
    console.warn('Failed to register push token:', error);
    return false;
  }
}

/**
 * Registers this phone for the signed-in member's push notifications, so that it no longer gets the
 * last member's. Retries until that has worked.
 */
export function keepPushesRegistered(): void {
  const uid = account.uid();
  let pauseMs = MIN_PAUSE_MS;
  let retryTimer: ReturnType<typeof setTimeout> | undefined;
  let isRegistered = false;
  const isOver = () => isRegistered || account.uid() !== uid;

  async function tryRegistering(): Promise<void> {
    if (!isOver() && (await registerPhone())) isRegistered = true;
    clearTimeout(retryTimer);
    if (isOver()) {
      unsubscribe();
      return;
    }
    retryTimer = setTimeout(tryRegistering, pauseMs);
    pauseMs = Math.min(2 * pauseMs, MAX_PAUSE_MS);
  }
  const unsubscribe = chatSocket.on('connection:ready', () => void tryRegistering());
  void tryRegistering();
}

async function registerPhone(): Promise<boolean> {
  const token = await registerForPushNotifications().catch(() => undefined);
  if (!token) return false;
  const results = await Promise.all([sendTokenToBackend(token), registerPushDevice()]);
  return !results.includes(false);
}
