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

let pushToken: string | undefined;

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
    const { getExpoPushTokenAsync } = await library();
    const { data } = await getExpoPushTokenAsync({ projectId: PUSH_PROJECT_ID || undefined });
    pushToken = data;
  } catch (error) {
    console.warn('Failed to get push token:', error);
  }
  return pushToken;
}

/** Makes the channel of the chat messages, which by itself has the default sound. */
export async function prepareMessageNotifications(): Promise<void> {
  const { AndroidNotificationVisibility } = await library();
  await setChannel('messages', 'Messages', {
    lockscreenVisibility: AndroidNotificationVisibility.PUBLIC,
  });
}

export async function notifyOfMessage(notification: LocalNotification): Promise<void> {
  const { scheduleNotificationAsync } = await library();
  await scheduleNotificationAsync({
    content: { ...notification, sound: 'default' },
    trigger: { channelId: 'messages' },
  });
}
