/*
 * Checks how the member in `authStore` follows the server's replies when the app starts, at a
 * login, when the member is loaded again and at a sign-out. The tests give `fakeFetch` a table of
 * replies by path, call `startSession` or a method of `auth`, and then look at the store or the
 * requests. Time is faked, so retries and time limits pass only when a test advances the clock.
 * Calls that need this are started with `void`, as awaiting them first would block the test. The
 * session and the store are shared, so they are reset before each test.
 */
import { fakeFetch, pendingReply } from '@/api/fakeFetch';
import { session } from '@/api/session';
import { secureStorage } from '@/platform/secureStorage';
import { inShillings } from '@/utils/currency';
import { pause } from '@/utils/pause';
import { auth, authStore, startSession } from './auth';

const SESSION = '/web/session/get_session_info';
const PROFILE = '/api/profile/completeness';
const LOGIN = '/api/mobile/auth/login';
const CURRENCY = '/api/currency/config';
const PRICES = { result: { success: true, exchange_rate: 150 } };
/**
 * A request that gets no reply at all, neither an answer nor a failure, so only a time limit can
 * get past it.
 */
const never = () => new Promise<never>(() => undefined);
const memberOf = (uid: number, more = {}) => ({ result: { uid, name: 'Wanjiku', ...more } });

const user = () => authStore.get().user;

async function storeSession() {
  await secureStorage.set('plendo_access_token', 'wanjiku');
  await secureStorage.set('logged_in', 'true');
}

beforeEach(async () => {
  // With real ones, the app would still be asking for missing profiles after the last test.
  jest.useFakeTimers();
  await session.end();
  // The store outlives a test, so the last member would still be in it.
  authStore.set({ user: undefined, loading: true });
});

describe('the start', () => {
  test('retries until it has the currency, and does not wait for it', async () => {
    fakeFetch({ [CURRENCY]: { status: 500 } });
    await startSession();
    expect(authStore.get().loading).toBe(false);
    expect(inShillings(20)).toBeUndefined();
    const requests = fakeFetch({ [CURRENCY]: PRICES });
    await jest.advanceTimersByTimeAsync(600_000);
    // 20 at the rate of 150 gives 3,000 shillings.
    expect(inShillings(20)).toBe(3_000);
    // Ten minutes pass with a single request: once the rate has arrived, it isn't asked for again.
    expect(requests).toHaveLength(1);
  });

  test('does not ask the server about a session if none is stored', async () => {
    const requests = fakeFetch({ [CURRENCY]: PRICES });
    await startSession();
    expect(authStore.get()).toEqual({ user: undefined, loading: false, isWaiting: false });
    expect(requests.map(({ path }) => path)).toEqual([CURRENCY]);
  });

  test('restores the stored session, and still asks for a new password', async () => {
    await storeSession();
    fakeFetch({
      [CURRENCY]: PRICES,
      [SESSION]: memberOf(3, { is_system: true }),
      [PROFILE]: { result: { must_reset_password: true, username: '' } },
    });
    await startSession();
    expect(authStore.get().loading).toBe(false);
    expect(user()).toMatchObject({
      uid: 3,
      username: '',
      mustResetPassword: true,
      is_system: true,
    });
  });

  // Either reply is enough: a session without a `uid`, or a profile that is refused with 401.
  test.each([
    ['the session', { [SESSION]: { result: {} }, [PROFILE]: { result: {} } }],
    ['the profile', { [SESSION]: { result: {} }, [PROFILE]: { status: 401 } }],
  ])(
    'tells the member that the session has expired while the app was closed, as shown by %s',
    async (_, answers) => {
      await storeSession();
      fakeFetch({ [CURRENCY]: PRICES, ...answers });
      await startSession();
      expect(authStore.get()).toMatchObject({ user: undefined, loading: false, hasExpired: true });
    },
  );

  test('stops waiting after ten seconds, and still signs in after a late reply', async () => {
    await storeSession();
    const slowReply = pendingReply<ReturnType<typeof memberOf>>();
    fakeFetch({ [CURRENCY]: never, [SESSION]: () => slowReply.promise, [PROFILE]: { result: {} } });
    void startSession();
    // 9,900 ms and then 200 ms more lie on both sides of the limit of ten seconds.
    await jest.advanceTimersByTimeAsync(9_900);
    expect(authStore.get().loading).toBe(true);
    await jest.advanceTimersByTimeAsync(200);
    expect(authStore.get()).toEqual({ user: undefined, loading: false, isWaiting: true });
    // The end of the waiting is no sign-out: the token must stay, or the late reply could sign
    // nobody in.
    expect(await secureStorage.get('plendo_access_token')).toBe('wanjiku');
    slowReply.answer(memberOf(3));
    // No time passes, but the callbacks of the promises that are now settled get to run.
    await jest.advanceTimersByTimeAsync(0);
    expect(user()?.uid).toBe(3);
  });

  test('signs a member in without a profile, and keeps loading it in case they need a new password', async () => {
    await storeSession();
    fakeFetch({ [CURRENCY]: PRICES, [SESSION]: memberOf(3), [PROFILE]: never });
    void startSession();
    await jest.advanceTimersByTimeAsync(4_000);
    // Until the profile is known, the member isn't asked for a new password. The flag changes
    // below, when a retry gets the profile.
    expect(user()).toMatchObject({ uid: 3, mustResetPassword: false });
    const profile = { must_reset_password: true, username: '', phone: '2547' };
    fakeFetch({ [SESSION]: memberOf(3), [PROFILE]: { result: profile } });
    await jest.advanceTimersByTimeAsync(60_000);
    expect(user()).toMatchObject({ mustResetPassword: true, phone: '2547' });
    // `undefined` means that the username isn't known, while `''` says that the member has none.
    // The empty one from this late profile isn't passed on.
    expect(user()?.username).toBeUndefined();
  });

  test('retries until there is a connection', async () => {
    await storeSession();
    // An empty table stands for a phone without a connection.
    fakeFetch({});
    void startSession();
    await jest.advanceTimersByTimeAsync(60_000);
    expect(authStore.get()).toEqual({ user: undefined, loading: false, isWaiting: true });
    fakeFetch({ [SESSION]: memberOf(3), [PROFILE]: { result: {} } });
    await jest.advanceTimersByTimeAsync(30_000);
    expect(authStore.get()).toMatchObject({ user: { uid: 3 }, isWaiting: false });
  });

  test('stops retrying when somebody has signed in', async () => {
    await storeSession();
    // The session has no reply here, so the start is still retrying when Brian signs in.
    fakeFetch({ [CURRENCY]: PRICES });
    void startSession();
    await jest.advanceTimersByTimeAsync(11_000);
    await session.begin('brian');
    // This list starts empty, so it would show any retry for the stored session that goes on after
    // Brian's sign-in.
    const requests = fakeFetch({ [SESSION]: memberOf(4) });
    await jest.advanceTimersByTimeAsync(60_000);
    expect(requests).toEqual([]);
  });

  test('does not wait long for the currency', async () => {
    fakeFetch({ [CURRENCY]: never });
    void startSession();
    await jest.advanceTimersByTimeAsync(2_000);
    expect(authStore.get().loading).toBe(false);
  });
});

