import { kenyanPhone } from '../../../utils/phone';
import { area } from '../../kernel/area';
import { DAY } from '../../kernel/days';
import { byId, newId } from '../../kernel/ids';
import { forgetTries, limit } from '../../kernel/limits';
import { neededText, secretParam } from '../../kernel/params';
import { isPlain } from '../../kernel/plain';
import {
  anyone,
  type Call,
  type MemberCall,
  member,
  Refusal,
  type RpcRoutes,
} from '../../kernel/routes';
import { digest, hashPassword, newCode, newToken, passwordMatches } from '../../kernel/secrets';
import type { Account, World } from '../../kernel/world';
import { noteOpening } from '../openings';
import { seedAccounts } from './seeds';

export const SESSION_MS = 30 * DAY;
/** Being seen again prolongs a session. That is noted no more often, for it is written to the disk. */
const SEEN_MS = 5 * 60_000;
const TRIES = 10;
export const TOO_MANY = 'Too many attempts. Please wait a minute and try again.';

/** A new member has no username yet, so the app asks for one. */
export function openAccount(world: World, given: Partial<Account> & { name: string }): Account {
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
    ...given,
  };
  world.state.accounts.accounts.push(account);
  return account;
}

/** By e-mail address or phone number, as members type them. */
export function accountByLogin(world: World, login: string): Account | undefined {
  const email = login.trim().toLowerCase();
  const phone = kenyanPhone(login);
  return world.state.accounts.accounts.find(
    (known) => (known.email !== '' && known.email === email) || (phone && known.phone === phone),
  );
}

/** What tries are counted by: one account, in however many ways its login can be written. */
export const triesOf = (world: World, login: string): string =>
  `${accountByLogin(world, login)?.id ?? login.toLowerCase()}`;

export function accountById(world: World, id: number): Account | undefined {
  return byId(world.state.accounts.accounts, id);
}

/** Whether the member has had the account emptied. */
export const hasLeft = (world: World, id: number): boolean =>
  accountById(world, id)?.deletedAt !== undefined;

/** All who have an account, without those that were emptied. */
export const members = ({ state }: World): Account[] =>
  state.accounts.accounts.filter(({ deletedAt }) => deletedAt === undefined);

export const isSameCity = (one: string, another = ''): boolean =>
  one.trim().toLowerCase() === another.trim().toLowerCase();

/** A city as others write it already: whoever types "nairobi" lives in Nairobi. */
export function cityFrom({ state }: World, by: Account, typed: string): string {
  const places = [...state.market.merchants, ...state.events.list, ...state.accounts.accounts];
  const known = places.find((place) => place !== by && isSameCity(place.city, typed));
  return known?.city || typed.trim();
}

/** For lists of places: the member's own city comes first, the rest keeps its order. */
export function ownCityFirst(caller: Account | undefined) {
  const isHere = ({ city }: { city: string }) =>
    Number(city !== '' && isSameCity(city, caller?.city));
  return (a: { city: string }, b: { city: string }) => isHere(b) - isHere(a);
}

/**
 * One of those that are there from the start, by the first part of the address. For seeds alone:
 * later a member may have another address, or be gone.
 */
export function seeded(world: World, login: string): Account {
  const account = accountByLogin(world, `${login}@example.com`);
  if (!account) throw new Error(`There is no seeded account "${login}"`);
  return account;
}

