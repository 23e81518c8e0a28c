import { clearCookies } from '../platform/cookies';
import { secureStorage } from '../platform/secureStorage';
import { account } from './account';

const TOKEN = 'plendo_access_token';
const REFRESH = 'plendo_refresh_token';
const LOGGED_IN = 'logged_in';

/** The session that requests carry, and its copy in the phone's secure storage. */
export const session = {
  token: undefined as string | undefined,
  refreshToken: undefined as string | undefined,
  loggedIn: false,

  /** Takes the stored session up again; answers whether there is one, perhaps in a cookie alone. */
  async restore(): Promise<boolean> {
    const before = account.count();
    const [token, refreshToken, loggedIn] = await Promise.all(
      [TOKEN, REFRESH, LOGGED_IN].map((key) => secureStorage.get(key)),
    );
    // A sign-in that was quicker than the storage stays.
    if (account.count() === before && loggedIn === 'true') {
      session.loggedIn = true;
      session.token = token || undefined;
      session.refreshToken = refreshToken || undefined;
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
      ]);
      await secureStorage.set(LOGGED_IN, 'true');
    } catch {
      // This session then lasts until the app closes, and no older one comes back after it.
      await forgetStored();
    }
  },

  async end(): Promise<void> {
    account.sessionChanged();
    const { token } = session;
    session.loggedIn = false;
    session.token = undefined;
    session.refreshToken = undefined;
    clearCookies();
    const ended = account.count();
    const stored = await secureStorage.get(TOKEN).catch(() => token);
    // Another tab of the browser, or a sign-in meanwhile, may have stored somebody else's.
    if ((stored ?? undefined) === token && account.count() === ended) await forgetStored();
  },
};

async function forgetStored(): Promise<void> {
  await Promise.allSettled([TOKEN, REFRESH, LOGGED_IN].map((key) => secureStorage.remove(key)));
}

export function cookieHeader(): { Cookie: string } | undefined {
  return session.token ? { Cookie: `session_id=${session.token}` } : undefined;
}

/** What a request to our origin carries while a member is signed in. */
export function sessionHeaders(): Record<string, string> {
  return session.token ? { Authorization: `Bearer ${session.token}`, ...cookieHeader() } : {};
}
