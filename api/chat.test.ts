/*
 * Runs the chat client against a fake backend that answers by path and records the requests. Most
 * tests fake the token route and one chat route, make a call, then check the result, the error or
 * the order of requests. They cover how long a token is used, which replies count as a refusal, a
 * lost reply or a success, and what happens if the account changes during a request. The client
 * keeps its token in module state, so it is cleared before each test.
 */
import { mayBeDone, ReadFailed, Unconfirmed } from '@/utils/failure';
import { account } from './account';
import * as chat from './chat';
import { fakeFetch, pendingReply } from './fakeFetch';
import { TOO_LARGE } from './request';

// Jest moves this call above the imports, so the chat client loads the mock, which never yields a
// push token.
jest.mock('@/platform/notifications', () => ({
  registerForPushNotifications: jest.fn(async () => undefined),
}));

const TOKEN = '/api/v1/auth/chat-token';
const BLOCKS = '/api/v1/chat/blocks';

/** Fakes a backend that returns "token 1", "token 2" and so on. */
function mintTokens(extraData: object = {}) {
  // The count belongs to one call of `mintTokens`, so the numbers start at 1 again in each test.
  let tokenCount = 0;
  return () => {
    tokenCount += 1;
    // `extraData` comes last, so a test can add fields such as `expires_in` or replace the
    // defaults.
    const data = { chat_token: `token ${tokenCount}`, user_id: '11', ...extraData };
    return { result: { success: true, data } };
  };
}
const paths = (requests: { path: string }[]) => requests.map(({ path }) => path);

beforeEach(() => {
  jest.useFakeTimers();
  // A token left from an earlier test would still be valid, and the expected token request would
  // not be sent.
  chat.forgetChatIdentity();
});
afterEach(() => jest.useRealTimers());

// The client stops using a token 60 seconds early: 3600 - 60 = 3540, so it is kept at 3539 seconds
// and replaced one second later. A missing or unreadable lifetime counts as a day: 86,400 - 60 =
// 86,340.
test.each([
  [3600, 3539],
  [undefined, 86_339],
  ['soon', 86_339],
])('uses a token that is valid for %s seconds for %s', async (expires_in, seconds) => {
  fakeFetch({ [TOKEN]: mintTokens({ expires_in }) });
  const { token } = await chat.getChatIdentity();
  jest.advanceTimersByTime(seconds * 1000);
  expect((await chat.getChatIdentity()).token).toBe(token);
  jest.advanceTimersByTime(1000);
  expect((await chat.getChatIdentity()).token).not.toBe(token);
});

// The chat route refuses every time, so the second 401 must reach the caller instead of starting
// another round.
test('replaces a refused token once', async () => {
  const refused = { status: 401, error: { message: 'Sign in again.' } };
  const requests = fakeFetch({ [TOKEN]: mintTokens(), [BLOCKS]: () => refused });
  await expect(chat.listBlocks()).rejects.toThrow('Sign in again.');
  expect(paths(requests)).toEqual([TOKEN, BLOCKS, TOKEN, BLOCKS]);
  expect(requests.at(-1)?.headers.Authorization).toBe('Bearer token 2');
});

test.each([
  [{ error: { message: 'Not today.' } }, 'Not today.'],
  [{ status: 403, error: {} }, 'Something went wrong. Please try again.'],
  [{ status: 413, page: '<h1>Too large</h1>' }, TOO_LARGE],
])('throws a message for members after %j', async (answer, message) => {
  fakeFetch({ [TOKEN]: mintTokens(), [BLOCKS]: answer });
  await expect(chat.listBlocks()).rejects.toThrow(message);
});

// None of these has an `error` record with a text code or no code, which is how the client knows
// the service's own refusals. A page, a bare text or a numeric code may come from a proxy after
// the work was done.
test.each([
  { status: 502, page: '<h1>Bad gateway</h1>' },
  { status: 429, message: 'Too many requests' },
  { status: 403, error: 'Forbidden' },
  { status: 504, error: { code: 504, message: 'Timeout' } },
])('does not take %j for a refusal by the chat service', async (answer: object) => {
  fakeFetch({ [TOKEN]: mintTokens(), [BLOCKS]: answer });
  // `catch` turns the rejection into the result of `mayBeDone`. If the call succeeded, the value
  // would be undefined and the check would fail.
  expect(await chat.blockUser(12).catch(mayBeDone)).toBe(true);
  await expect(chat.listBlocks()).rejects.toBeInstanceOf(ReadFailed);
});

// Without a code in the reply, the status supplies one: 404 becomes `not_found`. A code that the
// service sent wins over its status, so the second row gives `blocked`, not `forbidden`. A page
// gives none, even with status 403.
test.each([
  [{ status: 404, error: { message: 'It is gone.' } }, 'not_found'],
  [{ status: 403, error: { code: 'blocked', message: 'No.' } }, 'blocked'],
  [{ status: 403, page: '<h1>Sign in to this network</h1>' }, undefined],
])('throws a refusal for %j with the code %s', async (answer, code) => {
  fakeFetch({ [TOKEN]: mintTokens(), [BLOCKS]: answer });
  const failure = await chat.listBlocks().catch((error: { code?: string }) => error);
  expect(failure).toMatchObject({ message: expect.any(String) });
  expect((failure as { code?: string }).code).toBe(code);
});

