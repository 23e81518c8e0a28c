import { account } from '@/api/account';
import { endNotifications } from '@/platform/notifications';
import { pause } from '@/utils/pause';

const MIN_PAUSE_MS = 5_000;
const MAX_PAUSE_MS = 30 * 60_000;

/**
 * Stops the notifications of a member who has signed out. The server can't remove a phone from its
 * list, so the phone does it. Retries until that has worked or somebody signs in.
 */
export async function stopNotifications(): Promise<void> {
  let ms = MIN_PAUSE_MS;
  while (account.uid() === undefined) {
    const isDone = await endNotifications().then(
      () => true,
      () => false,
    );
    if (isDone) return;
    await pause(ms);
    ms = Math.min(2 * ms, MAX_PAUSE_MS);
  }
}
