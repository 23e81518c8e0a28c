import type { NotificationChannelInput } from 'expo-notifications';
import { PUSH_PROJECT_ID } from './settings';
import type { LocalNotification } from './types';

type Library = typeof import('expo-notifications');

const VIBRATION = [0, 250, 250, 250];

let loadedLibrary: Promise<Library> | undefined;

/**
 * Loads the package when it is first needed. From then on, notifications also appear while the app
 * is open.
 */
function loadLibrary(): Promise<Library> {
  loadedLibrary ??= import('expo-notifications').then((notifications) => {
    notifications.setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: true,
        shouldShowList: true,
        shouldPlaySound: true,
        shouldSetBadge: true,
      }),
    });
    return notifications;
  });
  return loadedLibrary;
}

async function setChannel(
  id: string,
  name: string,
  options: Partial<NotificationChannelInput> = {},
) {
  const { AndroidImportance, setNotificationChannelAsync } = await loadLibrary();
  const channel = { name, importance: AndroidImportance.MAX, vibrationPattern: VIBRATION };
  await setNotificationChannelAsync(id, { ...channel, ...options });
}

let permissionRequest: Promise<{ status: string }> | undefined;

/**
 * Returns whether the app may show notifications. Asks the member if they haven't decided yet, at
 * most once per run.
 */
export async function allowNotifications(): Promise<boolean> {
  const { getPermissionsAsync, requestPermissionsAsync } = await loadLibrary();
  const permission = await getPermissionsAsync();
  if (permission.status === 'granted') return true;
  permissionRequest ??= requestPermissionsAsync();
  return (await permissionRequest).status === 'granted';
}

/** Stored as long as pushes may reach this phone. */
const REGISTERED_KEY = 'pushes_reach_phone';

let pushToken: string | undefined;
let ending: Promise<void> | undefined;

/** Returns the token for sending pushes to this phone, or undefined if that isn't possible. */
export async function registerForPushNotifications(): Promise<string | undefined> {
  if (pushToken) return pushToken;
  const { isDevice } = await import('expo-device');
  if (!isDevice) {
    console.log('Push notifications require a physical device');
    return undefined;
  }
  try {
    if (!(await allowNotifications())) return undefined;
    await setChannel('default', 'Brivano');
    await ending?.catch(() => undefined);
    await (await import('./storage')).storage.set(REGISTERED_KEY, 'true');
    const { getExpoPushTokenAsync } = await loadLibrary();
    const { data } = await getExpoPushTokenAsync({ projectId: PUSH_PROJECT_ID || undefined });
    pushToken = data;
  } catch (error) {
    console.warn('Failed to get push token:', error);
  }
  return pushToken;
}

/**
 * Removes the app's notifications from the phone, and stops further pushes, even if the server
 * still sends some. Throws without a connection.
 */
export function endNotifications(): Promise<void> {
  ending ??= removeNotifications().finally(() => {
    ending = undefined;
  });
  return ending;
}

async function removeNotifications(): Promise<void> {
  pushToken = undefined;
  const { storage } = await import('./storage');
  const isRegistered = (await storage.get(REGISTERED_KEY)) !== null;
  if (!isRegistered && !loadedLibrary) return;
  const notifications = await loadLibrary();
  await notifications.dismissAllNotificationsAsync();
  if (!isRegistered) return;
  // Otherwise, the package would automatically register the phone's next token.
  await notifications.setAutoServerRegistrationEnabledAsync(false);
  await notifications.unregisterForNotificationsAsync();
  await storage.remove(REGISTERED_KEY);
}

/** Creates the notification channel for chat messages, with the default sound. */
export async function prepareMessageNotifications(): Promise<void> {
  const { AndroidNotificationVisibility } = await loadLibrary();
  await setChannel('messages', 'Messages', {
    lockscreenVisibility: AndroidNotificationVisibility.PUBLIC,
  });
}

/**
 * Shows a notification for a chat message. It replaces the last one of that chat: Android allows an
 * app 50 notifications, and then refuses all others, even pushes.
 */
export async function notifyOfMessage(notification: LocalNotification): Promise<void> {
  const { scheduleNotificationAsync } = await loadLibrary();
  await scheduleNotificationAsync({
    identifier: `chat ${notification.data.conversationId}`,
    content: { ...notification, sound: 'default' },
    trigger: { channelId: 'messages' },
  });
}
