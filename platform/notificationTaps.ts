import { record } from '../utils/json';
import { serverNow } from '../utils/time';
import { whenIdle } from './idle';

type End = () => void;

let handled = '';

/**
 * Taps on the app's notifications, each of them once, also the one that started the app. The
 * listener gets the notification's data and how many milliseconds ago it was posted.
 */
export function onNotificationTap(listener: (data: unknown, age: number) => void): End {
  let ended = false;
  let end: End = () => {};
  const listen = async () => {
    const notifications = await import('expo-notifications');
    if (ended) return;
    type Response = Parameters<
      Parameters<typeof notifications.addNotificationResponseReceivedListener>[0]
    >[0];
    const take = ({ notification: { date, request } }: Response) => {
      const tap = `${request.identifier} ${date}`;
      if (tap === handled) return;
      handled = tap;
      // A push has the server's time, the phone's own notices have the phone's.
      const isPush = record(request.trigger).type === 'push';
      listener(request.content.data, (isPush ? serverNow() : Date.now()) - date);
    };
    const taken = notifications.addNotificationResponseReceivedListener(take);
    end = () => taken.remove();
    const first = notifications.getLastNotificationResponse();
    if (first) take(first);
  };
  // The first screen comes first; until then the phone keeps the tap.
  whenIdle(() => void listen());
  return () => {
    ended = true;
    end();
  };
}
