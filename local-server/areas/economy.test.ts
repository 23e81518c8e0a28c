/** @jest-environment node */

import { type LocalServer, startLocalServer } from '@/local-server/start';
import { addChat } from '@/local-server/testChat';
import { type Ask, post, send as request, signInAs } from '@/local-server/testClient';
import { number, record, records, type Wire } from '@/utils/json';
import { addDiamonds, balanceOf, bucketBalance, takeDiamonds } from './diamonds';
import { balance } from './money';
import { reverseRedemption } from './redemptions';
import { poolOf } from './shops/pool';

const DAY = 24 * 3600_000;
/**
 * The user ids behind the `member` and `friend` sign-ins, for tests that change the world directly
 * instead of sending a request.
 */
const [MEMBER, FRIEND] = [11, 12];

let server: LocalServer;
let member: Ask;
let friend: Ask;
/**
 * Keeps errors out of the test output but records them, so that `afterEach` can fail a test in
 * which something was logged as an error.
 */
const failures = jest.spyOn(console, 'error').mockImplementation(() => {});

// Each test starts a server of its own, because the tests spend diamonds, empty lists and move the
// clock. Port 0 lets the system pick a free port.
beforeEach(async () => {
  server = await startLocalServer({ port: 0, print: () => {} });
  [member, friend] = await Promise.all([signInAs(server, 'member'), signInAs(server, 'friend')]);
});

afterEach(async () => {
  // Stop first, so that an error logged while the server shuts down is counted too.
  await server.stop();
  expect(failures).not.toHaveBeenCalled();
});

/** Moves the clock; sessions end after a month, so both sign in again. */
async function pass(ms: number) {
  await post(server, '/_local', JSON.stringify({ advanceMs: ms }));
  // Replaces the shared variables, so a test must use `member` and `friend` again after the call;
  // an `Ask` it stored earlier still belongs to the old session.
  [member, friend] = await Promise.all([signInAs(server, 'member'), signInAs(server, 'friend')]);
}

const wallet = (ask: Ask) => ask('/api/coin/wallet');
const earned = async (ask: Ask) => number((await wallet(ask)).balance_earned);

/** Leaves the member with exactly this many earned diamonds. */
function setDiamonds(userId: number, amount: number) {
  const { world } = server;
  const { earned: current } = balanceOf(world, userId);
  // Goes through the ledger functions instead of writing a balance, so that the entries still add
  // up for `expectSoundLedger`. With 80 earned and a target of 60 it takes 20; with 0 earned it
  // adds 60. Bonus diamonds are left alone.
  if (current > amount) takeDiamonds(world, userId, current - amount, 'Test');
  else addDiamonds(world, userId, amount - current, 'Test');
}

async function scan(ask: Ask, merchantId: number) {
  // If no merchant has this id, the code is undefined and the request carries no usable payload.
  // The test with merchant 99 relies on that to get 'invalid_params'.
  const code = server.world.state.market.merchants.find(({ id }) => id === merchantId)?.counterCode;
  return ask('/api/v1/community/scan', { qr_payload: code });
}

/**
 * The key stands for one purchase: repeating it repeats the reply of a successful one, while a new
 * key is a new attempt. Pass null as `scan_token` for an offer that needs no visit to the shop,
 * such as 6201.
 */
const redeem = (ask: Ask, offer_id: number, idempotency_key: string, scan_token: unknown) =>
  ask('/api/v1/community/redeem', { offer_id, idempotency_key, scan_token });

/** Checks that every balance is the sum of the diamonds that are left in its entries. */
function expectSoundLedger() {
  const { world } = server;
  const { entries } = world.state.diamonds;
  for (const userId of new Set(entries.map((entry) => entry.userId))) {
    // Checks the buckets separately, so that a surplus in one can't hide a shortage in another.
    for (const bucket of ['earned', 'promo', 'archived'] as const) {
      const mine = entries.filter((entry) => entry.userId === userId && entry.bucket === bucket);
      const left = mine.reduce((total, entry) => total + entry.left, 0);
      expect(bucketBalance(world, userId, bucket)).toBe(left);
      // `amount` only has to be whole, and may have either sign. `left` must not fall below zero,
      // which would mean that an entry was spent twice.
      expect(mine.every((entry) => Number.isInteger(entry.amount) && entry.left >= 0)).toBe(true);
    }
  }
}

