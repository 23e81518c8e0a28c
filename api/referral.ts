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

  /** A sign-up took it along. Not each of them tells whose account it has opened. */
  async spend(code: string, uid: unknown): Promise<void> {
    await secureStorage.set(JOINED, `${uid ?? ''} ${code}`).catch(() => undefined);
    await secureStorage.remove(KEY).catch(() => undefined);
  },

  /** Whether the signed-in member joined by this code. */
  async hasBrought(uid: number, code: string): Promise<boolean> {
    const kept = (await secureStorage.get(JOINED).catch(() => null)) ?? '';
    // A sign-up signs the member in, and so asks first.
    if (kept === ` ${code}`) await pendingReferral.spend(code, uid);
    return [` ${code}`, `${uid} ${code}`].includes(kept);
  },
};
