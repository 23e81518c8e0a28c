/*
 * Checks how the backend client sends calls, words its errors and ends sessions, without a
 * network. `fakeFetch` maps paths to replies and returns the list of recorded requests, so a test
 * typically adopts a session, sets the replies, makes a call, and then compares the outcome, the
 * requests and the stored session. Where timing matters, `pendingReply` holds a reply back while
 * the test changes the account. The client, the session, the storage and `onExpired` are shared by
 * the tests, so they are reset before each one.
 */
import { secureStorage } from '@/platform/secureStorage';
import { record } from '@/utils/json';
import { AccountChanged } from './account';
import { BackendClient, setSessionExpiredCallback } from './client';
import { fakeFetch, pendingReply } from './fakeFetch';
import { pendingReferral } from './referral';
import { TOO_LARGE, withIdempotencyKey } from './request';
import { session } from './session';

const LOST = 'Connection lost. Check your internet and try again.';
/**
 * A change whose reply is lost may have been carried out, so its message must not claim that it
 * failed. A read has no such doubt and gets `LOST` instead.
 */
const MAY_BE_DONE =
  'The connection was lost, so we can’t tell whether this worked. If you see no change, try again.';
const WRONG = 'Something went wrong. Please try again.';
const SESSION = '/web/session/get_session_info';
const VALID = { result: { uid: 3 } };
/**
 * There is a uid here too, but `is_public` marks it as nobody's session. A check that looks at the
 * uid alone would take this for a signed-in member.
 */
const NOBODY = { result: { uid: 3, is_public: true } };
const UNAUTHORISED = { status: 401, error: { message: 'No' } };
/**
 * The name inside the error data is enough to end the session without a further check, whether or
 * not the status is 401.
 */
const EXPIRY = { error: { data: { name: 'odoo.http.SessionExpiredException' } } };

const mockClearCookies = jest.fn();
// Jest moves this call above the imports, where `mockClearCookies` has no value yet. The inner
// arrow function reads it only when cookies are cleared, and the prefix "mock" is what lets the
// factory refer to it at all.
jest.mock('@/platform/cookies', () => ({ clearCookies: () => mockClearCookies() }));

const client = new BackendClient();
const onExpired = jest.fn();
setSessionExpiredCallback(onExpired);

/**
 * Reads the storage and not the `session` object, so the tests see what a restart of the app would
 * find. A missing key gives null.
 */
const readStored = async () => ({
  token: await secureStorage.get('plendo_access_token'),
  refresh: await secureStorage.get('plendo_refresh_token'),
  loggedIn: await secureStorage.get('logged_in'),
});
const NOTHING_STORED = { token: null, refresh: null, loggedIn: null };

/** Stores a session of an earlier version of the app, which also had a refresh token. */
async function restoreWithRefresh() {
  await secureStorage.set('plendo_access_token', 'wanjiku');
  await secureStorage.set('plendo_refresh_token', 'again');
  await secureStorage.set('logged_in', 'true');
  // Must come after the three writes, because `init` takes the session from the storage. The
  // result is true if it found one.
  expect(await client.init()).toBe(true);
}

beforeEach(async () => {
  await session.end();
  // The referral code has its own key in the storage. One left by an earlier test would be added
  // to the next sign-up and change the expected params.
  await secureStorage.remove('pending_referral_code');
  onExpired.mockClear();
});

