/** @jest-environment node */
import { request } from 'node:http';
import { setTimeout as pause } from 'node:timers/promises';
import { gunzipSync } from 'node:zlib';
import { record, type Wire } from '@/utils/json';
import { readBody } from './kernel/http';
import { send, sessionOf, signInAs } from './testClient';
import { oneServer } from './testServer';

/**
 * The tests share this server and its state. That is why they compare counts with a value taken at
 * their start, and why each test uses idempotency keys of its own.
 */
const { server } = oneServer();
let token: string;
/**
 * Keeps logged errors out of the test output, and lets a test check that there were none.
 */
const failures = jest.spyOn(console, 'error').mockImplementation(() => undefined);

beforeAll(async () => {
  token = await sessionOf(server, 'member');
});

const SEND = '/api/v1/community/gift/send';
const gift = JSON.stringify({
  params: { gift_id: 9401, recipient_id: 103, conversation_id: 4003 },
});

/** Sends a call with an idempotency key, and returns its reply and cookie. */
async function once(id: string, path: string, body: string, session = token) {
  // The key travels as a header, so a repeat is the same call with the same `id`.
  const reply = await send(server, path, body, session, { 'Idempotency-Key': id });
  // The cookie is returned too, because a repeated sign-in has to hand out the same session cookie
  // as the first.
  const { 'set-cookie': cookie } = reply.headers;
  return { cookie, body: record(JSON.parse((await readBody(reply)).toString())) };
}

const giftCount = () => server.world.state.gifts.length;

test('a repeated call gets the first reply, and acts only once', async () => {
  const before = giftCount();
  // The first two calls are sent together, so the second can arrive while the first is still being
  // handled. The third comes after both have been answered.
  const firstReplies = await Promise.all([once('a', SEND, gift), once('a', SEND, gift)]);
  const laterReply = await once('a', SEND, gift);
  expect(firstReplies[0].body).toMatchObject({ result: { success: true } });
  expect([firstReplies[1], laterReply]).toEqual([firstReplies[0], firstReplies[0]]);
  expect(giftCount()).toBe(before + 1);

  // A key counts only within its session: key a from a second session of the same member acts
  // again, and so does the new key b. With the one gift from above, that makes three.
  await once('a', SEND, gift, await sessionOf(server, 'member'));
  await once('b', SEND, gift);
  expect(giftCount()).toBe(before + 3);
});

test('a repeated sign-in opens the same session', async () => {
  const params = { login: 'friend@example.com', password: 'karibu2026' };
  // The empty string is needed, because leaving the session out would send the member's token by
  // default.
  const signIn = () => once('in', '/api/mobile/auth/login', JSON.stringify({ params }), '');
  const firstReply = await signIn();
  expect(firstReply.cookie).toHaveLength(1);
  expect(await signIn()).toEqual(firstReply);
});

test('the chat service acts only once on a repeated call too', async () => {
  const ask = await signInAs(server, 'member');
  const chatToken = String(record((await ask('/api/v1/auth/chat-token')).data).chat_token);
  const group = JSON.stringify({ title: 'Harambee', userIds: [12, 13] });
  // Chat calls take their params directly in the body, and need the chat token instead of the
  // session token.
  const create = () => once('g', '/api/v1/chat/conversations/group', group, chatToken);
  const firstReply = await create();
  expect(firstReply.body).toMatchObject({ data: { title: 'Harambee' } });
  expect(await create()).toEqual(firstReply);
});

