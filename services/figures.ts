import { api } from '../api/backend';
import { number, present, text } from '../utils/json';
import { requireReply } from '../utils/reply';
import { AccountStore } from './accountStore';
import { unfinishedWork } from './unfinishedWork';

/** What the frame shows around every screen. */
interface HeaderFigures {
  notifications: number;
  referralCode: string;
}

const NONE: HeaderFigures = { notifications: 0, referralCode: '' };

export const figures = new AccountStore<HeaderFigures>(NONE);

/**
 * Returns the referral code. It never changes, so it is stored: members also share links without a
 * connection, and get no reward if the code is missing.
 */
async function readCode(): Promise<string> {
  const name = unfinishedWork.nameOf('referral code');
  await unfinishedWork.read();
  const known = text(unfinishedWork.store.get()[name]);
  if (known) return known;
  const { referral_code } = await api.read('/api/studio/stats').then(requireReply);
  const code = text(referral_code);
  if (code) void unfinishedWork.keep(name, code);
  return code;
}

/** Loads the figures again. If one fails, the other still changes. */
export async function refreshFigures(): Promise<void> {
  const news = figures.read(
    () => api.getUnreadCount().then(requireReply),
    ({ count, unread_count }, now) => ({
      ...now,
      notifications: number(present(count, unread_count), now.notifications),
    }),
    'notifications',
  );
  const code = figures.get().referralCode
    ? undefined
    : figures.read(readCode, (referralCode, now) => ({ ...now, referralCode }), 'code');
  await Promise.all([news, code]);
}
