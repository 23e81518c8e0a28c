import { AccountChanged, account } from '../api/account';
import {
  NOT_LOGGED_IN,
  SESSION_EXPIRED,
  type SignIn,
  setSessionExpiredCallback,
  type UserRecord,
} from '../api/client';
import { api } from '../api/visitor';
import { messageOf } from '../utils/failure';
import { pause } from '../utils/pause';
import { Store, useStore } from '../utils/store';
import { within } from '../utils/within';

/** How long the splash or a sign-in may wait for the member's record, in all. */
const PATIENCE_MS = 10_000;
const CURRENCY_PATIENCE_MS = 1_500;
const FIRST_PAUSE_MS = 500;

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
  /** A session is stored, but nobody could be asked yet whose it is. */
  waiting?: boolean;
  /** The last member's session has ended without their doing. */
  expired?: boolean;
}

export const authStore = new Store<AuthState>({ user: undefined, loading: true });

/** Whether there is a member to be told of a session that ends: one is held, or waits to be taken up. */
function isExpected(): boolean {
  const { user, loading, waiting } = authStore.get();
  return Boolean(user || loading || waiting);
}

/** Every change of the signed-in member goes through here. */
function hold(user: SessionUser | undefined, expired = false): void {
  account.hold(user?.uid, expired);
  authStore.set({ ...authStore.get(), user, waiting: false, expired });
}

/** By the account's count: whoever has chosen a password owes none, though the profile still says so. */
let chosen: number | undefined;

function restored({ profileRead: _, ...user }: UserRecord): SessionUser {
  const mustResetPassword = user.must_reset_password && chosen !== account.count();
  return { ...user, mustResetPassword };
}

/** The server has taken a new password in place of the temporary one. */
function passwordChosen(): void {
  chosen = account.count();
  const { user } = authStore.get();
  if (user) hold({ ...user, mustResetPassword: false });
}

/**
 * Takes up the stored session. Called once, by the root, which can get ready for a member while
 * the server is asked.
 */
export async function startSession(getReady?: () => Promise<unknown>): Promise<void> {
  setSessionExpiredCallback(() => {
    // It runs at a sign-out too, which nobody has to be told of.
    if (isExpected()) hold(undefined, true);
  });
  const started = Date.now();
  const left = (patience: number) => patience - (Date.now() - started);
  const currency = loadCurrency();
  const stored = await within(api.init(), PATIENCE_MS, false);
  const ready = stored ? getReady?.() : undefined;
  const known = !stored || (await within(resume(), left(PATIENCE_MS), false));
  await within(currency, left(CURRENCY_PATIENCE_MS), undefined);
  if (ready) await within(ready, left(PATIENCE_MS), undefined);
  authStore.set({ ...authStore.get(), loading: false, waiting: !known });
}

/** Fails quietly, and then asks on behind the app. */
async function loadCurrency(ms = FIRST_PAUSE_MS): Promise<void> {
  if (await api.loadCurrency()) return;
  void pause(ms).then(() => loadCurrency(Math.min(2 * ms, 300_000)));
}

/**
 * Asks whose the stored session is until the server says so. On a bad line that may be long after
 * the splash has ended; it still signs the member in, unless somebody else has signed in by then.
 */
async function resume(): Promise<true> {
  const before = account.count();
  for (let ms = FIRST_PAUSE_MS; account.count() === before; ms = Math.min(2 * ms, 30_000)) {
    // An attempt may hang for good where the connection broke off; a late answer still counts.
    if (await within(readAgain(), PATIENCE_MS, false)) break;
    await pause(ms);
  }
  return true;
}

async function login(email: string, password: string): Promise<SignIn> {
  const reply = await api.login(email, password);
  const signedIn = account.count();
  const reading = api.getUser().catch(() => undefined);
  const known = await within(reading, PATIENCE_MS, undefined);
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
  if (!known?.profileRead) void readBehind();
  return reply;
}

/** Never fails: without a connection the member is signed out on this phone all the same. */
async function logout(): Promise<void> {
  // First of all: by the time the server answers, somebody else may have signed in.
  hold(undefined);
  await api.logout().catch(() => undefined);
}

/** Reads the member again; answers whether the server could be asked. */
async function readAgain(): Promise<boolean> {
  try {
    const user = await api.getUser();
    const before = authStore.get().user;
    const fresh = restored(user);
    const isKnown = !user.profileRead && before?.uid === fresh.uid;
    hold(isKnown ? { ...fresh, mustResetPassword: before.mustResetPassword } : fresh);
    if (!user.profileRead) void readBehind();
  } catch (error) {
    if (error instanceof AccountChanged) return true;
    const message = messageOf(error);
    // Only the server's word ends a session, never a lost connection.
    if (message !== NOT_LOGGED_IN && message !== SESSION_EXPIRED) return false;
    // Nobody was signed out where a sign-in brought no session.
    hold(undefined, isExpected() || authStore.get().expired);
  }
  return true;
}

/** By the account's count: whose profile is being asked for behind the frame. */
let behind: number | undefined;

/**
 * The member came in without a profile. It is asked for until it comes, for it may say that the
 * password has to be replaced first.
 */
async function readBehind(): Promise<void> {
  const mine = account.count();
  if (behind === mine) return;
  behind = mine;
  for (let ms = PATIENCE_MS; ; ms = Math.min(2 * ms, 300_000)) {
    await pause(ms);
    if (account.count() !== mine) return;
    const user = await api.getUser().catch(() => undefined);
    const { user: held } = authStore.get();
    if (account.count() !== mine || !held) return;
    if (user?.profileRead) {
      behind = undefined;
      // Choosing a username belongs to the way in: nobody is taken out of the frame for it.
      hold({ ...held, ...restored(user), username: user.username || held.username });
      return;
    }
  }
}

/** For pages that have just read a profile: it tells how that member is called by now. */
export function renameMember(uid: number, name: string): void {
  const { user } = authStore.get();
  if (name && user?.uid === uid && user.name !== name) hold({ ...user, name });
}

async function refresh(): Promise<void> {
  await readAgain();
}

export const auth = { login, logout, refresh, passwordChosen };

export function useAuth(): AuthState & typeof auth {
  return { ...useStore(authStore), ...auth };
}