describe('redeeming', () => {
  it('charges once for each idempotency key, and repeats the first reply', async () => {
    const before = await earned(member);
    const { scan_token } = await scan(member, 2);
    // Both requests leave before either is answered, as when a phone retries too early.
    const [first, second] = await Promise.all([
      redeem(member, 5201, 'one', scan_token),
      redeem(member, 5201, 'one', scan_token),
    ]);
    // A new key without a token gets 'scan_token_missing', so this success shows that a known key
    // is answered before the token is looked at.
    const later = await redeem(member, 5201, 'one', null);
    expect(first).toMatchObject({ success: true, diamonds_spent: 60, shillings_saved: 400 });
    expect([second, later]).toEqual([first, first]);
    // Three requests with the key 'one' cost 60 together, not 180.
    expect(await earned(member)).toBe(before - 60);
    expect(await redeem(member, 5201, 'two', scan_token)).toMatchObject({
      error: 'already_redeemed',
    });
    expectSoundLedger();
  });

  it('refuses one of two phones that spend the last diamonds at once', async () => {
    // Exactly the price of offer 5201, so the first purchase leaves nothing for the second.
    setDiamonds(MEMBER, 60);
    const phone = await signInAs(server, 'member');
    // Two different shops and offers, so that the refusal can only come from the balance and not
    // from 'already_redeemed'.
    const [salon, fashion] = await Promise.all([scan(member, 2), scan(phone, 8)]);
    const replies = await Promise.all([
      redeem(member, 5201, 'a', salon.scan_token),
      redeem(phone, 5802, 'b', fashion.scan_token),
    ]);
    // The order matters here: the request sent first is expected to be the one that is paid.
    expect(replies.map((reply) => reply.error ?? 'paid')).toEqual([
      'paid',
      'insufficient_diamonds',
    ]);
    expect(await earned(member)).toBe(0);
    // The bonus diamonds are still there: they were not used to fill the gap for the refused
    // purchase.
    expect(await wallet(member)).toMatchObject({ balance_promo: 60 });
    expectSoundLedger();
  });

  it('requires a recent scan of this shop’s code by the same member', async () => {
    const { scan_token: elsewhere } = await scan(member, 8);
    const { scan_token: others } = await scan(friend, 2);
    const { scan_token } = await scan(member, 2);
    // The attempts share the key 'k' and still get different errors, so a refusal is not stored as
    // the reply to its key.
    const attempt = async (token: unknown) => (await redeem(member, 5201, 'k', token)).error;
    expect(await attempt(null)).toBe('scan_token_missing');
    expect(await attempt(elsewhere)).toBe('scan_token_wrong_merchant');
    // A token from another member's scan gets the same error as one that is too old.
    expect(await attempt(others)).toBe('scan_token_expired');
    await pass(6 * 60_000);
    expect(await attempt(scan_token)).toBe('scan_token_expired');
    expect((await scan(member, 99)).error).toBe('invalid_params');
    expect(await redeem(member, 6201, 'online', null)).toMatchObject({ success: true });
  });

  it('stops when the shop’s offer balance or the offer itself is used up', async () => {
    const { scan_token } = await scan(member, 2);
    const { offers, pool } = server.world.state.market;
    const offer = offers.find(({ id }) => id === 5201);
    // One diamond less than the 60 that the offer costs. If the shop had no pool entry, the change
    // would go to a throwaway object and the expectation below would fail.
    Object.assign(pool.find(({ merchantId }) => merchantId === 2) ?? {}, { diamonds: 59 });
    expect(await redeem(member, 5201, 'k', scan_token)).toMatchObject({ error: 'pool_exhausted' });
    Object.assign(offer ?? {}, { redeemed: offer?.most });
    // The pool is still at 59, so this error also shows that the offer's own limit is checked
    // before the shop's balance.
    expect(await redeem(member, 5201, 'k', scan_token)).toMatchObject({ error: 'offer_not_live' });
  });
});

