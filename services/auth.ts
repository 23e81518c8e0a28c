import { AccountChanged, account } from '../api/account';
import { api } from '../api/backend';
import {
  NOT_LOGGED_IN,
  SESSION_EXPIRED,
  type SignIn,
  setSessionExpiredCallback,
  type UserRecord,
} from '../api/client';
import { Store, useStore } from '../utils/store';
import { within } from '../utils/within';

/** How long the splash may wait for the server, in all. */
const PATIENCE_MS = 10_000;
const CURRENCY_PATIENCE_MS = 1_500;

export interface SessionUser extends Partial<Omit<UserRecord, 'profileRead'>> {
  uid: number;
  name: string;
  email: string;
  /** The member signed in with a temporary password and must choose a new one. */
  mustResetPassword: boolean;
  needsEmailVerify?: boolean;
}

interface AuthState {
  user: SessionUser | undefined;
  /** True until the stored session was taken up or given up. */
  loading: boolean;
}

export const authStore = new Store<AuthState>({ user: undefined, loading: true });

/** Every change of the signed-in member goes through here. */
function hold(user: SessionUser | undefined): void {
  account.hold(user?.uid);
  authStore.set({ ...authStore.get(), user });
}

function restored({ profileRead: _, ...user }: UserRecord): SessionUser {
  return { ...user, mustResetPassword: user.must_reset_password };
}

/**
 * Takes up the stored session. Called once, by the root, which can get ready for a member or a
 * visitor while the server is asked.
 */
export async function startSession(getReady?: (forMember: boolean) => void): Promise<void> {
  setSessionExpiredCallback(() => hold(undefined));
  const started = Date.now();
  const currency = api.loadCurrency();
  const stored = await within(api.init(), PATIENCE_MS, false);
  getReady?.(stored);
  if (stored) {
    // On a slow line the answer may come after the wait has ended; it still signs the member in.
    const read = api.getUser().then((user) => hold(restored(user)));
    await within(
      read.catch(() => undefined),
      PATIENCE_MS - (Date.now() - started),
      undefined,
    );
  }
  await within(currency, CURRENCY_PATIENCE_MS - (Date.now() - started), undefined);
  authStore.set({ ...authStore.get(), loading: false });
}

async function login(email: string, password: string): Promise<SignIn> {
  const reply = await api.login(email, password);
  const signedIn = account.count();
  const known = await api.getUser().catch(() => undefined);
  if (account.count() !== signedIn) throw new AccountChanged();
  hold({
    uid: reply.uid,
    name: reply.name,
    email,
    mustResetPassword: reply.must_reset_password,
    needsEmailVerify: reply.needs_email_verify,
    ...(known && {
      username: known.username,
      phone: known.phone,
      is_admin: known.is_admin,
      is_system: known.is_system,
    }),
  });
  return reply;
}

/** Never fails: without a connection the member is signed out on this phone all the same. */
async function logout(): Promise<void> {
  // First of all: by the time the server answers, somebody else may have signed in.
  hold(undefined);
  await api.logout().catch(() => undefined);
}

/** Reads the member again. Only the server's word ends a session, never a lost connection. */
async function refresh(): Promise<void> {
  try {
    const user = await api.getUser();
    const before = authStore.get().user;
    const fresh = restored(user);
    const keeps = !user.profileRead && before?.uid === fresh.uid;
    hold(keeps ? { ...fresh, mustResetPassword: before.mustResetPassword } : fresh);
  } catch (error) {
    if (error instanceof AccountChanged) return;
    const message = error instanceof Error ? error.message : '';
    if (message === NOT_LOGGED_IN || message === SESSION_EXPIRED) hold(undefined);
  }
}

export const auth = { login, logout, refresh };

export function useAuth(): AuthState & typeof auth {
  return { ...useStore(authStore), ...auth };
}
