import { whenIdle } from './idle';

type End = () => void;

let handled = '';

/**
 * Taps on the app's notifications, each of them once, also the one that started the app. The
 * listener gets the notification's data and when it was posted, in milliseconds since the epoch.
 */
export function onNotificationTap(listener: (data: unknown, postedAt: unknown) => void): End {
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
      listener(request.content.data, date);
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
