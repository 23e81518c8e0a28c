import { api } from '../api/backend';
import { number, present, record, text, type Wire } from '../utils/json';
import { answered } from '../utils/reply';
import { AccountStore } from './accountStore';

/** What the frame shows around every screen. */
interface HeaderFigures {
  notifications: number;
  referralCode: string;
}

const NONE: HeaderFigures = { notifications: 0, referralCode: '' };

export const figures = new AccountStore<HeaderFigures>(NONE);

/** Reads the figures again, each for itself. Whatever can't be read stays as it was. */
export async function refreshFigures(): Promise<void> {
  await Promise.all([
    read('notifications', api.getUnreadCount, ({ count, unread_count }, before) => ({
      notifications: number(present(count, unread_count), before.notifications),
    })),
    // It never changes.
    figures.get().referralCode ||
      read('studio', readStudio, ({ referral_code }) => ({ referralCode: text(referral_code) })),
  ]);
}

const readStudio = () => api.read('/api/studio/stats');

function read(
  part: string,
  ask: () => Promise<object | null>,
  find: (reply: Wire, before: HeaderFigures) => Partial<HeaderFigures>,
): Promise<void> {
  return figures.read(
    () => ask().then(answered),
    (reply, before) => (reply ? { ...before, ...find(record(reply), before) } : before),
    part,
  );
}
