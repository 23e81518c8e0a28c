import type { LocalNotification } from './types';

/** Browsers only let a page ask after a tap, so this only returns the current permission. */
export const allowNotifications = async (): Promise<boolean> =>
  'Notification' in window && Notification.permission === 'granted';

/** The push service for phones doesn't reach browsers. */
export const registerForPushNotifications = async (): Promise<string | undefined> => undefined;

/** Browsers remove their notifications automatically. */
export const endNotifications = async (): Promise<void> => {};

export const prepareMessageNotifications = async (): Promise<void> => {};

export async function notifyOfMessage({ title, body, data }: LocalNotification): Promise<void> {
  if (!(await allowNotifications())) return;
  const notification = new Notification(title, { body });
  notification.onclick = () => {
    window.focus();
    window.dispatchEvent(new CustomEvent('notification-tap', { detail: data }));
  };
}