describe('a call', () => {
  test('sends the session, leaves out missing params, and returns the result unchanged', async () => {
    await client.adoptSession('wanjiku');
    // The failure is inside a list here, so it is data and not an error of the call. The client
    // must not unwrap it or throw.
    const requests = fakeFetch({ '/api/thing': { result: [{ success: false }] } });
    const result = await client.call('/api/thing', { a: 1, absent: undefined, none: null });
    expect(result).toEqual([{ success: false }]);
    expect(requests).toEqual([
      {
        path: '/api/thing',
        body: { jsonrpc: '2.0', method: 'call', params: { a: 1, none: null } },
        headers: {
          'Content-Type': 'application/json',
          Authorization: 'Bearer wanjiku',
          Cookie: 'session_id=wanjiku',
          'Idempotency-Key': expect.stringMatching(/^[0-9a-f]{32}$/),
        },
      },
    ]);
  });

  test('sends an idempotency key with each change, but not with reads', async () => {
    const requests = fakeFetch({ '/api/thing': { result: {} } });
    await client.call('/api/thing');
    await client.read('/api/thing');
    // The list follows the order of the calls: the change has the header, the read doesn't.
    expect(requests.map(({ headers }) => 'Idempotency-Key' in headers)).toEqual([true, false]);
  });

  // The columns are the reply, the message after a change, and the message after a read if that
  // differs. The inner `data.message` wins over the outer message unless it is empty. The text of
  // a `KeyError` is replaced by a general sentence, but that of a `ValueError` is shown. An error
  // with a message at status 500 is a real answer ("Out of stock"), while a web page or the reply
  // of a gateway leaves open whether a change was made.
  test.each<[object, string, string?]>([
    [{ error: { data: { message: 'Too late' }, message: 'Odoo' } }, 'Too late'],
    [{ error: { data: { message: '' }, message: 'Odoo' } }, 'Odoo'],
    [{ error: {} }, 'Something went wrong. Please try again.'],
    [
      { error: { message: 'Odoo', data: { name: 'builtins.KeyError', message: "'partner_id'" } } },
      'Something went wrong. Please try again.',
    ],
    [
      { error: { data: { name: 'builtins.ValueError', message: 'Insufficient balance' } } },
      'Insufficient balance',
    ],
    [{ error: { message: 'Bad network here' } }, MAY_BE_DONE, LOST],
    [{ error: { message: 'Network busy' } }, 'Network busy'],
    [{ status: 500, error: { message: 'Out of stock' } }, 'Out of stock'],
    [{ status: 500, page: '<h1>Oops</h1>' }, MAY_BE_DONE, LOST],
    [{ status: 500 }, MAY_BE_DONE, WRONG],
    [{ page: 'null' }, MAY_BE_DONE, LOST],
    // These don't come from the backend.
    [{ page: '<h1>Sign in to this Wi-Fi</h1>' }, MAY_BE_DONE, LOST],
    [{ status: 429, message: 'Too many requests' }, MAY_BE_DONE, WRONG],
    [{ status: 504, error: 'Timeout' }, MAY_BE_DONE, WRONG],
    [{ status: 504, error: { code: 504, message: 'Timeout' } }, MAY_BE_DONE, WRONG],
    [{ status: 403, page: '<h1>Blocked</h1>' }, MAY_BE_DONE, LOST],
    [{ status: 413, page: '<h1>Too large</h1>' }, TOO_LARGE],
  ])('throws after %j: "%s"', async (answer, message, ...[readMessage = message]) => {
    await client.adoptSession('wanjiku');
    // The row with status 403 and a page makes the client ask whether the session is still valid.
    // This answer says yes, so the token must survive.
    fakeFetch({ '/api/thing': answer, [SESSION]: VALID });
    // With an `Error` object, `toThrow` compares the whole message. A plain string would also
    // match a part of it.
    await expect(client.call('/api/thing')).rejects.toThrow(new Error(message));
    await expect(client.read('/api/thing')).rejects.toThrow(new Error(readMessage));
    // A change marked as repeatable can be sent again without harm, so it gets the same message as
    // a read.
    const file = client.call('/api/thing', { file: 'AAAA' }, { isRepeatable: true });
    await expect(file).rejects.toThrow(new Error(readMessage));
    expect(session.token).toBe('wanjiku');
  });

  test('throws a message for members without a connection', async () => {
    // No path has a reply, which is how these tests express a lost connection.
    fakeFetch({});
    await expect(client.call('/api/thing')).rejects.toThrow(new Error(MAY_BE_DONE));
    await expect(client.read('/api/thing')).rejects.toThrow(new Error(LOST));
    // A failed sign-in is reported like a read, without the doubt that goes with a change.
    await expect(client.login('a@b.c', 'secret')).rejects.toThrow(new Error(LOST));
  });
});

test('gives up soon on reads, later on changes, and latest on photos', async () => {
  jest.useFakeTimers();
  try {
    // The promise never settles, so nothing but the client's own time limits can end these calls.
    fakeFetch({ '/api/thing': () => new Promise(() => {}) });
    const onEnd = jest.fn();
    // The million characters make the body large, which gives this call a longer limit than the
    // plain change below it.
    client.call('/api/thing', { photo: 'x'.repeat(1_000_000) }).catch(() => onEnd('photo'));
    client.call('/api/thing').catch((error: Error) => onEnd(error.message));
    client.read('/api/thing').catch(() => onEnd('read'));
    // The asynchronous version also runs promise callbacks between the timers, without which the
    // `catch` handlers would not have run yet. The steps add up to 21, 121 and 221 seconds: the
    // read ends within the first, the small change within the second and the photo within the
    // third.
    await jest.advanceTimersByTimeAsync(21_000);
    expect(onEnd.mock.calls).toEqual([['read']]);
    await jest.advanceTimersByTimeAsync(100_000);
    expect(onEnd.mock.calls).toEqual([['read'], [MAY_BE_DONE]]);
    await jest.advanceTimersByTimeAsync(100_000);
    expect(onEnd).toHaveBeenLastCalledWith('photo');
  } finally {
    // Must happen even if an expectation fails. Later tests wait for `setImmediate`, which would
    // not fire while the timers are faked.
    jest.useRealTimers();
  }
});

