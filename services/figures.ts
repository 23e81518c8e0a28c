import { api } from '../api/backend';
import { number, present, text } from '../utils/json';
import { answered } from '../utils/reply';
import { AccountStore } from './accountStore';

/** What the frame shows around every screen. */
interface HeaderFigures {
  notifications: number;
  referralCode: string;
}

const NONE: HeaderFigures = { notifications: 0, referralCode: '' };

export const figures = new AccountStore<HeaderFigures>(NONE);

/** Reads the figures again, each for itself. */
export async function refreshFigures(): Promise<void> {
  const news = figures.read(
    () => api.getUnreadCount().then(answered),
    ({ count, unread_count }, now) => ({
      ...now,
      notifications: number(present(count, unread_count), now.notifications),
    }),
    'notifications',
  );
  // It never changes.
  const code = figures.get().referralCode
    ? undefined
    : figures.read(
        () => api.read('/api/studio/stats').then(answered),
        ({ referral_code }, now) => ({ ...now, referralCode: text(referral_code) }),
        'code',
      );
  await Promise.all([news, code]);
}