test.each([
  ['half a reply', { page: '{"data": [' }],
  ['no reply at all', () => new Promise<object>(() => {})],
])('does not treat %s as an empty list', async (_what, answer) => {
  fakeFetch({ [TOKEN]: mintTokens(), [BLOCKS]: answer });
  // The expectation is attached before the clock moves, so that the rejection already has a
  // handler when the timeout causes it.
  const outcome = expect(chat.listBlocks()).rejects.toThrow('Connection lost');
  await jest.advanceTimersByTimeAsync(30_000);
  await outcome;
});

// A change may be confirmed by an empty body, but other content must be a JSON record. `"OK"` is
// valid JSON and still leaves the outcome unknown.
test.each([
  ['a record', {}, true],
  ['an empty reply', { page: '' }, true],
  ["a proxy's page", { page: '<h1>Sign in to this network</h1>' }, false],
  ['no record', { page: '"OK"' }, false],
])('after a change, %s with status 200', async (_, answer, isDone) => {
  fakeFetch({ [TOKEN]: mintTokens(), [BLOCKS]: answer });
  const block = chat.blockUser(12);
  if (isDone) await block;
  else await expect(block).rejects.toBeInstanceOf(Unconfirmed);
});

test('sends no request without a token', async () => {
  const requests = fakeFetch({ [TOKEN]: { result: { success: false } } });
  await expect(chat.listBlocks()).rejects.toThrow('Could not obtain a chat token.');
  expect(paths(requests)).toEqual([TOKEN]);
});

test('does not repeat a request of one account as the next one', async () => {
  const slowReply = pendingReply<object>();
  const requests = fakeFetch({ [TOKEN]: mintTokens(), [BLOCKS]: () => slowReply.promise });
  const blocking = chat.blockUser(12);
  const outcome = expect(blocking).rejects.toThrow('Session expired');
  // Lets the token request finish and the block request go out, so that the session changes while
  // the reply is pending.
  await jest.advanceTimersByTimeAsync(0);
  account.noteSessionChange();
  // A 401 normally leads to a new token and a second attempt, which here would block the person in
  // the next member's name.
  slowReply.answer({ status: 401 });
  await outcome;
  expect(paths(requests)).toEqual([TOKEN, BLOCKS]);
  // The stored identity carries the old session number, so its user id no longer counts as known.
  expect(chat.knownChatUserId()).toBeUndefined();
});

test('returns the history page by page, oldest message first', async () => {
  const firstPath = '/api/v1/chat/conversations/7/messages?limit=30';
  // The service sends the newest message first, and the client reverses each page.
  const data = [{ id: 3 }, { id: 2, senderAvatarUrl: 'media/a.jpg' }];
  const requests = fakeFetch({
    [TOKEN]: mintTokens(),
    [firstPath]: { data, meta: { nextBefore: 2 } } as object,
    [`${firstPath}&before=2`]: { data: null } as object,
  });
  const page = await chat.loadHistory(7);
  expect(requests.at(-1)?.headers['Cache-Control']).toBe('no-store');
  expect(page.messages.map(({ id }) => id)).toEqual([2, 3]);
  expect(page.messages[0]?.senderAvatarUrl).toBe('https://backend.test/media/a.jpg');
  // A page without rows or `meta` ends the history: no messages and no cursor for another call.
  expect(await chat.loadHistory(7, page.nextBefore)).toEqual({
    messages: [],
    nextBefore: undefined,
  });
  // One token request and two pages, as both calls share the token.
  expect(paths(requests)).toHaveLength(3);
});

test('keeps ids as the chat service sent them, as numbers or texts', async () => {
  const rows = [{ id: '9b2f-41' }, { id: '7' }, { id: 7 }, {}];
  fakeFetch({
    [TOKEN]: mintTokens(),
    '/api/v1/chat/conversations?archived=false': { data: rows } as object,
    '/api/v1/chat/requests': { data: { requests: rows } } as object,
  });
  // The text '7' and the number 7 stay different, and a row without an id gets 0.
  const ids = ['9b2f-41', '7', 7, 0];
  expect((await chat.listConversations()).map(({ id }) => id)).toEqual(ids);
  expect((await chat.listRequests()).map(({ id }) => id)).toEqual(ids);
});

test('encodes ids, so that they can not change the path', async () => {
  const requests = fakeFetch({ [TOKEN]: mintTokens() });
  // This id is refused while the path is built, so not even a token is requested. In the next one
  // the slashes become `%2F`, which keeps it a single segment.
  await expect(chat.hideMessage('..')).rejects.toThrow();
  await expect(chat.hideMessage('1/../../blocks')).rejects.toThrow();
  expect(paths(requests)).toEqual([TOKEN, '/api/v1/chat/messages/1%2F..%2F..%2Fblocks/hide']);
});

test('does not register a phone without a push token', async () => {
  const requests = fakeFetch({});
  // Without a push token the function returns before it needs a chat token, so no request is
  // recorded.
  expect(await chat.registerPushDevice()).toBe(false);
  expect(requests).toEqual([]);
});
