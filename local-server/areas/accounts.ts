/*
 * Signs members in and recognises them afterwards. A login counts a try, compares the password,
 * clears the tries and starts a session, whose token goes to the client while the state keeps just
 * its digest. On later calls, `callerOf` can turn the token back into an account until the session
 * ends or is destroyed. Accounts, sessions and tries share one state, which `seedAccounts` fills
 * with sample members.
 */
import { toServerTime } from '../../utils/time';
import { neededText } from '../kernel/params';
import { anyone, member, Refusal, type RpcRoutes } from '../kernel/routes';
import { digest, hashPassword, newToken, passwordMatches } from '../kernel/secrets';
import type { World } from '../kernel/world';

const SESSION_MS = 30 * 24 * 3600_000;
const TRIES = 10;
const TRIES_MS = 60_000;

export interface Account {
  id: number;
  email: string;
  name: string;
  /** "" until the member chose one. */
  username: string;
  /** "254" and nine digits, or "". */
  phone: string;
  /** "" for those who signed up without one. */
  password: string;
  mustResetPassword: boolean;
  emailVerified: boolean;
  onboarded: boolean;
  isAdmin: boolean;
  /** Staff of the service. */
  isSystem: boolean;
  verified: boolean;
  city: string;
  avatar: string;
  referralCode: string;
  joinedAt: number;
}

interface Session {
  userId: number;
  startedAt: number;
  endsAt: number;
  device: string;
}

export interface AccountsState {
  accounts: Account[];
  /** By the digest of their token. */
  sessions: Record<string, Session>;
  /** Wrong passwords by login, so that they can't be guessed by the thousand. */
  tries: Record<string, { count: number; until: number }>;
}

const SEEDED_PASSWORD = 'karibu2026';
/**
 * Kept between calls so that the password is hashed once, however often the state is seeded. The
 * sample accounts share this hash.
 */
let seededHash: string | undefined;

export function seedAccounts(now: number): AccountsState {
  seededHash ??= hashPassword(SEEDED_PASSWORD);
  const password = seededHash;
  // `more` is spread last, so it overrides the defaults. The phone prefix has ten digits, so an id
  // needs two digits to give "254" and nine more.
  const make = (id: number, login: string, name: string, more: Partial<Account>): Account => ({
    id,
    email: `${login}@example.com`,
    name,
    username: name.toLowerCase().replace(/\W+/g, '.'),
    phone: `2547000000${id}`,
    password,
    mustResetPassword: false,
    emailVerified: true,
    onboarded: true,
    isAdmin: false,
    isSystem: false,
    verified: false,
    city: 'Nairobi',
    avatar: '',
    referralCode: `KARIBU${id}`,
    joinedAt: now - 200 * 24 * 3600_000,
    ...more,
  });
  return {
    accounts: [
      make(11, 'member', 'Wanjiku Kamau', { verified: true }),
      make(12, 'friend', 'Brian Otieno', { city: 'Kisumu' }),
      make(13, 'staff', 'Achieng Odhiambo', { isSystem: true, isAdmin: true }),
      make(14, 'merchant', 'Hassan Ali', { city: 'Mombasa' }),
      make(15, 'employer', 'Njeri Mwangi', {}),
      make(16, 'reset', 'Kiprono Koech', { mustResetPassword: true, city: 'Eldoret' }),
      make(17, 'verify', 'Mercy Wambui', { emailVerified: false, city: 'Nakuru' }),
      make(18, 'new', 'Amina Yusuf', { username: '', onboarded: false, city: '' }),
    ],
    sessions: {},
    tries: {},
  };
}

export function accountById(world: World, id: number): Account | undefined {
  return world.state.accounts.accounts.find((account) => account.id === id);
}

/** The member to whom a session token belongs, while it holds. */
export function callerOf(world: World, token: string): Account | undefined {
  const session = world.state.accounts.sessions[digest(token)];
  // A session still holds at the very moment of `endsAt`. Using it doesn't move that moment, so it
  // ends 30 days after the sign-in.
  if (!session || session.endsAt < world.now()) return undefined;
  return accountById(world, session.userId);
}

/**
 * The plain token can't be read from the state later, so the caller has to pass on the returned
 * value.
 */
export function startSession(world: World, account: Account, device = ''): string {
  const token = newToken();
  const startedAt = world.now();
  world.state.accounts.sessions[digest(token)] = {
    userId: account.id,
    startedAt,
    endsAt: startedAt + SESSION_MS,
    device,
  };
  return token;
}

/** The answer of every sign-in; the fields are those that the app's session is built from. */
export function signedIn(world: World, account: Account) {
  // Building the reply starts a session, so call this once per sign-in and only after the password
  // was checked.
  return {
    success: true,
    uid: account.id,
    name: account.name,
    login: account.email,
    session_id: startSession(world, account),
    must_reset_password: account.mustResetPassword,
    needs_email_verify: !account.emailVerified,
  };
}

/**
 * Throws once a login has used up its tries. If the first comes at second 0, ten tries raise the
 * count to 10 and the eleventh is refused. Later tries don't move `until` from second 60, so after
 * that the count starts again from 0.
 */
function countTry(world: World, login: string): void {
  const { tries } = world.state.accounts;
  const known = tries[login];
  const fresh = !known || known.until < world.now();
  const entry = fresh ? { count: 0, until: world.now() + TRIES_MS } : known;
  if (entry.count >= TRIES) {
    throw new Refusal('Too many attempts. Please wait a minute and try again.');
  }
  tries[login] = { ...entry, count: entry.count + 1 };
}

/**
 * `username` carries the email address here, unlike in the profile routes, where it is the chosen
 * username.
 */
function sessionInfo(account: Account) {
  return {
    uid: account.id,
    name: account.name,
    username: account.email,
    login: account.email,
    is_admin: account.isAdmin,
    is_system: account.isSystem,
    is_public: false,
  };
}

export const accountRoutes: RpcRoutes = {
  '/api/mobile/auth/login': anyone((call, params) => {
    const login = neededText(params, 'login', 200).toLowerCase();
    const password = neededText(params, 'password', 200);
    // Counts before the account is looked up, so tries with unknown logins are limited too. A
    // right password is counted as well, which is why success clears the entry below.
    countTry(call.world, login);
    const account = call.world.state.accounts.accounts.find((known) => known.email === login);
    if (!account?.password || !passwordMatches(password, account.password)) {
      throw new Refusal('Wrong e-mail address or password.');
    }
    delete call.world.state.accounts.tries[login];
    const reply = signedIn(call.world, account);
    call.setSession(reply.session_id);
    return reply;
  }),

  '/web/session/get_session_info': anyone(({ caller }) =>
    caller ? sessionInfo(caller) : { uid: null, is_public: true },
  ),

  '/web/session/destroy': anyone((call) => {
    // Ends just this session; those on other devices go on. Without a token, the call still clears
    // the client's session and succeeds.
    if (call.token) delete call.world.state.accounts.sessions[digest(call.token)];
    call.setSession(undefined);
    return true;
  }),

  '/api/profile/completeness': member(({ caller }) => ({
    success: true,
    phone: caller.phone,
    onboarding_completed: caller.onboarded,
    must_reset_password: caller.mustResetPassword,
    username: caller.username,
  })),

  '/api/profile/me': member(({ caller }) => ({
    success: true,
    id: caller.id,
    name: caller.name,
    email: caller.email,
    login: caller.email,
    phone: caller.phone,
    username: caller.username,
    avatar_url: caller.avatar,
    city: caller.city,
    verified: caller.verified,
    joined_at: toServerTime(caller.joinedAt),
  })),
};
