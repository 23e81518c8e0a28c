import { secureStorage } from '@/platform/secureStorage';

const PENDING_KEY = 'pending_referral_code';
/** The code that was sent with the last sign-up on this phone, after the member's id. */
const JOINED_KEY = 'joined_referral_code';
const CODE_FORMAT = /^[A-Za-z0-9_-]{4,32}$/;

/** The code from a friend's link, stored until a sign-up sends it. */
export const pendingReferral = {
  async remember(code: string | null | undefined): Promise<void> {
    const trimmed = code?.trim() ?? '';
    if (CODE_FORMAT.test(trimmed)) await secureStorage.set(PENDING_KEY, trimmed);
  },
  read: async (): Promise<string | undefined> =>
    (await secureStorage.get(PENDING_KEY).catch(() => null)) ?? undefined,

  /**
   * Call this when the code was sent with a sign-up. The reply doesn't show whether the account is
   * new or the member has only signed in.
   */
  async markSent(code: string): Promise<void> {
    await secureStorage.set(JOINED_KEY, ` ${code}`).catch(() => undefined);
    await secureStorage.remove(PENDING_KEY).catch(() => undefined);
  },

  /**
   * Call this with the first profile after the sign-up, which shows whose account it is and whether
   * it is new.
   */
  async confirmJoined(uid: number, isNew: boolean): Promise<void> {
    const code = await readJoinedCode();
    if (!code.startsWith(' ')) return;
    const storing = isNew
      ? secureStorage.set(JOINED_KEY, uid + code)
      : secureStorage.remove(JOINED_KEY);
    await storing.catch(() => undefined);
  },

  /** Whether the signed-in member joined with this code. */
  hasJoinedWith: async (uid: number, code: string): Promise<boolean> =>
    [` ${code}`, `${uid} ${code}`].includes(await readJoinedCode()),
};

const readJoinedCode = async (): Promise<string> =>
  (await secureStorage.get(JOINED_KEY).catch(() => null)) ?? '';
