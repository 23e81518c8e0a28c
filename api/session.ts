import { clearCookies } from '@/platform/cookies';
import { secureStorage } from '@/platform/secureStorage';
import { account } from './account';

const TOKEN_KEY = 'plendo_access_token';
const REFRESH_KEY = 'plendo_refresh_token';
const LOGGED_IN_KEY = 'logged_in';
const COOKIE_KEY = 'session_cookie';
const KEYS = [TOKEN_KEY, REFRESH_KEY, LOGGED_IN_KEY, COOKIE_KEY] as const;

/** The session that requests carry, and its copy in the phone's secure storage. */
export const session = {
  token: undefined as string | undefined,
  refreshToken: undefined as string | undefined,
  isLoggedIn: false,
  /** The session's id from the server's last cookie. */
  cookie: undefined as string | undefined,

  /**
   * Restores the stored session, which may consist of only a cookie. Returns whether there is one.
   */
  async restore(): Promise<boolean> {
    const before = account.sessionNumber();
    const [token, refreshToken, isLoggedIn, cookie] = await Promise.all(
      KEYS.map((key) => secureStorage.get(key)),
    );
    // If the member has signed in before the storage was read, that session stays.
    if (account.sessionNumber() === before && isLoggedIn === 'true') {
      session.isLoggedIn = true;
      session.token = token || undefined;
      session.refreshToken = refreshToken || undefined;
      session.cookie ??= cookie || undefined;
    }
    return session.isLoggedIn;
  },

  /**
   * Call this after a sign-in. If it returned no token, an earlier session's token must not stay.
   */
  async begin(token: string | undefined): Promise<void> {
    account.noteSessionChange();
    session.isLoggedIn = true;
    session.token = token;
    session.refreshToken = undefined;
    try {
      await Promise.all([
        token ? secureStorage.set(TOKEN_KEY, token) : secureStorage.remove(TOKEN_KEY),
        secureStorage.remove(REFRESH_KEY),
        keepCookie(),
      ]);
      await secureStorage.set(LOGGED_IN_KEY, 'true');
    } catch {
      // This session only lasts until the app closes. After that, no older session may be restored.
      await forgetStoredSession();
    }
  },

  /**
   * Stores the session from a reply's cookies, which the app can only read on phones. If the
   * session of the request has ended, the cookies are deleted, as phones would send them with the
   * next call.
   */
  readCookie(sessionNumber: number, cookies: string | null = null): void {
    if (account.sessionNumber() !== sessionNumber) {
      clearCookies();
      return;
    }
    const [, id] = /(?:^|,\s*)session_id=([^;,\s]+)/.exec(cookies ?? '') ?? [];
    if (!id || id === session.cookie) return;
    session.cookie = id;
    if (session.isLoggedIn) keepCookie().catch(() => undefined);
  },

  async end(): Promise<void> {
    account.noteSessionChange();
    const { token } = session;
    session.isLoggedIn = false;
    session.token = undefined;
    session.refreshToken = undefined;
    session.cookie = undefined;
    clearCookies();
    const sessionNumber = account.sessionNumber();
    const storedToken = await secureStorage.get(TOKEN_KEY).catch(() => token);
    // Another browser tab, or a sign-in meanwhile, may have stored another session.
    if ((storedToken ?? undefined) === token && account.sessionNumber() === sessionNumber)
      await forgetStoredSession();
  },
};

/** Stores the cookie for the next start if the session has no token, and otherwise deletes it. */
const keepCookie = (): Promise<unknown> =>
  session.cookie && !session.token
    ? secureStorage.set(COOKIE_KEY, session.cookie)
    : secureStorage.remove(COOKIE_KEY);

async function forgetStoredSession(): Promise<void> {
  await Promise.allSettled(KEYS.map((key) => secureStorage.remove(key)));
}

/**
 * Returns the header for requests for our own files. It contains the session even without a token,
 * as phones download files with clients that have no cookies.
 */
export function cookieHeader(): { Cookie: string } | undefined {
  const id = session.token ?? session.cookie;
  return id ? { Cookie: `session_id=${id}` } : undefined;
}

/** Returns the headers for calls to our own origin. */
export function sessionHeaders(): Record<string, string> {
  const { token } = session;
  return { ...(token && { Authorization: `Bearer ${token}` }), ...cookieHeader() };
}
