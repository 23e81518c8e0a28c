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

let asking: Promise<boolean> | undefined;

/** Whether the member lets the app notify; asks when that is open. Askers share one question. */
export function notificationPermission(): Promise<boolean> {
  asking ??= askPermission().finally(() => {
    asking = undefined;
  });
  return asking;
}

async function askPermission(): Promise<boolean> {
  const { getPermissionsAsync, requestPermissionsAsync } = await library();
  const known = await getPermissionsAsync();
  return known.status === 'granted' || (await requestPermissionsAsync()).status === 'granted';
}

/** The token under which pushes reach this phone, or none. */
export async function registerForPushNotifications(): Promise<string | undefined> {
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
    return data;
  } catch (error) {
    console.warn('Failed to get push token:', error);
    return undefined;
  }
}

/** Makes the channel of the chat messages; without it they would come without a sound. */
export async function prepareMessageNotifications(): Promise<void> {
  const { AndroidNotificationVisibility } = await library();
  await setChannel('messages', 'Messages', {
    lockscreenVisibility: AndroidNotificationVisibility.PUBLIC,
    sound: 'default',
  });
}

export async function notifyOfMessage(notification: LocalNotification): Promise<void> {
  const { scheduleNotificationAsync } = await library();
  await scheduleNotificationAsync({
    content: { ...notification, sound: 'default' },
    trigger: { channelId: 'messages' },
  });
}
