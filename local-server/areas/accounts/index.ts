import { noteOpening } from '@/local-server/areas/openings';
import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import { forgetTries, limitTries } from '@/local-server/kernel/limits';
import { requiredText, secretParam } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import {
  anyone,
  type Call,
  type MemberCall,
  member,
  Refusal,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import {
  digest,
  hashPassword,
  newCode,
  newToken,
  passwordMatches,
} from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';
import { kenyanPhone } from '@/utils/phone';
import { seedAccounts } from './seeds';

export const SESSION_MS = 30 * DAY;
/**
 * Using the app prolongs the session. That is saved only this often, because it is written to disk.
 */
const PROLONG_EVERY_MS = 5 * 60_000;
const MAX_TRIES = 10;
export const TOO_MANY_TRIES = 'Too many attempts. Please wait a minute and try again.';

/** Adds an account. It has no username yet, so the app asks for one. */
export function openAccount(world: World, details: Partial<Account> & { name: string }): Account {
  const account: Account = {
    id: newId(world),
    email: '',
    username: '',
    phone: '',
    password: '',
    mustResetPassword: false,
    emailVerified: false,
    onboarded: false,
    isAdmin: false,
    isSystem: false,
    verified: false,
    city: '',
    avatar: '',
    referralCode: newCode(),
    joinedAt: world.now(),
    profile: {},
    ...details,
  };
  world.state.accounts.accounts.push(account);
  return account;
}

/** Finds an account by email address or phone number, as members type them. */
export function accountByLogin(world: World, login: string): Account | undefined {
  const email = login.trim().toLowerCase();
  const phone = kenyanPhone(login);
  return world.state.accounts.accounts.find(
    (one) => (one.email !== '' && one.email === email) || (phone && one.phone === phone),
  );
}

/**
 * Returns the key for counting tries. It is the same for an account, however its login is written.
 */
export const triesKeyOf = (world: World, login: string): string =>
  `${accountByLogin(world, login)?.id ?? login.toLowerCase()}`;

export function accountById(world: World, id: number): Account | undefined {
  return byId(world.state.accounts.accounts, id);
}

/** Returns a member's name for people who may know it. For everybody else, use `nameFor`. */
export const nameOf = (world: World, id: number): string =>
  accountById(world, id)?.name ?? 'A member';

/** Returns whether the member has deleted the account. */
export const hasLeft = (world: World, id: number): boolean =>
  accountById(world, id)?.deletedAt !== undefined;

/** Returns all accounts that weren't deleted. */
export const members = ({ state }: World): Account[] =>
  state.accounts.accounts.filter(({ deletedAt }) => deletedAt === undefined);

export const isSameCity = (city: string, other = ''): boolean =>
  city.trim().toLowerCase() === other.trim().toLowerCase();

/** Returns a city as others have already written it: "Nairobi" for "nairobi". */
export function cityFrom({ state }: World, caller: Account, typedCity: string): string {
  const places = [...state.market.merchants, ...state.events.list, ...state.accounts.accounts];
  const match = places.find((place) => place !== caller && isSameCity(place.city, typedCity));
  return match?.city || typedCity.trim();
}

/** Sorts places in the member's own city first. The others keep their order. */
export function ownCityFirst(caller: Account | undefined) {
  const ownCityScore = ({ city }: { city: string }) =>
    Number(city !== '' && isSameCity(city, caller?.city));
  return (a: { city: string }, b: { city: string }) => ownCityScore(b) - ownCityScore(a);
}

/**
 * Returns a seeded account by the first part of its email address. Only for seeds: later, the
 * member may have another address, or have left.
 */
export function sampleAccount(world: World, login: string): Account {
  const account = accountByLogin(world, `${login}@example.com`);
  if (!account) throw new Error(`There is no seeded account "${login}"`);
  return account;
}

/** Returns the member to whom a session token belongs, if it is still valid. */
export function callerOf(world: World, token: string): Account | undefined {
  const session = world.state.accounts.sessions[digest(token)];
  const now = world.now();
  if (!session || session.endsAt < now) return undefined;
  if (now - session.seenAt > PROLONG_EVERY_MS) {
    Object.assign(session, { seenAt: now, endsAt: now + SESSION_MS });
  }
  return accountById(world, session.userId);
}

function startSession({ world, device, address }: Call, account: Account): string {
  const token = newToken();
  const startedAt = world.now();
  world.state.accounts.sessions[digest(token)] = {
    id: newId(world),
    userId: account.id,
    startedAt,
    seenAt: startedAt,
    endsAt: startedAt + SESSION_MS,
    device,
    address,
  };
  return token;
}

/** Signs the member out on all other devices, and returns on how many. */
export function endOtherSessions({ world, caller, token }: MemberCall): number {
  const { sessions } = world.state.accounts;
  const currentKey = digest(token);
  const otherKeys = Object.keys(sessions).filter(
    (key) => sessions[key]?.userId === caller.id && key !== currentKey,
  );
  const openKeys = otherKeys.filter((key) => Number(sessions[key]?.endsAt) >= world.now());
  for (const key of otherKeys) delete sessions[key];
  return openKeys.length;
}

/** Signs a member out everywhere. */
export function endSessionsOf(world: World, userId: number): void {
  const { sessions } = world.state.accounts;
  for (const [key, session] of Object.entries(sessions)) {
    if (session.userId === userId) delete sessions[key];
  }
}

/** Returns what the member types to sign in. */
export const loginOf = (account: Account): string => account.email || account.phone;

/** Completes every kind of sign-in. The app builds its session from these fields. */
export function signIn(call: Call, account: Account) {
  const token = startSession(call, account);
  noteOpening(call.world, account);
  call.setSession(token);
  return {
    success: true,
    uid: account.id,
    name: account.name,
    login: loginOf(account),
    session_id: token,
    must_reset_password: account.mustResetPassword,
    needs_email_verify: Boolean(account.email) && !account.emailVerified,
  };
}

function isTemporary(world: World, account: Account | undefined, password: string): boolean {
  const temporary = account?.temporary;
  const isValid = temporary && temporary.endsAt >= world.now();
  return passwordMatches(password, isValid ? temporary.hash : '');
}

/**
 * Returns the account that a password opens: with the member's own password, or with a temporary
 * one, after which the member must choose a new one.
 */
function findByPassword(world: World, login: string, password: string): Account | undefined {
  const account = accountByLogin(world, login);
  if (passwordMatches(password, account?.password)) return account;
  if (!isTemporary(world, account, password)) return undefined;
  if (account) account.mustResetPassword = true;
  return account;
}

/**
 * Returns the member with this login and password. The number of tries is limited, so that nobody
 * can guess passwords.
 */
export function checkPassword(world: World, login: string, password: string): Account {
  const triesKey = `login ${triesKeyOf(world, login)}`;
  limitTries(world, triesKey, MAX_TRIES, 60_000, TOO_MANY_TRIES);
  const account = findByPassword(world, login, password);
  if (!account) throw new Refusal('Wrong email address or password.');
  forgetTries(world, triesKey);
  return account;
}

const NO_PASSWORD =
  'Your account has no password yet. Get one under “Change Password” in the settings.';

/**
 * Throws if the password is wrong. Call it for actions that need more than an unlocked phone. Wrong
 * tries for all these actions count together.
 */
export function requirePassword(world: World, account: Account, password: string): void {
  const triesKey = `password of ${account.id}`;
  limitTries(world, triesKey, MAX_TRIES, 60_000, TOO_MANY_TRIES);
  if (!passwordMatches(password, account.password)) {
    throw new Refusal(account.password ? 'Wrong password.' : NO_PASSWORD);
  }
  forgetTries(world, triesKey);
}

function sessionInfo(account: Account) {
  return {
    uid: account.id,
    name: account.name,
    username: loginOf(account),
    login: loginOf(account),
    is_admin: account.isAdmin,
    is_system: account.isSystem,
    is_public: false,
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/mobile/auth/login': anyone((call, params) => {
    const login = requiredText(params, 'login', 200);
    return signIn(call, checkPassword(call.world, login, secretParam(params, 'password')));
  }),

  '/web/session/get_session_info': anyone(({ world, caller }) => {
    // Visitors have an account too: the public user.
    if (!caller) return { uid: 4, is_public: true };
    noteOpening(world, caller);
    return sessionInfo(caller);
  }),

  '/web/session/destroy': anyone((call) => {
    if (call.token) delete call.world.state.accounts.sessions[digest(call.token)];
    call.setSession(undefined);
    return true;
  }),

  '/api/account/change-password': member(({ world, caller }, params) => {
    const oldPassword = secretParam(params, 'current_password');
    const newPassword = secretParam(params, 'new_password');
    if (newPassword !== secretParam(params, 'confirm_password')) {
      throw new Refusal('Passwords do not match.');
    }
    if (newPassword.length < 6) throw new Refusal('Password must be at least 6 characters.');
    const triesKey = `password of ${caller.id}`;
    limitTries(world, triesKey, MAX_TRIES, 60_000, TOO_MANY_TRIES);
    // Members can also type the temporary password here, because this page asks for it.
    if (passwordMatches(oldPassword, caller.password) || isTemporary(world, caller, oldPassword)) {
      if (newPassword === oldPassword)
        throw new Refusal('Choose a password that differs from the current one.');
      caller.password = hashPassword(newPassword);
      caller.mustResetPassword = false;
      delete caller.temporary;
    } else if (isPlain() || !passwordMatches(newPassword, caller.password)) {
      // If the new password is already set, the reply to an earlier call was lost, and this isn't
      // an error.
      throw new Refusal(
        caller.password
          ? 'Your current password is wrong.'
          : 'That is not the temporary password that we sent you.',
      );
    }
    forgetTries(world, triesKey);
    return { success: true };
  }),
};

export default area({
  seed: (now) => ({ accounts: seedAccounts(now) }),
  // Sessions stay valid when a developer changes the server's code.
  keep(state, { accounts: before }) {
    if (!before) return;
    const existingIds = new Set(before.accounts.map(({ id }) => id));
    const newAccounts = state.accounts.accounts.filter(({ id }) => !existingIds.has(id));
    state.accounts = { accounts: [...before.accounts, ...newAccounts], sessions: before.sessions };
  },
  rpcRoutes,
});
