import { account } from '../api/account';
import { endNotifications } from '../platform/notifications';
import { pause } from '../utils/pause';

const SHORTEST_PAUSE_MS = 5_000;
const LONGEST_PAUSE_MS = 30 * 60_000;

/**
 * After a sign-out the phone shows no more messages of the member. The server knows no way to leave
 * a phone out, so the phone ends it itself: tried until it has worked or somebody signs in.
 */
export async function silence(): Promise<void> {
  let ms = SHORTEST_PAUSE_MS;
  while (account.uid() === undefined) {
    const isDone = await endNotifications().then(
      () => true,
      () => false,
    );
    if (isDone) return;
    await pause(ms);
    ms = Math.min(2 * ms, LONGEST_PAUSE_MS);
  }
}