it('pays the shop for the diamonds from its offer balance, and takes the money back if the discount is reversed', async () => {
  const { world } = server;
  // Counted in hundredths of a shilling: 60 diamonds at 1.30 are 78 shillings, which reads as
  // 7,800 below.
  const shop = () => balance(world, 'shop 2');
  const [before, pool] = [shop(), poolOf(world, 2)];
  const { scan_token } = await scan(member, 2);
  await redeem(member, 5201, 'one', scan_token);
  // 60 diamonds at KSh 1.30.
  expect([shop() - before, poolOf(world, 2) - pool]).toEqual([7_800, -60]);
  const redemption = world.state.redemptions.made.at(-1);
  // The loop runs once for each letter of the string, so the same redemption is reversed five
  // times. Only the first call may change anything; each further one would otherwise take another
  // 7,800 from the shop and add 60 to its pool.
  for (const _ of 'twice') if (redemption) reverseRedemption(world, redemption);
  expect([shop(), poolOf(world, 2)]).toEqual([before, pool]);
});

describe('transfers', () => {
  // The default key is the same for every call, so a second call in the same test counts as a
  // repeat of the first. The default expiry of one day is what `pass(DAY + 1)` steps over.
  const send = (ask: Ask, recipient_id: number, amount: unknown, key = 'k', expiry_days = 1) =>
    ask('/api/v1/diamonds/send', { recipient_id, amount, idempotency_key: key, expiry_days });
  const transfer = (reply: Wire) => record(reply.transfer);

  it('leave at once, and come back in full if nobody claims them', async () => {
    const [mine, theirs] = [await earned(member), await earned(friend)];
    const reply = await send(member, FRIEND, 100);
    expect(transfer(await send(member, FRIEND, 100)).id).toBe(transfer(reply).id);
    // Down by 100 and not 200, because the second call repeated the first transfer. The friend's
    // balance stays as it was until the transfer is claimed.
    expect(await earned(member)).toBe(mine - 100);
    expect(await earned(friend)).toBe(theirs);
    await pass(DAY + 1);
    // The whole 100 returns; the fee is taken only from a transfer that is claimed.
    expect(await earned(member)).toBe(mine);
    const claim = await friend('/api/v1/diamonds/claim', { transfer_id: transfer(reply).id });
    expect(claim.error).toBe('transfer_expired');
    expectSoundLedger();
  });

  it('arrive once, less the fee, and are archived if they are not used in time', async () => {
    // Starting from zero makes the final amount traceable: 95 arrive, the coffee costs 25, and 70
    // are left to be archived.
    setDiamonds(FRIEND, 0);
    // Removes the transfers that the server starts with, so that the first one listed at the end
    // is the one made here.
    server.world.state.diamonds.transfers = [];
    const { id } = transfer(await send(member, FRIEND, 100));
    expect((await member('/api/v1/diamonds/claim', { transfer_id: id })).error).toBe(
      'not_your_transfer',
    );
    // Claims the same transfer twice at once. One claim gets 100 less the fee of 5, and the other
    // must find it no longer pending.
    const claims = await Promise.all(
      [1, 2].map(() => friend('/api/v1/diamonds/claim', { transfer_id: id })),
    );
    expect(claims.map((claim) => claim.error ?? claim.claimed)).toEqual([
      95,
      'transfer_not_pending',
    ]);
    expect((await member('/api/v1/diamonds/cancel', { transfer_id: id })).error).toBe(
      'transfer_not_pending',
    );
    await redeem(friend, 6201, 'coffee', null);
    // One millisecond past the 30 days that the friend had to use the diamonds.
    await pass(30 * DAY + 1);
    expect(await wallet(friend)).toMatchObject({ balance_earned: 0, balance_archived: 70 });
    const { transfers } = await friend('/api/v1/diamonds/transfers', { direction: 'received' });
    expect(records(transfers)[0]).toMatchObject({ state: 'archived', archived_amount: 70 });
    expectSoundLedger();
  });

  // Each row breaks one rule. The amount 501 is also more than the member has, so 'above_maximum'
  // shows that the limit is checked before the balance. The last three rows use a modest 10, so
  // that only the recipient is at fault.
  it.each([
    ['a fraction', FRIEND, 10.5, 'invalid_params'],
    ['a negative amount', FRIEND, -50, 'below_minimum'],
    ['more than the member earned', FRIEND, 400, 'insufficient_diamonds'],
    ['more than one transfer takes', FRIEND, 501, 'above_maximum'],
    ['a transfer to oneself', MEMBER, 10, 'self_transfer'],
    ['a transfer to staff', 13, 10, 'recipient_not_eligible'],
    ['an unknown member', 9_999, 10, 'member_not_found'],
  ])('refuse %s', async (_what, to, amount, code) => {
    const before = await earned(member);
    expect(await send(member, to, amount)).toMatchObject({ success: false, error: code });
    expect(await earned(member)).toBe(before);
  });
});