test('shares one request between reads at almost the same time, unless there was a change, and never shares changes', async () => {
  // Goes up with each request that reaches the wallet path, so equal balances prove that two reads
  // shared one request.
  let balance = 0;
  const requests = fakeFetch({
    '/api/wallet': () => ({ result: { balance: ++balance } }),
    '/api/pay': { result: {} },
  });
  const read = (id: number) => client.read('/api/wallet', { id });
  // The two reads with id 1 share the first request. The read with id 2 has other params and needs
  // its own, which returns 2.
  expect(await Promise.all([read(1), read(1), read(2)])).toEqual([
    { balance: 1 },
    { balance: 1 },
    { balance: 2 },
  ]);
  // Sharing ends with the reply and is not a cache, so the same read now makes a third request.
  expect(await read(1)).toEqual({ balance: 3 });
  await Promise.all([client.call('/api/pay'), client.call('/api/pay')]);
  // Three reads and two payments. Equal changes that run together must both go out, as the member
  // may mean both.
  expect(requests).toHaveLength(5);

  // `shared` starts a moment later and still joins this request, so both get 4. `during` has the
  // same params but starts after the payment, and the running request might return the balance
  // from before it. It therefore makes a new request and gets 5.
  const early = read(1);
  await Promise.resolve();
  const shared = read(1);
  const paying = client.call('/api/pay');
  const during = read(1);
  await paying;
  expect(await Promise.all([early, shared, during])).toEqual([
    { balance: 4 },
    { balance: 4 },
    { balance: 5 },
  ]);
});