describe('a sign-in', () => {
  // The reply to the login says nothing about staff rights; those come from the session, which is
  // read after it.
  const accepted = { result: { success: true, uid: 3, name: 'Wanjiku', session_id: 'new' } };

  test('recognises a staff member at once', async () => {
    fakeFetch({
      [LOGIN]: accepted,
      [SESSION]: memberOf(3, { is_system: true, is_admin: true }),
      [PROFILE]: { result: { phone: '254712345678', username: 'wk' } },
    });
    await auth.login('w@example.com', 'secret');
    expect(user()).toMatchObject({
      email: 'w@example.com',
      username: 'wk',
      phone: '254712345678',
      is_system: true,
      is_admin: true,
    });
  });

  test('asks a new member for a username even on a slow connection', async () => {
    const late = (answer: object) => () => pause(8_000).then(() => answer);
    const profile = { result: { username: '' } };
    fakeFetch({ [LOGIN]: accepted, [SESSION]: late(memberOf(3)), [PROFILE]: late(profile) });
    void auth.login('w@example.com', 'secret');
    // Eight seconds are enough for both replies only if they are requested at the same time. One
    // after the other they would take sixteen.
    await jest.advanceTimersByTimeAsync(8_000);
    expect(user()?.username).toBe('');
  });

  test('works even if the member could not be loaded after it', async () => {
    // Only the login gets a reply, so the name and the request for a new password must come from
    // it.
    fakeFetch({
      [LOGIN]: { result: { ...accepted.result, must_reset_password: true } },
    });
    await auth.login('w@example.com', 'secret');
    expect(user()).toMatchObject({ uid: 3, name: 'Wanjiku', mustResetPassword: true });
    expect(user()?.username).toBeUndefined();
  });

  test('does not wait long for the profile', async () => {
    fakeFetch({ [LOGIN]: accepted, [SESSION]: never, [PROFILE]: never });
    void auth.login('w@example.com', 'secret');
    await jest.advanceTimersByTimeAsync(10_000);
    expect(user()).toMatchObject({ uid: 3, name: 'Wanjiku' });
    // The member is already signed in with what the login returned. The rights are added when a
    // later retry succeeds.
    fakeFetch({ [SESSION]: memberOf(3, { is_system: true }), [PROFILE]: { result: {} } });
    await jest.advanceTimersByTimeAsync(60_000);
    expect(user()).toMatchObject({ is_system: true });
  });

  test('signs nobody in if the session has ended meanwhile', async () => {
    fakeFetch({ [CURRENCY]: PRICES });
    await startSession();
    // The login is accepted and the session is known, but the 401 for the profile ends the
    // session, so `login` must reject instead of storing a member.
    fakeFetch({ [LOGIN]: accepted, [SESSION]: memberOf(3), [PROFILE]: { status: 401 } });
    await expect(auth.login('w@example.com', 'secret')).rejects.toThrow('Session expired');
    expect(user()).toBeUndefined();
  });
});