/** The member to whom a session token belongs, while it holds. */
export function callerOf(world: World, token: string): Account | undefined {
  const session = world.state.accounts.sessions[digest(token)];
  const now = world.now();
  if (!session || session.endsAt < now) return undefined;
  if (now - session.seenAt > SEEN_MS) {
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

/** Signs the member out everywhere but here; answers from how many devices. */
export function endOtherSessions({ world, caller, token }: MemberCall): number {
  const { sessions } = world.state.accounts;
  const here = digest(token);
  const others = Object.keys(sessions).filter(
    (key) => sessions[key]?.userId === caller.id && key !== here,
  );
  const open = others.filter((key) => Number(sessions[key]?.endsAt) >= world.now());
  for (const key of others) delete sessions[key];
  return open.length;
}

/** Signs a member out everywhere. */
export function endSessionsOf(world: World, userId: number): void {
  const { sessions } = world.state.accounts;
  for (const [key, session] of Object.entries(sessions)) {
    if (session.userId === userId) delete sessions[key];
  }
}

/** How the account is called where a member signs in. */
export const loginOf = (account: Account): string => account.email || account.phone;

/** The end of every sign-in; the fields are those that the app's session is built from. */
export function signIn(call: Call, account: Account) {
  const session = startSession(call, account);
  noteOpening(call.world, account);
  call.setSession(session);
  return {
    success: true,
    uid: account.id,
    name: account.name,
    login: loginOf(account),
    session_id: session,
    must_reset_password: account.mustResetPassword,
    needs_email_verify: Boolean(account.email) && !account.emailVerified,
  };
}

function isTemporary(world: World, account: Account | undefined, typed: string): boolean {
  const temporary = account?.temporary;
  const holds = temporary && temporary.endsAt >= world.now();
  return passwordMatches(typed, holds ? temporary.hash : '');
}

/** The account that a password opens: the member's own, or the temporary one, after which a new one must be chosen. */
function opened(world: World, login: string, password: string): Account | undefined {
  const account = accountByLogin(world, login);
  if (passwordMatches(password, account?.password)) return account;
  if (!isTemporary(world, account, password)) return undefined;
  if (account) account.mustResetPassword = true;
  return account;
}

/** The member whom login and password name. They can't be guessed in bulk. */
export function provenBy(world: World, login: string, password: string): Account {
  const tries = `login ${triesOf(world, login)}`;
  limit(world, tries, TRIES, 60_000, TOO_MANY);
  const account = opened(world, login, password);
  if (!account) throw new Refusal('Wrong email address or password.');
  forgetTries(world, tries);
  return account;
}

const NO_PASSWORD =
  'Your account has no password yet. Get one under “Change Password” in the settings.';

/** For what an open phone alone may not do. Guesses count together, whatever they are for. */
export function provePassword(world: World, account: Account, typed: string): void {
  const tries = `password of ${account.id}`;
  limit(world, tries, TRIES, 60_000, TOO_MANY);
  if (!passwordMatches(typed, account.password)) {
    throw new Refusal(account.password ? 'Your password is not right.' : NO_PASSWORD);
  }
  forgetTries(world, tries);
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

const routes: RpcRoutes = {
  '/api/mobile/auth/login': anyone((call, params) => {
    const login = neededText(params, 'login', 200);
    return signIn(call, provenBy(call.world, login, secretParam(params, 'password')));
  }),

  '/web/session/get_session_info': anyone(({ world, caller }) => {
    // A visitor is somebody too: the public user.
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
    const current = secretParam(params, 'current_password');
    const wanted = secretParam(params, 'new_password');
    if (wanted !== secretParam(params, 'confirm_password')) {
      throw new Refusal('Passwords do not match.');
    }
    if (wanted.length < 6) throw new Refusal('Password must be at least 6 characters.');
    const tries = `password of ${caller.id}`;
    limit(world, tries, TRIES, 60_000, TOO_MANY);
    // The temporary one is asked for on the same page, and typed there.
    if (passwordMatches(current, caller.password) || isTemporary(world, caller, current)) {
      if (wanted === current)
        throw new Refusal('Choose a password that differs from the current one.');
      caller.password = hashPassword(wanted);
      caller.mustResetPassword = false;
      delete caller.temporary;
    } else if (isPlain() || !passwordMatches(wanted, caller.password)) {
      // Else the reply to the first try was lost.
      throw new Refusal(
        caller.password
          ? 'Your current password is not right.'
          : 'That is not the temporary password that we sent you.',
      );
    }
    forgetTries(world, tries);
    return { success: true };
  }),
};

export default area({
  seed: (now) => ({ accounts: seedAccounts(now) }),
  // Sessions stay when a developer changes the server's code.
  keep(state, { accounts: before }) {
    if (!before) return;
    const known = new Set(before.accounts.map(({ id }) => id));
    const added = state.accounts.accounts.filter(({ id }) => !known.has(id));
    state.accounts = { accounts: [...before.accounts, ...added], sessions: before.sessions };
  },
  routes,
});
