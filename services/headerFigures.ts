import { api } from '@/api/backend';
import { firstPresent, number, text } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { AccountStore } from './accountStore';
import { unfinishedWork } from './unfinishedWork';

/** What the frame shows around every screen. */
interface HeaderFigures {
  unreadCount: number;
  referralCode: string;
}

const NO_FIGURES: HeaderFigures = { unreadCount: 0, referralCode: '' };

export const figures = new AccountStore<HeaderFigures>(NO_FIGURES);

/**
 * Returns the referral code. It never changes, so it is stored: members also share links without a
 * connection, and get no reward if the code is missing.
 */
async function readReferralCode(): Promise<string> {
  const name = unfinishedWork.nameOf('referral code');
  await unfinishedWork.read();
  const savedCode = text(unfinishedWork.store.get()[name]);
  if (savedCode) return savedCode;
  const { referral_code } = await api.read('/api/studio/stats').then(requireReply);
  const code = text(referral_code);
  if (code) void unfinishedWork.keep(name, code);
  return code;
}

/** Loads the figures again. If one fails, the other still changes. */
export async function refreshFigures(): Promise<void> {
  const loadingCount = figures.read(
    () => api.getUnreadCount().then(requireReply),
    ({ count, unread_count }, current) => ({
      ...current,
      unreadCount: number(firstPresent(count, unread_count), current.unreadCount),
    }),
    'notifications',
  );
  const loadingCode = figures.get().referralCode
    ? undefined
    : figures.read(
        readReferralCode,
        (referralCode, current) => ({ ...current, referralCode }),
        'code',
      );
  await Promise.all([loadingCount, loadingCode]);
}
