import { AccountChanged, account, SessionExpired } from '@/api/account';
import { type SignIn, setSessionExpiredCallback, type UserRecord } from '@/api/client';
import { api } from '@/api/visitor';
import { pause } from '@/utils/pause';
import { Store, useStore } from '@/utils/store';
import { withTimeout } from '@/utils/withTimeout';

/** How long the splash or a sign-in waits for the member's record, including all retries. */
const PATIENCE_MS = 10_000;
const CURRENCY_PATIENCE_MS = 1_500;
const FIRST_PAUSE_MS = 500;

export interface SessionUser extends Partial<Omit<UserRecord, 'hasProfile'>> {
  uid: number;
  name: string;
  email: string;
  /** The member signed in with a temporary password and must choose a new one. */
  mustResetPassword: boolean;
  needsEmailVerify?: boolean;
}

interface AuthState {
  user: SessionUser | undefined;
  /** True until the stored session has been restored or given up. */
  loading: boolean;
  /** A session is stored, but the server hasn't said yet whose it is. */
  isWaiting?: boolean;
  /** The last member didn't sign out: their session ended. */
  hasExpired?: boolean;
}

export const authStore = new Store<AuthState>({ user: undefined, loading: true });

/**
 * Whether a member has to be told if the session ends: they are signed in, or the stored session is
 * being restored.
 */
function mayBeSignedIn(): boolean {
  const { user, loading, isWaiting } = authStore.get();
  return Boolean(user || loading || isWaiting);
}

/** Every change of the signed-in member goes through here. */
function setUser(user: SessionUser | undefined, hasExpired = false): void {
  account.setMember(user?.uid, hasExpired);
  authStore.set({ ...authStore.get(), user, isWaiting: false, hasExpired });
}

/** The session in which a new password was chosen. The profile may still ask for one. */
let passwordSession: number | undefined;

function toSessionUser({ hasProfile: _, ...user }: UserRecord): SessionUser {
  const mustResetPassword = user.must_reset_password && passwordSession !== account.sessionNumber();
  return { ...user, mustResetPassword };
}

/** Call this when the server has accepted a new password instead of the temporary one. */
function clearPasswordReset(): void {
  passwordSession = account.sessionNumber();
  const { user } = authStore.get();
  if (user) setUser({ ...user, mustResetPassword: false });
}

/**
 * Restores the stored session. The app's root calls this once. `prepare` runs while the server is
 * asked whose session it is.
 */
export async function startSession(prepare?: () => Promise<unknown>): Promise<void> {
  setSessionExpiredCallback(() => {
    // This also runs when members sign out, and they know that already.
    if (mayBeSignedIn()) setUser(undefined, true);
  });
  const startedAt = Date.now();
  const timeLeft = (maxMs: number) => maxMs - (Date.now() - startedAt);
  const currency = loadCurrency();
  const isStored = await withTimeout(api.init(), PATIENCE_MS, false);
  const preparing = isStored ? prepare?.() : undefined;
  const isWaiting = isStored && !(await withTimeout(resumeSession(), timeLeft(PATIENCE_MS), false));
  await withTimeout(currency, timeLeft(CURRENCY_PATIENCE_MS), undefined);
  if (preparing) await withTimeout(preparing, timeLeft(PATIENCE_MS), undefined);
  authStore.set({ ...authStore.get(), loading: false, isWaiting });
}

/** Loads the currency. If that fails, retries in the background. */
async function loadCurrency(ms = FIRST_PAUSE_MS): Promise<void> {
  if (await api.loadCurrency()) return;
  void pause(ms).then(() => loadCurrency(Math.min(2 * ms, 300_000)));
}

/**
 * Asks the server who the stored session belongs to, until there is a reply. On a bad connection,
 * this may take much longer than the splash. The member is still signed in after that, unless
 * somebody else has signed in.
 */
async function resumeSession(): Promise<true> {
  const sessionNumber = account.sessionNumber();
  for (
    let ms = FIRST_PAUSE_MS;
    account.sessionNumber() === sessionNumber;
    ms = Math.min(2 * ms, 30_000)
  ) {
    // An attempt may hang forever if the connection was lost. A late reply still counts.
    if (await withTimeout(reloadUser(), PATIENCE_MS, false)) break;
    await pause(ms);
  }
  return true;
}

async function login(email: string, password: string): Promise<SignIn> {
  const reply = await api.login(email, password);
  const sessionNumber = account.sessionNumber();
  const reading = api.getUser().catch(() => undefined);
  const user = await withTimeout(reading, PATIENCE_MS, undefined);
  if (account.sessionNumber() !== sessionNumber) throw new AccountChanged();
  setUser({
    uid: reply.uid,
    name: reply.name,
    email,
    mustResetPassword: reply.must_reset_password,
    needsEmailVerify: reply.needs_email_verify,
    ...(user && {
      username: user.username,
      phone: user.phone,
      is_admin: user.is_admin,
      is_system: user.is_system,
    }),
  });
  if (!user?.hasProfile) void loadProfileInBackground();
  return reply;
}

/** Never throws. Without a connection, the member is still signed out on this phone. */
async function logout(): Promise<void> {
  // This comes first, as somebody else may have signed in by the time the server replies.
  setUser(undefined);
  await api.logout().catch(() => undefined);
}

/** Loads the member again. Returns whether the server could be asked. */
async function reloadUser(): Promise<boolean> {
  try {
    const user = await api.getUser();
    const previous = authStore.get().user;
    const newUser = toSessionUser(user);
    const isSameMember = !user.hasProfile && previous?.uid === newUser.uid;
    setUser(isSameMember ? { ...newUser, mustResetPassword: previous.mustResetPassword } : newUser);
    if (!user.hasProfile) void loadProfileInBackground();
  } catch (error) {
    if (error instanceof AccountChanged) return true;
    // Only the server can end a session. A lost connection doesn't.
    if (!(error instanceof SessionExpired)) return false;
    // If nobody was signed in, no session has expired.
    setUser(undefined, mayBeSignedIn() || authStore.get().hasExpired);
  }
  return true;
}

/** The session of the member whose profile is being loaded in the background. */
let backgroundSession: number | undefined;

/**
 * Loads the profile in the background if it was missing at the sign-in. Retries until there is one,
 * as it may say that the member must choose a new password.
 */
async function loadProfileInBackground(): Promise<void> {
  const sessionNumber = account.sessionNumber();
  if (backgroundSession === sessionNumber) return;
  backgroundSession = sessionNumber;
  for (let ms = PATIENCE_MS; ; ms = Math.min(2 * ms, 300_000)) {
    await pause(ms);
    if (account.sessionNumber() !== sessionNumber) return;
    const user = await api.getUser().catch(() => undefined);
    const { user: current } = authStore.get();
    if (account.sessionNumber() !== sessionNumber || !current) return;
    if (user?.hasProfile) {
      backgroundSession = undefined;
      // Members choose a username when they sign in. They aren't interrupted for it later.
      setUser({ ...current, ...toSessionUser(user), username: user.username || current.username });
      return;
    }
  }
}

/** Updates the signed-in member's name. For pages that have just loaded a profile. */
export function renameMember(uid: number, name: string): void {
  const { user } = authStore.get();
  if (name && user?.uid === uid && user.name !== name) setUser({ ...user, name });
}

async function refresh(): Promise<void> {
  await reloadUser();
}

export const auth = { login, logout, refresh, clearPasswordReset };

export function useAuth(): AuthState & typeof auth {
  return { ...useStore(authStore), ...auth };
}