describe('a refused session', () => {
  const BLOCKED = { status: 403, page: 'Blocked' };
  const DONE = { result: 'done' };

  // The columns are the case, the replies to "/a" in turn, the reply to the session check, the
  // expected requests, and the outcome if the session is kept. Without an outcome, "Session
  // expired" is expected. After a 401 the client checks the session and repeats the call once if
  // it is valid; a second refusal then ends the session. After a blocked 403 it checks too, but
  // doesn't repeat the call. A check that fails or is itself refused proves nothing, so the
  // session stays.
  test.each<[string, object[], object | undefined, string[], string?]>([
    ['the backend says that it has expired', [EXPIRY], VALID, ['/a']],
    ['it also sends status 401', [{ ...EXPIRY, status: 401 }], VALID, ['/a']],
    ['it has ended', [UNAUTHORISED], NOBODY, ['/a', SESSION]],
    ['it has expired, after a 403', [BLOCKED], EXPIRY, ['/a', SESSION]],
    ['a valid one is refused twice', [UNAUTHORISED, UNAUTHORISED], VALID, ['/a', SESSION, '/a']],

    ['a valid one is refused once', [UNAUTHORISED, DONE], VALID, ['/a', SESSION, '/a'], 'done'],
    ['a firewall blocks the call', [BLOCKED], VALID, ['/a', SESSION], MAY_BE_DONE],
    ['there is no connection', [UNAUTHORISED], undefined, ['/a', SESSION], MAY_BE_DONE],
    ['the whole server refuses', [UNAUTHORISED], UNAUTHORISED, ['/a', SESSION], MAY_BE_DONE],
    ['a firewall blocks everything', [BLOCKED], BLOCKED, ['/a', SESSION], MAY_BE_DONE],
    ['a gateway refuses', [BLOCKED], { status: 429, message: 'No' }, ['/a', SESSION], MAY_BE_DONE],
  ])('when %s', async (_, replies, check, paths, ...[keptOutcome]) => {
    await client.adoptSession('wanjiku');
    const next = () => replies.shift() ?? {};
    // If `check` is undefined, the spread adds no entry, and the session check finds no
    // connection.
    const requests = fakeFetch({ '/a': next, ...(check && { [SESSION]: check }) });
    const outcome = await client.call('/a').catch((error: Error) => error.message);
    expect(outcome).toBe(keptOutcome ?? 'Session expired');
    // The paths show both whether the session was checked and whether the call was repeated.
    expect(requests.map(({ path }) => path)).toEqual(paths);
    expect(onExpired).toHaveBeenCalledTimes(keptOutcome ? 0 : 1);
    const { token } = await readStored();
    expect(token).toBe(keptOutcome ? 'wanjiku' : null);
  });

  test('is checked once for all calls, and each is repeated with its idempotency key', async () => {
    await client.adoptSession('wanjiku');
    const checkReply = pendingReply<object>();
    // Gives each path its own list of replies. With a shared list, one call could use up the
    // refusal or the success meant for the other.
    const refusedOnce = () => {
      const replies = [UNAUTHORISED, DONE];
      return () => replies.shift() ?? {};
    };
    const requests = fakeFetch({
      [SESSION]: () => checkReply.promise,
      '/a': refusedOnce(),
      '/b': refusedOnce(),
    });
    const pay = (path: string) => withIdempotencyKey(`key of ${path}`, () => client.call(path));
    const both = Promise.all([pay('/a'), pay('/b')]);
    // Lets the waiting promise callbacks run first. Both calls have then been refused and wait for
    // the same check, which is still open.
    await new Promise(setImmediate);
    checkReply.answer(VALID);
    expect(await both).toEqual(['done', 'done']);
    // Sorted, because the order of the two calls doesn't matter here. The single session path
    // shows that they shared the check.
    expect(requests.map(({ path }) => path).sort()).toEqual(['/a', '/a', '/b', '/b', SESSION]);
    expect(requests.find(({ path }) => path === SESSION)?.body).toEqual({
      jsonrpc: '2.0',
      params: {},
    });
    for (const { path, headers } of requests) {
      // Covers the first attempt and the repeat. A new key for the repeat would keep the server
      // from seeing that both are the same change.
      if (path !== SESSION) expect(headers['Idempotency-Key']).toBe(`key of ${path}`);
    }
  });

  test('is checked again for the next member', async () => {
    await client.adoptSession('wanjiku');
    const checks = [pendingReply<object>(), pendingReply<object>()];
    // The first refusal is for the earlier member, the second for the next one. The success is
    // left for the repeated call of the next member.
    const replies = [UNAUTHORISED, UNAUTHORISED, DONE];
    const nextCheck = checks.values();
    const requests = fakeFetch({
      '/a': () => replies.shift() ?? {},
      [SESSION]: () => nextCheck.next().value?.promise ?? {},
    });
    const wanjikus = client.call('/a');
    await new Promise(setImmediate);
    await client.adoptSession('brian');
    const brians = client.call('/a');
    await new Promise(setImmediate);
    // This check belongs to the earlier account. Its bad news must end neither the new session nor
    // the wait of the second call, which has a check of its own.
    checks[0]?.answer(NOBODY);
    await expect(wanjikus).rejects.toBeInstanceOf(AccountChanged);
    checks[1]?.answer(VALID);
    expect(await brians).toBe('done');
    // The path "/a" occurs three times and not four: the call of the earlier member is not
    // repeated.
    expect(requests.map(({ path }) => path)).toEqual(['/a', SESSION, '/a', SESSION, '/a']);
    expect(session.token).toBe('brian');
  });

  test('only counts with a refresh token if the error is inside a result', async () => {
    const result = { success: false, error: { code: 401 } };
    await client.adoptSession('wanjiku');
    fakeFetch({ '/a': { result }, [SESSION]: { result: {} } });
    expect(await client.call('/a')).toEqual(result);
    expect(session.token).toBe('wanjiku');
    // The same reply now counts as a refused session, because a refresh token is stored. Before,
    // it was returned as a plain result.
    await restoreWithRefresh();
    await expect(client.call('/a')).rejects.toThrow('Session expired');
  });
});