it('lets bonus diamonds expire, and does not accept them for a discount', async () => {
  setDiamonds(MEMBER, 0);
  // The member still has 60 bonus diamonds, more than the 25 that this offer costs, so the refusal
  // is due to their kind and not their number.
  expect(await redeem(member, 6201, 'k', null)).toMatchObject({ error: 'insufficient_diamonds' });
  await pass(25 * DAY);
  expect(await wallet(member)).toMatchObject({ balance: 0, balance_promo: 0 });
  expect(await member('/api/community/gold-expiry')).toMatchObject({ expiry_date: null });
});

it('marks a quiz once, without sending the right answers to the phone, and pays up to the daily limit', async () => {
  const before = await earned(member);
  const { quizzes } = server.world.state;
  const play = async () => {
    const start = await member('/api/v1/community/quiz/start', { category_id: 1 });
    // Compares the exact list of keys, so any field added to a question, such as a mark for the
    // right answer, fails the test.
    expect(Object.keys(records(start.questions)[0] ?? {})).toEqual(['id', 'text', 'answers']);
    const answers = records(start.questions).map((question) => {
      // The server's own list has the right answer first. The phone gets answers with ids, so the
      // matching one is found by its text.
      const right = quizzes.list[0]?.questions.find(({ id }) => id === question.id)?.answers[0];
      const answer = records(question.answers).find(({ text }) => text === right);
      return { question_id: question.id, answer_id: answer?.id };
    });
    return { attempt_id: start.attempt_id, answers };
  };
  const first = await play();
  // An attempt belongs to the member who started it; for anyone else it doesn't exist. This failed
  // try must not use it up, because the member submits it next.
  expect((await friend('/api/v1/community/quiz/submit', first)).error).toBe('attempt_not_found');
  const result = await member('/api/v1/community/quiz/submit', first);
  expect(result).toMatchObject({ correct: 6, total: 6, diamonds_awarded: 6, capped: false });
  expect(await member('/api/v1/community/quiz/submit', first)).toEqual(result);
  // At 6 diamonds a round, these five and the first offer 36 in total, which has to be enough to
  // reach the daily limit.
  for (let round = 0; round < 5; round += 1) {
    await member('/api/v1/community/quiz/submit', await play());
  }
  const stats = await member('/api/v1/community/quiz/stats');
  expect(stats.earned_today).toBe(stats.daily_cap);
  // An upper bound, which also holds if part of today's limit was used before the test began.
  expect(await earned(member)).toBeLessThanOrEqual(before + number(stats.daily_cap));
});

