import { api } from '../api/backend';

export { registerForPushNotifications } from '../platform/notifications';

/** Lets the backend reach this phone. Never fails: the next start tries again. */
export async function sendTokenToBackend(token: string): Promise<void> {
  try {
    await api.registerPushToken(token);
  } catch (error) {
    console.warn('Failed to register push token:', error);
  }
}