describe('loading the member again', () => {
  beforeEach(async () => {
    fakeFetch({ [CURRENCY]: PRICES });
    await startSession();
    await session.begin('wanjiku');
    // The member starts with the request for a new password, so that the tests can tell whether a
    // refresh keeps it or ends it.
    authStore.set({
      loading: false,
      user: { uid: 3, name: 'Wanjiku', email: '', mustResetPassword: true },
    });
  });

  // A failed request doesn't prove that the session has ended. Only a reply without a `uid` does,
  // so only that one signs the member out.
  test.each([
    ['keeps the member signed in without a connection', {}, true],
    [
      'keeps the member signed in while the server is failing',
      { [SESSION]: { status: 502 } },
      true,
    ],
    [
      'signs the member out if the server does not know the session',
      { [SESSION]: { result: {} } },
      false,
    ],
  ])('%s', async (_, answers, isSignedIn) => {
    fakeFetch(answers);
    await auth.refresh();
    expect(Boolean(user())).toBe(isSignedIn);
  });

  // A profile that can't be read says nothing about the password, so the earlier value must
  // survive it.
  test.each([
    ['stays while the server reports it', { result: { must_reset_password: true } }, true],
    ['stays when the profile could not be read', { status: 500, error: { message: 'No' } }, true],
    ['ends with the new password', { result: { must_reset_password: false } }, false],
  ])('the request for a new password %s', async (_, profile, mustReset) => {
    fakeFetch({ [SESSION]: memberOf(3), [PROFILE]: profile });
    await auth.refresh();
    expect(user()?.mustResetPassword).toBe(mustReset);
  });

  test('says that the session has ended only if somebody was signed in', async () => {
    fakeFetch({ [SESSION]: { result: {} } });
    authStore.set({ loading: false, user: undefined });
    await auth.refresh();
    // Without a member before the refresh, there is nobody to tell that a session has expired.
    expect(authStore.get().hasExpired).toBeFalsy();
    authStore.set({
      loading: false,
      user: { uid: 3, name: 'Wanjiku', email: '', mustResetPassword: false },
    });
    await auth.refresh();
    expect(authStore.get().hasExpired).toBe(true);
  });

  test('asks for no new password after one was chosen, even if the profile still does', async () => {
    fakeFetch({ [SESSION]: memberOf(3), [PROFILE]: { result: { must_reset_password: true } } });
    // The choice outweighs what the profile reports, but only in this session: after the next
    // `session.begin`, the profile counts again.
    auth.clearPasswordReset();
    await auth.refresh();
    expect(user()?.mustResetPassword).toBe(false);
    await session.begin('a temporary password again');
    await auth.refresh();
    expect(user()?.mustResetPassword).toBe(true);
  });

  test('ignores a reply for the last member', async () => {
    const slowReply = pendingReply<{ result: object }>();
    fakeFetch({ [SESSION]: () => slowReply.promise });
    const reading = auth.refresh();
    await session.begin('brian');
    authStore.set({
      loading: false,
      user: { uid: 4, name: 'Brian', email: '', mustResetPassword: false },
    });
    // An empty result would sign out the current member, as in the tests above. This one answers a
    // request of Wanjiku's session, so Brian must stay.
    slowReply.answer({ result: {} });
    await reading;
    expect(user()?.uid).toBe(4);
  });
});

test('does not sign the next member out after a slow sign-out', async () => {
  fakeFetch({ [CURRENCY]: PRICES });
  await startSession();
  const slowReply = pendingReply<{ result: boolean }>();
  fakeFetch({
    '/web/session/destroy': () => slowReply.promise,
    [LOGIN]: { result: { success: true, uid: 4, session_id: 'brian' } },
    [SESSION]: memberOf(4),
  });
  await session.begin('wanjiku');
  const leaving = auth.logout();
  // The member is gone from the store although the server hasn't replied to the sign-out yet.
  expect(user()).toBeUndefined();
  // Members who leave on purpose aren't told to log in again.
  expect(authStore.get().hasExpired).toBe(false);
  await auth.login('brian@example.com', 'secret');
  // The reply to Wanjiku's sign-out comes when Brian is already signed in. Neither his entry in
  // the store nor his token may be cleared by what follows it.
  slowReply.answer({ result: true });
  await leaving;
  expect(user()?.uid).toBe(4);
  expect(session.token).toBe('brian');
});
