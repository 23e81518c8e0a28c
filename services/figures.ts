import { account } from '../api/account';
import { api } from '../api/backend';
import { filled, number, present, record, text } from '../utils/json';
import { Store } from '../utils/store';
import { readProfile } from './me';

/** What the frame shows around every screen. */
export interface HeaderFigures {
  notifications: number;
  login: string;
  name: string;
  /** The cash wallet in US dollars. */
  cash: number;
  referralCode: string;
}

const NONE: HeaderFigures = { notifications: 0, login: '', name: '', cash: 0, referralCode: '' };

export const figures = new Store<HeaderFigures>(NONE);

account.onChange(() => figures.set(NONE));

/** Reads the figures again. Whatever can't be read stays as it was. */
export async function refreshFigures(): Promise<void> {
  const replies = await Promise.all(
    [
      api.getWalletBalance(),
      api.getUnreadCount(),
      readProfile(),
      api.call('/api/studio/stats'),
    ].map((reading) => reading.then(record, () => record(undefined))),
  );
  const [wallet = {}, unread = {}, profile = {}, studio = {}] = replies;
  const before = figures.get();
  figures.set({
    cash: number(present(wallet.balance), before.cash),
    notifications: number(present(unread.count, unread.unread_count), before.notifications),
    login: text(filled(profile.login, profile.email)) || before.login,
    name: text(profile.name) || before.name,
    referralCode: text(studio.referral_code) || before.referralCode,
  });
}
