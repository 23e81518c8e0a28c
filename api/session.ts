import { clearCookies } from '../platform/cookies';
import { secureStorage } from '../platform/secureStorage';
import { account } from './account';

const TOKEN = 'plendo_access_token';
const REFRESH = 'plendo_refresh_token';
const LOGGED_IN = 'logged_in';
const COOKIE = 'session_cookie';
const KEYS = [TOKEN, REFRESH, LOGGED_IN, COOKIE] as const;

/** The session that requests carry, and its copy in the phone's secure storage. */
export const session = {
  token: undefined as string | undefined,
  refreshToken: undefined as string | undefined,
  loggedIn: false,
  /** What the server last called the session in a cookie. */
  cookie: undefined as string | undefined,

  /** Takes the stored session up again; answers whether there is one, perhaps in a cookie alone. */
  async restore(): Promise<boolean> {
    const before = account.count();
    const [token, refreshToken, loggedIn, cookie] = await Promise.all(
      KEYS.map((key) => secureStorage.get(key)),
    );
    // A sign-in that was quicker than the storage stays.
    if (account.count() === before && loggedIn === 'true') {
      session.loggedIn = true;
      session.token = token || undefined;
      session.refreshToken = refreshToken || undefined;
      session.cookie ??= cookie || undefined;
    }
    return session.loggedIn;
  },

  /** A sign-in succeeded. Without a token of its own nothing of an earlier one may stay. */
  async begin(token: string | undefined): Promise<void> {
    account.sessionChanged();
    session.loggedIn = true;
    session.token = token;
    session.refreshToken = undefined;
    try {
      await Promise.all([
        token ? secureStorage.set(TOKEN, token) : secureStorage.remove(TOKEN),
        secureStorage.remove(REFRESH),
        keepCookie(),
      ]);
      await secureStorage.set(LOGGED_IN, 'true');
    } catch {
      // This session then lasts until the app closes, and no older one comes back after it.
      await forgetStored();
    }
  },

  /**
   * Phones hand over the cookies of replies; browsers keep them to themselves. A phone sends them along
   * with the next call, also those of a reply to what was `asked` under another session.
   */
  hearCookie(asked: number, cookies: string | null = null): void {
    if (account.count() !== asked) {
      clearCookies();
      return;
    }
    const [, id] = /(?:^|,\s*)session_id=([^;,\s]+)/.exec(cookies ?? '') ?? [];
    if (!id || id === session.cookie) return;
    session.cookie = id;
    if (session.loggedIn) keepCookie().catch(() => undefined);
  },

  async end(): Promise<void> {
    account.sessionChanged();
    const { token } = session;
    session.loggedIn = false;
    session.token = undefined;
    session.refreshToken = undefined;
    session.cookie = undefined;
    clearCookies();
    const ended = account.count();
    const stored = await secureStorage.get(TOKEN).catch(() => token);
    // Another tab of the browser, or a sign-in meanwhile, may have stored somebody else's.
    if ((stored ?? undefined) === token && account.count() === ended) await forgetStored();
  },
};

/** Only a session without a token needs it at the next start. */
const keepCookie = (): Promise<unknown> =>
  session.cookie && !session.token
    ? secureStorage.set(COOKIE, session.cookie)
    : secureStorage.remove(COOKIE);

async function forgetStored(): Promise<void> {
  await Promise.allSettled(KEYS.map((key) => secureStorage.remove(key)));
}

/**
 * What a request for a file of ours carries. It names the session also where there is no token: phones
 * fetch files by clients that have no cookies.
 */
export function cookieHeader(): { Cookie: string } | undefined {
  const id = session.token ?? session.cookie;
  return id ? { Cookie: `session_id=${id}` } : undefined;
}

/** What a call to our origin carries. */
export function sessionHeaders(): Record<string, string> {
  const { token } = session;
  return { ...(token && { Authorization: `Bearer ${token}` }), ...cookieHeader() };
}
