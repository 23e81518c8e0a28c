import { api } from '../api/backend';
import { filled, number, present, record, text, type Wire } from '../utils/json';
import { answered } from '../utils/reply';
import { AccountStore } from './accountStore';
import { depositsIn } from './balance';
import { readProfile } from './me';

/** What the frame shows around every screen. */
export interface HeaderFigures {
  notifications: number;
  login: string;
  name: string;
  /** The cash wallet in US dollars. */
  cash: number;
  /** The part of it that pays entry fees. */
  deposits: number;
  referralCode: string;
}

const NONE: HeaderFigures = {
  notifications: 0,
  login: '',
  name: '',
  cash: 0,
  deposits: 0,
  referralCode: '',
};

export const figures = new AccountStore<HeaderFigures>(NONE);

/** Reads the figures again, each for itself. Whatever can't be read stays as it was. */
export async function refreshFigures(): Promise<void> {
  await Promise.all([
    read('cash', api.getWalletBalance, (wallet) => {
      if (present(wallet.balance) === undefined) return {};
      return { cash: number(wallet.balance), deposits: depositsIn(wallet) };
    }),
    read('notifications', api.getUnreadCount, ({ count, unread_count }, before) => ({
      notifications: number(present(count, unread_count), before.notifications),
    })),
    read('profile', readProfile, ({ login, email, name }, before) => ({
      login: text(filled(login, email)) || before.login,
      name: text(name) || before.name,
    })),
    read('studio', readStudio, ({ referral_code }, before) => ({
      referralCode: text(referral_code) || before.referralCode,
    })),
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
