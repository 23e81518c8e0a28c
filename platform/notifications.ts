import type { NotificationChannelInput } from 'expo-notifications';
import { PUSH_PROJECT_ID } from './settings';
import type { LocalNotification } from './types';

type Library = typeof import('expo-notifications');

const VIBRATION = [0, 250, 250, 250];

let loaded: Promise<Library> | undefined;

/** Loaded when first needed. From then on notifications also show while the app is open. */
function library(): Promise<Library> {
  loaded ??= import('expo-notifications').then((notifications) => {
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
  return loaded;
}

async function setChannel(id: string, name: string, more: Partial<NotificationChannelInput> = {}) {
  const { AndroidImportance, setNotificationChannelAsync } = await library();
  const channel = { name, importance: AndroidImportance.MAX, vibrationPattern: VIBRATION };
  await setNotificationChannelAsync(id, { ...channel, ...more });
}

let asked: Promise<{ status: string }> | undefined;

/** Whether the member lets the app notify. Asks when that is open, once in a run. */
export async function notificationPermission(): Promise<boolean> {
  const { getPermissionsAsync, requestPermissionsAsync } = await library();
  const known = await getPermissionsAsync();
  if (known.status === 'granted') return true;
  asked ??= requestPermissionsAsync();
  return (await asked).status === 'granted';
}

/** Stored from the first push on that may reach this phone until none can. */
const REACHED = 'pushes_reach_phone';

let pushToken: string | undefined;
let ending: Promise<void> | undefined;

/** The token under which pushes reach this phone, or none. */
export async function registerForPushNotifications(): Promise<string | undefined> {
  if (pushToken) return pushToken;
  const { isDevice } = await import('expo-device');
  if (!isDevice) {
    console.log('Push notifications require a physical device');
    return undefined;
  }
  try {
    if (!(await notificationPermission())) return undefined;
    await setChannel('default', 'Brivano');
    await ending?.catch(() => undefined);
    await (await import('./storage')).storage.set(REACHED, 'true');
    const { getExpoPushTokenAsync } = await library();
    const { data } = await getExpoPushTokenAsync({ projectId: PUSH_PROJECT_ID || undefined });
    pushToken = data;
  } catch (error) {
    console.warn('Failed to get push token:', error);
  }
  return pushToken;
}

/**
 * Takes what is shown off the phone and lets no more pushes come to it, whatever the server still
 * sends. Fails without a connection.
 */
export function endNotifications(): Promise<void> {
  ending ??= end().finally(() => {
    ending = undefined;
  });
  return ending;
}

async function end(): Promise<void> {
  pushToken = undefined;
  const { storage } = await import('./storage');
  const isReached = (await storage.get(REACHED)) !== null;
  if (!isReached && !loaded) return;
  const notifications = await library();
  await notifications.dismissAllNotificationsAsync();
  if (!isReached) return;
  // Else the next token of the phone would take the place of this one by itself.
  await notifications.setAutoServerRegistrationEnabledAsync(false);
  await notifications.unregisterForNotificationsAsync();
  await storage.remove(REACHED);
}

/** Makes the channel of the chat messages, which by itself has the default sound. */
export async function prepareMessageNotifications(): Promise<void> {
  const { AndroidNotificationVisibility } = await library();
  await setChannel('messages', 'Messages', {
    lockscreenVisibility: AndroidNotificationVisibility.PUBLIC,
  });
}

/**
 * The newest of each chat stands there. Android lets an app have 50 notices, and refuses what follows,
 * pushes too.
 */
export async function notifyOfMessage(notification: LocalNotification): Promise<void> {
  const { scheduleNotificationAsync } = await library();
  await scheduleNotificationAsync({
    identifier: `chat ${notification.data.conversationId}`,
    content: { ...notification, sound: 'default' },
    trigger: { channelId: 'messages' },
  });
}
