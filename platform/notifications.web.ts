import type { LocalNotification } from './types';

/** Browsers let a page ask only after a tap, so the app takes the permission that it finds. */
export const notificationPermission = async (): Promise<boolean> =>
  'Notification' in window && Notification.permission === 'granted';

/** The push service of the phones doesn't reach browsers. */
export const registerForPushNotifications = async (): Promise<string | undefined> => undefined;

/** Those of a browser leave its screen by themselves. */
export const endNotifications = async (): Promise<void> => {};

export const prepareMessageNotifications = async (): Promise<void> => {};

export async function notifyOfMessage({ title, body, data }: LocalNotification): Promise<void> {
  if (!(await notificationPermission())) return;
  const shown = new Notification(title, { body });
  shown.onclick = () => {
    window.focus();
    window.dispatchEvent(new CustomEvent('notification-tap', { detail: data }));
  };
}