describe('a change of account', () => {
  test.each([
    ['a reply', { result: 'secret' }],
    ['a refusal', { error: { message: 'Not you' } }],
    ['the end of a session', UNAUTHORISED],
    ['a lost reply', { page: 'Bad gateway' }],
  ])('ignores %s for an earlier account', async (_, answer) => {
    await client.adoptSession('wanjiku');
    const slowReply = pendingReply<typeof answer>();
    fakeFetch({ '/a': () => slowReply.promise });
    const call = client.call('/a');
    // The account changes while the request is on its way. Whatever the reply holds, even an error
    // message, was meant for the earlier member and must not reach the next one.
    await client.adoptSession('brian');
    slowReply.answer(answer);
    await expect(call).rejects.toBeInstanceOf(AccountChanged);
    expect(session.token).toBe('brian');
    expect(await secureStorage.get('plendo_access_token')).toBe('brian');
    expect(onExpired).not.toHaveBeenCalled();
  });

  test('does not repeat a call as the next account', async () => {
    await client.adoptSession('wanjiku');
    const checkReply = pendingReply<{ result: object }>();
    const requests = fakeFetch({ '/pay': UNAUTHORISED, [SESSION]: () => checkReply.promise });
    const call = client.call('/pay');
    await new Promise(setImmediate);
    await client.adoptSession('brian');
    // The check confirms a valid session, but it is now somebody else's. Repeating the call would
    // make the payment in the name of the next account.
    checkReply.answer({ result: { uid: 4 } });
    await expect(call).rejects.toBeInstanceOf(AccountChanged);
    expect(requests.map(({ path }) => path)).toEqual(['/pay', SESSION]);
    expect(session.token).toBe('brian');
  });

  test('does not end a running sign-in if a guest request is refused', async () => {
    const slowReply = pendingReply<{ result: object }>();
    fakeFetch({ '/mine': UNAUTHORISED, '/api/mobile/auth/login': () => slowReply.promise });
    const signIn = client.login('wanjiku@example.com', 'secret');
    // Without a session there is nothing to end or to check, so the caller gets the backend's own
    // message. The running sign-in must not be taken for a changed account.
    await expect(client.call('/mine')).rejects.toThrow('No');
    slowReply.answer({ result: { success: true, uid: 3, session_id: 'new' } });
    expect((await signIn).uid).toBe(3);
    expect(session.token).toBe('new');
  });

  test('still accepts replies that are the same for everyone', async () => {
    const slowReply = pendingReply<{ result: string }>();
    fakeFetch({ '/rates': () => slowReply.promise });
    // Such a reply doesn't depend on who is signed in, so the sign-in below doesn't make it
    // invalid.
    const call = client.call('/rates', {}, { isForAnyone: true });
    await client.adoptSession('wanjiku');
    slowReply.answer({ result: 'rates' });
    expect(await call).toBe('rates');
  });
});

describe('sign-in by password', () => {
  const LOGIN = '/api/mobile/auth/login';

  test('does not send an older session, and stores the new one', async () => {
    await client.adoptSession('older');
    const requests = fakeFetch({
      [LOGIN]: { result: { success: true, uid: 3, session_id: 'new', must_reset_password: true } },
    });
    // The reply has no name, so the part of the address before the @ is used. The missing flag for
    // the email check becomes false.
    expect(await client.login('wanjiku@example.com', 'secret')).toEqual({
      uid: 3,
      name: 'wanjiku',
      email: 'wanjiku@example.com',
      must_reset_password: true,
      needs_email_verify: false,
    });
    expect(requests[0]?.headers).not.toHaveProperty('Authorization');
    expect(requests[0]?.headers).not.toHaveProperty('Cookie');
    expect(requests[0]?.body.params).toEqual({
      login: 'wanjiku@example.com',
      password: 'secret',
      db: 'brivano',
    });
    expect(await readStored()).toEqual({ token: 'new', refresh: null, loggedIn: 'true' });
  });

  test('deletes the last session if the reply has no session id', async () => {
    await restoreWithRefresh();
    const requests = fakeFetch({
      [LOGIN]: { result: { success: true, uid: 4 } },
      '/a': { result: 1 },
    });
    await client.login('brian@example.com', 'secret');
    await client.call('/a');
    // The second request is the call after the sign-in. If the old token were still in use, it
    // would run as the previous member.
    expect(requests[1]?.headers).not.toHaveProperty('Authorization');
    // The member still counts as signed in without a token, since the session may be held by a
    // cookie alone.
    expect(await readStored()).toEqual({ token: null, refresh: null, loggedIn: 'true' });
  });

  // A reply with `success` but no uid is not a sign-in either. In each of these cases the older
  // session must stay as it was.
  test.each([
    [{ error: { data: { message: 'Locked' } } }, 'Locked'],
    [{ error: {} }, 'Login failed'],
    [{ result: { success: false, error: 'Wrong password' } }, 'Wrong password'],
    [{ result: { success: true } }, 'Invalid credentials'],
    [{ page: '<html>' }, LOST],
    [{ status: 500 }, 'Something went wrong. Please try again.'],
  ])('keeps the session after %j, and says "%s"', async (answer, message) => {
    await client.adoptSession('older');
    fakeFetch({ [LOGIN]: answer });
    await expect(client.login('a@b.c', 'x')).rejects.toThrow(new Error(message));
    expect(session.token).toBe('older');
  });
});

