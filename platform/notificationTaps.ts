import { record } from '@/utils/json';
import { serverNow } from '@/utils/time';
import { whenIdle } from './idle';

type Unsubscribe = () => void;

let handledTap = '';

/**
 * Calls `listener` once for each tap on one of the app's notifications, including the tap that
 * started the app. It gets the notification's data and its age in milliseconds.
 */
export function onNotificationTap(listener: (data: unknown, age: number) => void): Unsubscribe {
  let hasEnded = false;
  let unsubscribe: Unsubscribe = () => {};
  const listen = async () => {
    const notifications = await import('expo-notifications');
    if (hasEnded) return;
    type Response = Parameters<
      Parameters<typeof notifications.addNotificationResponseReceivedListener>[0]
    >[0];
    const handleResponse = ({ notification: { date, request } }: Response) => {
      const tap = `${request.identifier} ${date}`;
      if (tap === handledTap) return;
      handledTap = tap;
      // A push has the server's time, a local notification has the phone's.
      const isPush = record(request.trigger).type === 'push';
      listener(request.content.data, (isPush ? serverNow() : Date.now()) - date);
    };
    const subscription = notifications.addNotificationResponseReceivedListener(handleResponse);
    unsubscribe = () => subscription.remove();
    const firstResponse = notifications.getLastNotificationResponse();
    if (firstResponse) handleResponse(firstResponse);
  };
  // Lets the first screen appear before this. Until then, the phone keeps the tap.
  whenIdle(() => void listen());
  return () => {
    hasEnded = true;
    unsubscribe();
  };
}
