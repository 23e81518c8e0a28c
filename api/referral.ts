import { secureStorage } from '../platform/secureStorage';

const KEY = 'pending_referral_code';
/** The code that the last sign-up on this phone took along, after the member's id. */
const JOINED = 'joined_referral_code';
const CODE = /^[A-Za-z0-9_-]{4,32}$/;

/** The code of a friend's link, kept until the sign-up that carries it. */
export const pendingReferral = {
  async remember(code: string | null | undefined): Promise<void> {
    const trimmed = code?.trim() ?? '';
    if (CODE.test(trimmed)) await secureStorage.set(KEY, trimmed);
  },
  read: async (): Promise<string | undefined> =>
    (await secureStorage.get(KEY).catch(() => null)) ?? undefined,

  /** A sign-up took it along, or one that only signed a member in: the answer is the same. */
  async spend(code: string): Promise<void> {
    await secureStorage.set(JOINED, ` ${code}`).catch(() => undefined);
    await secureStorage.remove(KEY).catch(() => undefined);
  },

  /** The first profile that is read after it tells whose account that is, and whether it is new. */
  async settle(uid: number, isNew: boolean): Promise<void> {
    const kept = await joined();
    if (!kept.startsWith(' ')) return;
    const settling = isNew ? secureStorage.set(JOINED, uid + kept) : secureStorage.remove(JOINED);
    await settling.catch(() => undefined);
  },

  /** Whether the signed-in member joined by this code. */
  hasBrought: async (uid: number, code: string): Promise<boolean> =>
    [` ${code}`, `${uid} ${code}`].includes(await joined()),
};

const joined = async (): Promise<string> =>
  (await secureStorage.get(JOINED).catch(() => null)) ?? '';