describe('signing out', () => {
  test('also ends the session on the server', async () => {
    await client.adoptSession('wanjiku');
    const requests = fakeFetch({ '/web/session/destroy': { result: true } });
    await client.logout();
    // The token is deleted on the device, yet the server needs it to know which session to end. So
    // the request must take it before it is gone.
    expect(requests[0]?.headers.Authorization).toBe('Bearer wanjiku');
    expect(await readStored()).toEqual(NOTHING_STORED);
    expect(onExpired).toHaveBeenCalledTimes(1);
  });

  test('does not wait for a server that can not be reached', async () => {
    await client.adoptSession('wanjiku');
    const slowReply = pendingReply<{ result: boolean }>();
    fakeFetch({ '/web/session/destroy': () => slowReply.promise });
    const signedOut = client.logout();
    // Nothing has been awaited since `logout` was called, so the callback must run at once. The
    // storage is cleared asynchronously and is checked after a short wait, while the server still
    // hasn't answered.
    expect(onExpired).toHaveBeenCalledTimes(1);
    await new Promise(setImmediate);
    expect(await readStored()).toEqual(NOTHING_STORED);
    slowReply.answer({ result: true });
    await signedOut;
  });
});

describe('the signed-in member', () => {
  const COMPLETENESS = '/api/profile/completeness';

  test('is loaded from the session and the profile', async () => {
    fakeFetch({
      [SESSION]: { result: { uid: 3, username: 'wk', login: 'w@example.com', is_system: true } },
      [COMPLETENESS]: {
        result: {
          phone: '2547',
          onboarding_completed: false,
          must_reset_password: 1,
          username: '',
        },
      },
    });
    // Combines both replies: the name and the email come from the session, the phone and the
    // username from the profile. The number 1 becomes true, and the missing admin flag false.
    expect(await client.getUser()).toEqual({
      uid: 3,
      name: 'wk',
      email: 'w@example.com',
      phone: '2547',
      onboardingCompleted: false,
      must_reset_password: true,
      is_admin: false,
      is_system: true,
      username: '',
      hasProfile: true,
    });
  });

  test('is known without the profile, but has no username then', async () => {
    fakeFetch({ [SESSION]: { result: { uid: 3 } } });
    const user = await client.getUser();
    // Without a profile, onboarding counts as done. The username is left out and not set to an
    // empty string, which would mean that the member has none yet.
    expect(user).toMatchObject({ name: 'Member', onboardingCompleted: true, hasProfile: false });
    expect(user).not.toHaveProperty('username');
  });

  test.each([
    [false, true],
    [true, false],
  ])(
    'knows whether a new member joined with a friend’s code (onboarding done before: %s)',
    async (wasDone, hasJoined) => {
      await pendingReferral.markSent('KARIBU7');
      fakeFetch({
        [SESSION]: { result: { uid: 3 } },
        [COMPLETENESS]: { result: { onboarding_completed: wasDone } },
      });
      // Called for its side effect: if the profile says that onboarding isn't done, the member is
      // new, and the code sent before is recorded for uid 3.
      await client.getUser();
      expect(await pendingReferral.hasJoinedWith(3, 'KARIBU7')).toBe(hasJoined);
    },
  );

  // "Not logged in" needs a clear answer from the backend: no uid, a public user, or the name of
  // the expiry error. A bare 401 page or a busy server says nothing about the session, so the
  // member is told to try again.
  test.each<[object, string]>([
    [{ result: { uid: false } }, 'Not logged in'],
    [{ result: { uid: 4, is_public: true } }, 'Not logged in'],
    [EXPIRY, 'Not logged in'],
    [{ ...EXPIRY, status: 401 }, 'Not logged in'],
    [{ status: 401, page: 'No' }, LOST],
    [{ status: 429, message: 'Too many requests' }, LOST],
    [{ message: 'Sign in to this Wi-Fi' }, LOST],
    [{ status: 502, page: '<html>' }, LOST],
    [{ status: 500, error: { message: 'Database is busy' } }, LOST],
  ])('%j is "%s"', async (answer, message) => {
    fakeFetch({ [SESSION]: answer });
    await expect(client.getUser()).rejects.toThrow(new Error(message));
  });
});