it('pays the chat bonus once, when both sides of three chats wrote enough', async () => {
  const claim = () => member('/api/v1/community/chat-bonus/claim');
  const cash = async () => number((await member('/api/wallet/balance')).balance);
  const before = await cash();
  expect(await claim()).toMatchObject({ error: 'not_ready' });
  for (const friendId of [101, 103, 104]) addChat(server.world, MEMBER, friendId, 5);
  // The last message was the member's fifth to this friend.
  server.world.state.chat.messages.pop();
  // Two chats are complete, but in the third the member is one message short, and that alone holds
  // back the bonus.
  expect(await claim()).toMatchObject({ error: 'not_ready' });
  addChat(server.world, MEMBER, 104, 1);
  const replies = await Promise.all([claim(), claim()]);
  expect(replies.map((reply) => reply.error ?? 'paid')).toEqual(['paid', 'already_paid']);
  // Two claims at once add 5 shillings, not 10.
  expect(await cash()).toBe(before + 5);
});

it('shows as many unread notifications at the bell as in the inbox', async () => {
  const unreadCounts = async () => {
    const { notifications } = await member('/api/v1/community/notifications');
    const { count } = await member('/notifications/unread-count');
    return [records(notifications).filter((entry) => !entry.read).length, count];
  };
  const { notifications } = await member('/api/v1/community/notifications');
  const isDiamond = ({ kind, read }: Wire) => kind === 'diamond' && !read;
  const diamonds = records(notifications).filter(isDiamond).length;
  const [inbox, bell] = await unreadCounts();
  const unread = Number(inbox);
  // Makes sure there is something to count, since two empty lists would agree as well.
  expect(unread).toBeGreaterThan(1);
  expect(bell).toBe(unread);
  const off = { kind: 'diamond', enabled: false };
  await member('/api/v1/community/notifications/prefs/set', off);
  expect(await unreadCounts()).toEqual([unread - diamonds, unread - diamonds]);
  // Sent while diamond notifications are switched off. They come back unread afterwards, so this
  // marks only the kinds that the member can see.
  await member('/api/v1/community/notifications/read-all');
  await member('/api/v1/community/notifications/prefs/set', { ...off, enabled: true });
  expect(await unreadCounts()).toEqual([diamonds, diamonds]);
});

it('limits the places of an event, and lets only those who came add photos', async () => {
  const event = server.world.state.events.list.find(({ id }) => id === 2);
  // Leaves a single free place, for which both members then ask at once.
  Object.assign(event ?? {}, { capacity: 7 });
  const join = (ask: Ask) => ask('/api/v1/community/event/2/rsvp', { state: 'going' });
  const replies = await Promise.all([join(member), join(friend)]);
  // Either of them may get the place, so the replies are sorted; false sorts before true.
  expect(replies.map((reply) => reply.success).sort()).toEqual([false, true]);
  const photo = { image: 'R0lGODlhAQABAAAAACw=' };
  const early = await member('/api/v1/community/event/1/photo/add', photo);
  // The error is an object with a code here, not a plain string as in the diamond and redemption
  // replies.
  expect(early).toMatchObject({ success: false, error: { code: 'not_allowed' } });
  const added = record((await member('/api/v1/community/event/7/photo/add', photo)).data);
  const served = await request(server, String(added.url));
  expect(served.headers['content-type']).toBe('image/gif');
});

it('serves pictures, and no other files', async () => {
  const status = async (path: string) => (await request(server, path)).statusCode;
  // Shows that the route works, so that the 404s below are about the paths themselves.
  expect(await status('/media/salon.webp')).toBe(200);
  // The encoded dots and slashes try to leave the media folder. 'constructor' is a name that every
  // plain object inherits, so a careless lookup in an object would find it.
  for (const path of [
    '..%2Fstate.ts',
    '..%2F..%2Fpackage.json',
    '%2e%2e',
    'constructor',
    'no.jpg',
  ]) {
    expect(await status(`/media/${path}`)).toBe(404);
  }
});