test('an incomplete call is ignored, whether its connection closed or hangs', async () => {
  const before = giftCount();
  // The length announces the whole gift, so after ten characters the server is still waiting for
  // the rest.
  const headers = {
    'Content-Type': 'application/json',
    'Content-Length': gift.length,
    Authorization: `Bearer ${token}`,
  };
  for (const id of ['closed', 'hanging']) {
    const halfCall = request(server.url + SEND, {
      method: 'POST',
      headers: { ...headers, 'Idempotency-Key': id },
    });
    // Destroying a request emits an error event, which would end the test run if nobody listened.
    halfCall.on('error', () => undefined);
    halfCall.write(gift.slice(0, 10));
    // Gives the first part time to reach the server before the connection closes or the complete
    // call follows.
    await pause(50);
    if (id === 'closed') halfCall.destroy();
    // The complete call has the same key as the half one, which must neither block it nor count as
    // its first attempt.
    expect((await once(id, SEND, gift)).body).toMatchObject({ result: { success: true } });
  }
  // One gift for each of the two keys.
  expect(giftCount()).toBe(before + 2);
  expect(failures).not.toHaveBeenCalled();
});

test('a repeated call gets the reply that was lost the first time', async () => {
  const before = giftCount();
  // The server handles the next call to this path but drops its answer. After that one time, calls
  // work normally again.
  const faults: Wire[] = [{ path: SEND, times: 1, drop: 'answer' }];
  await send(server, '/_local', JSON.stringify({ faults })).then((reply) => reply.resume());
  await expect(once('cut', SEND, gift)).rejects.toThrow('socket hang up');
  // The gift was sent although the client saw only a broken connection. The repeat below must
  // therefore fetch the reply without sending another.
  expect(giftCount()).toBe(before + 1);
  expect((await once('cut', SEND, gift)).body).toMatchObject({ result: { success: true } });
  expect(giftCount()).toBe(before + 1);
});

test('a refused call can be repeated with the same key once the reason is gone', async () => {
  const box = server.world.state.giftBoxes.find(({ userId }) => userId === 11);
  // Both claims use key c, so the second succeeds only if the refusal was not kept as the reply
  // for that key.
  const claim = async () => (await once('c', `/gift-box/claim/${box?.id}`, '{}')).body.result;
  expect(await claim()).toMatchObject({ success: false });
  await once('o', `/gift-box/open/${box?.id}`, '{}');
  expect(await claim()).toEqual({ success: true });
});

test('a compressed refusal is recognised as a refusal too', async () => {
  const merchant = await sessionOf(server, 'merchant');
  const changeOrder = async (action: string, more = {}) => {
    const body = JSON.stringify({ params: { order_id: 7005, action, ...more } });
    const path = '/api/v1/community/merchant/me/order/action';
    // The action serves as the key, so both "ready" calls below have the same one.
    const headers = { 'Idempotency-Key': action, 'Accept-Encoding': 'gzip' };
    const packed = await readBody(await send(server, path, body, merchant, headers));
    // `gunzipSync` throws on data that is not compressed, so this also proves that the reply was
    // packed.
    return record(JSON.parse(gunzipSync(packed).toString())).result;
  };
  expect(await changeOrder('ready')).toMatchObject({ error: 'wrong_state' });
  // The order has to be accepted and in preparation before it can be ready. These two steps remove
  // the reason for the refusal.
  await changeOrder('accept');
  await changeOrder('preparing', { eta_minutes: 5 });
  expect(await changeOrder('ready')).toMatchObject({ success: true });
});

test('the plain server does not recognise repeated calls, and accepts ids only as numbers', async () => {
  const control = (commands: Wire) => send(server, '/_local', JSON.stringify(commands));
  (await control({ plain: true })).resume();
  const before = giftCount();
  // Both calls have key p and run one after the other, yet each sends a gift.
  const replies = [await once('p', SEND, gift), await once('p', SEND, gift)];
  expect(replies[1]?.body).toMatchObject({ result: { success: true } });
  expect(giftCount()).toBe(before + 2);
  // Turns the gift's id from a number into text, which the plain server refuses. An id in a path,
  // as in the survey call below, is text by nature and still works.
  const oddGift = gift.replace('9401', '"9401"');
  expect((await once('q', SEND, oddGift)).body).toMatchObject({ result: { success: false } });
  const surveyReply = await once('r', '/api/surveys/9801', '{}');
  expect(surveyReply.body).toMatchObject({ result: { success: true } });
  // The mode belongs to the shared server, so it is switched back for whatever runs next.
  (await control({ plain: false })).resume();
});