describe('sign-in by code', () => {
  const VERIFY = '/api/otp/verify';

  test('keeps the referral code if a sign-up is refused', async () => {
    // The spaces around the code are removed before it is stored; the hyphen is allowed.
    await client.rememberReferralCode('  KARIBU-7 ');
    fakeFetch({ [VERIFY]: { result: { success: false } } });
    await client.verifyOtp('254712345678', '111111', true, 'Amina');
    const requests = fakeFetch({ [VERIFY]: { result: { success: true, session_id: 'new' } } });
    await client.verifyOtp('254712345678', '222222', true, 'Amina');
    // The successful sign-up before this one has used up the code, so this call goes out without
    // it. The refused one had left it in place.
    await client.verifyOtp('254712345678', '333333', true, 'Amina');
    const params = {
      phone: '254712345678',
      code: '222222',
      create_account: true,
      name: 'Amina',
      purpose: 'signup',
    };
    const codeAlone = { ref: 'KARIBU-7' };
    expect(requests.map(({ body }) => body.params)).toEqual([
      // The code is first sent on its own, and again because that call gets no reply.
      codeAlone,
      codeAlone,
      { ...params, referral_code: 'KARIBU-7' },
      { ...params, code: '333333' },
    ]);
    expect(session.token).toBe('new');
  });

  test.each([
    ['/api/auth/email/verify', () => client.emailVerify('a@b.c', '111111')],
    ['/api/auth/bazelo-token', () => client.bazeloToken('t')],
    ['/api/auth/google-token', () => client.callSignUp('/api/auth/google-token', {})],
  ])('%s may create an account, so it sends the referral code once', async (path, enter) => {
    await client.rememberReferralCode('KARIBU7');
    const requests = fakeFetch({ [path]: { result: { success: true } } });
    await enter();
    await enter();
    // The code is also sent on its own to another path, so the list holds more than the two
    // entries.
    const entries = requests.filter((one) => one.path === path);
    const codes = entries.map(({ body }) => record(body.params).referral_code);
    expect(codes).toEqual(['KARIBU7', undefined]);
  });

  test('neither sends nor deletes the referral code at a sign-in', async () => {
    await client.rememberReferralCode('KARIBU7');
    const requests = fakeFetch({ [VERIFY]: { result: { success: true } } });
    await client.verifyOtp('254712345678', '111111');
    expect(requests[0]?.body.params).toEqual({
      phone: '254712345678',
      code: '111111',
      create_account: false,
      purpose: 'login',
    });
    expect(await secureStorage.get('pending_referral_code')).toBe('KARIBU7');
  });

  // Three characters are too few and 33 too many, and spaces and dots aren't allowed. An empty
  // code and null are ignored without an error.
  test.each(['abc', 'a'.repeat(33), 'has space', 'dot.ted', '', null])(
    'the referral code %j is none',
    async (code) => {
      await client.rememberReferralCode(code);
      expect(await secureStorage.get('pending_referral_code')).toBeNull();
    },
  );

  test('signs in with an email code only if the server accepts it', async () => {
    const path = '/api/auth/email/verify';
    const requests = fakeFetch({ [path]: { result: { success: false, session_id: 'never' } } });
    await client.emailVerify('a@b.c', '111111', { password: 'secret' });
    // The refused reply does contain a session id. It must not be used, because `success` decides.
    expect(session.token).toBeUndefined();
    expect(requests[0]?.body.params).toEqual({
      email: 'a@b.c',
      code: '111111',
      password: 'secret',
      purpose: 'signup',
    });
    fakeFetch({ [path]: { result: { success: true, session_id: 'new' } } });
    await client.emailVerify('a@b.c', '111111');
    expect(session.token).toBe('new');
  });
});

test('ignores the session of a reply that comes after somebody else has signed in', async () => {
  const success = (id: string) => {
    const headers = { 'content-type': 'application/json', 'set-cookie': `session_id=${id}` };
    return { result: { success: true }, file: { bytes: new Uint8Array(), headers } };
  };
  // The first sign-in gets its answer last, after the second one has finished.
  const lateReply = pendingReply<ReturnType<typeof success>>();
  const requests = fakeFetch({
    '/api/otp/verify': () => lateReply.promise,
    '/api/auth/bazelo-token': success('brian'),
    '/api/thing': {},
  });
  const verification = client.verifyOtp('0712345678', '123456', true);
  await client.bazeloToken('token');
  await session.begin(undefined);
  // Forgets the earlier calls, so that the count below covers just the late reply.
  mockClearCookies.mockClear();
  lateReply.answer(success('wanjiku'));
  await expect(verification).rejects.toThrow(AccountChanged);
  expect(mockClearCookies).toHaveBeenCalledTimes(1);
  await client.call('/api/thing');
  // The late reply brought a cookie of its own. The next call must still send the one from the
  // second sign-in.
  expect(requests.at(-1)?.headers.Cookie).toBe('session_id=brian');
});

