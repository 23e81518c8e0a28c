import { secureStorage } from '../platform/secureStorage';

const KEY = 'pending_referral_code';
const CODE = /^[A-Za-z0-9_-]{4,32}$/;

/** The code of a friend's link, kept until the sign-up that carries it. */
export const pendingReferral = {
  async remember(code: string | null | undefined): Promise<void> {
    const trimmed = code?.trim() ?? '';
    if (CODE.test(trimmed)) await secureStorage.set(KEY, trimmed);
  },
  read: async (): Promise<string | undefined> =>
    (await secureStorage.get(KEY).catch(() => null)) ?? undefined,
  forget: (): Promise<void> => secureStorage.remove(KEY).catch(() => undefined),
};