describe('a download', () => {
  // Contains all 256 byte values many times over, so a conversion that treats the bytes as text
  // would show.
  const bytes = Uint8Array.from({ length: 70_000 }, (_, index) => index % 256);
  const headers = { 'content-type': 'application/pdf', 'content-length': '70000' };

  test('returns the file unchanged as base64', async () => {
    await client.adoptSession('wanjiku');
    const requests = fakeFetch({ '/receipt': { file: { bytes, headers } } });
    const file = await client.fetchFileBase64('/receipt');
    expect(file).toMatchObject({ byteLength: 70_000, mimetype: 'application/pdf' });
    expect(Buffer.from(file.base64, 'base64').equals(Buffer.from(bytes))).toBe(true);
    // The comparison is exact: a download sends the session, but neither a content type nor an
    // idempotency key.
    expect(requests[0]?.headers).toEqual({
      Authorization: 'Bearer wanjiku',
      Cookie: 'session_id=wanjiku',
    });
  });

  test('throws if it was interrupted', async () => {
    // The header announces 70,000 bytes and 999 arrive. The difference reveals that the download
    // was cut short.
    fakeFetch({ '/receipt': { file: { bytes: bytes.slice(0, 999), headers } } });
    await expect(client.fetchFileBase64('/receipt')).rejects.toThrow(
      'Could not read the downloaded file.',
    );
  });

  // Another host, a host whose name merely begins like the backend's, and the right host without
  // encryption. Comparing just the beginning of the address would let the second one through.
  test.each([
    'https://other.test/a.pdf',
    'https://backend.test.evil.test/a',
    'http://backend.test/a',
  ])('sends no session to %s, which can not end one either', async (address) => {
    await client.adoptSession('wanjiku');
    const requests = fakeFetch({ [address]: { status: 401 } });
    await expect(client.fetchFileBase64(address)).rejects.toThrow(
      'Could not load the file (HTTP 401).',
    );
    expect(requests[0]?.headers).toEqual({});
    expect(session.token).toBe('wanjiku');
  });

  test('sends the session from the cookie if there is no token, even after a restart', async () => {
    const ownCookie = 'session_id=own';
    const cookies = 'frontend_lang=en; Path=/, session_id=own; HttpOnly';
    const type = 'application/json';
    const file = { bytes, headers: { 'content-type': type, 'set-cookie': cookies } };
    // There is no session id in the result, so the cookie is all that identifies the session.
    const result = { success: true, uid: 7 };
    const requests = fakeFetch({
      '/api/mobile/auth/login': { result, file },
      '/receipt': { file: { bytes, headers } },
      '/api/thing': {},
      '/web/session/destroy': {},
    });
    await client.login('a@b.test', 'secret');
    // Clears the cookie from memory, as a restart would. `init` must then bring it back from the
    // storage.
    session.cookie = undefined;
    await client.init();
    await client.fetchFileBase64('/receipt');
    await client.call('/api/thing');
    await client.logout();
    await client.fetchFileBase64('/receipt');
    const sentCookies = requests.map(({ headers: { Cookie } }) => Cookie);
    // In order: the sign-in has no session yet, the next three requests send just the session part
    // of the cookie header, and the download after signing out sends nothing.
    expect(sentCookies).toEqual([undefined, ownCookie, ownCookie, ownCookie, undefined]);
  });

  test('does not end the session if it was refused without having sent one', async () => {
    await session.begin(undefined);
    fakeFetch({ '/receipt': { status: 401 } });
    await expect(client.fetchFileBase64('/receipt')).rejects.toThrow('HTTP 401');
    expect(onExpired).not.toHaveBeenCalled();
  });

  // The columns are the statuses of the download in turn, the reply to the session check, and the
  // error. As with calls, a 401 is repeated once if the session is valid, and a 403 isn't
  // repeated.
  test.each([
    [[403], NOBODY, 'Session expired'],
    [[403], VALID, 'Could not load the file (HTTP 403).'],
    [[401, 401], VALID, 'Session expired'],
    [[401, 200], VALID, undefined],
  ])('with the statuses %j, while the session is %j: %s', async (statuses, check, message) => {
    await client.adoptSession('wanjiku');
    fakeFetch({
      '/receipt': () => ({ status: statuses.shift(), file: { bytes, headers } }),
      [SESSION]: check,
    });
    // The path has no slash at the start here and must still lead to "/receipt". A successful
    // download becomes undefined, so that one comparison covers success and failure.
    const loaded = client.fetchFileBase64('receipt').then(() => undefined);
    expect(await loaded.catch((error: Error) => error.message)).toBe(message);
    expect(onExpired).toHaveBeenCalledTimes(message === 'Session expired' ? 1 : 0);
  });
});
