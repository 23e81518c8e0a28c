/** @jest-environment node */

import { DAY, HOUR } from '@/local-server/kernel/days';
import { dice, quietWorld } from '@/local-server/testWorld';
import { number, records } from '@/utils/json';
import { accountById } from './accounts';
import { addDiamonds, balanceOf } from './diamonds';

const [MEMBER, FRIEND] = [11, 12];
const STEPS = 4_000;

test('no diamond is made or lost between two members', () => {
  const roll = dice(1);
  const { world, ask, pass } = quietWorld();
  const { diamonds } = world.state;
  // The entries and transfers that the world starts with are dropped, so that the total is exactly
  // the 2 × 5,000 added next.
  Object.assign(diamonds, { entries: [], transfers: [] });
  for (const id of [MEMBER, FRIEND]) addDiamonds(world, id, 5_000, 'Test');

  const diamondsOf = (userId: number) => {
    const wallet = ask(userId, '/api/coin/wallet');
    const balances = [wallet.balance_earned, wallet.balance_promo, wallet.balance_archived];
    // The fallback of -1 makes a missing or malformed balance fail this check, instead of passing
    // as zero.
    expect(balances.every((amount) => number(amount, -1) >= 0)).toBe(true);
    return balances.reduce((sum: number, amount) => sum + number(amount), 0);
  };
  // Counts what is in neither wallet. A pending transfer holds its whole amount. Once it is
  // claimed, only the fee stays out: of 100 sent with a fee of, say, 5, the recipient's wallet
  // shows 95. Expired and cancelled transfers count as nothing, because the sender got everything
  // back.
  const onTheWay = () =>
    diamonds.transfers.reduce((sum, { state, amount, fee }) => {
      if (state === 'pending') return sum + amount;
      return state === 'claimed' || state === 'archived' ? sum + fee : sum;
    }, 0);

  // Successful calls add undefined to this set, so the check at the end asks only that certain
  // errors are among its values.
  const errors = new Set<unknown>();
  let total = 10_000;
  for (let step = 0; step < STEPS; step += 1) {
    // Otherwise all diamonds are archived halfway, and nobody has any to send.
    if (step % 500 === 499) {
      // This runs at steps 499, 999 and so on, eight times in all. The total has to grow by the
      // same 2 × 1,000, or the next check fails.
      for (const id of [MEMBER, FRIEND]) addDiamonds(world, id, 1_000, 'Test');
      total += 2_000;
    }
    const userId = roll(2) ? MEMBER : FRIEND;
    // Picks one of the six latest transfers, whoever sent it, so that members also try to claim or
    // cancel what isn't theirs. Before there are enough transfers, the ID is undefined, and that
    // request must not change the sum either.
    const transfer_id = diamonds.transfers.at(-1 - roll(6))?.id;
    // Of the ten values, 0 to 3 send, 4 to 6 claim, 7 cancels, and 8 and 9 let time pass: mostly
    // less than a day, but 40 days in one case out of 40.
    const turn = roll(10);
    if (turn < 4) {
      const reply = ask(userId, '/api/v1/diamonds/send', {
        recipient_id: userId === MEMBER ? FRIEND : MEMBER,
        amount: roll(520),
        // Sometimes the same key is sent again, as after a lost reply.
        idempotency_key: `${step - (roll(8) ? 0 : 1)}`,
        expiry_days: [1, 3, 7][roll(3)],
      });
      errors.add(reply.error);
    } else if (turn < 7) errors.add(ask(userId, '/api/v1/diamonds/claim', { transfer_id }).error);
    else if (turn < 8) errors.add(ask(userId, '/api/v1/diamonds/cancel', { transfer_id }).error);
    // Claimed diamonds are archived when nobody uses them for a month.
    else pass(roll(40) ? roll(DAY) : 40 * DAY);
    // Checked after each step, so a failure points to the step that caused it. Refused requests
    // must leave the sum unchanged too.
    expect(diamondsOf(MEMBER) + diamondsOf(FRIEND) + onTheWay()).toBe(total);
  }
  // The steps have covered everything that can happen to a transfer.
  const states = diamonds.transfers.map(({ state }) => state);
  // Without these two checks, a run in which most requests were refused could pass without testing
  // much.
  expect(states).toEqual(expect.arrayContaining(['claimed', 'archived', 'expired', 'cancelled']));
  expect([...errors]).toEqual(
    expect.arrayContaining(['transfer_not_pending', 'transfer_expired', 'not_your_transfer']),
  );
});

test('unclaimed diamonds come back with a notification, and at once if the recipient’s account was deleted', () => {
  const { world, ask, pass } = quietWorld();
  const KEVIN = 103;
  const before = balanceOf(world, MEMBER).earned;
  // These come from several payments.
  const amount = before - 1;
  const send = (key: string) =>
    ask(MEMBER, '/api/v1/diamonds/send', {
      recipient_id: FRIEND,
      amount,
      idempotency_key: key,
      expiry_days: 7,
    });
  const countNotices = (userId: number, title: string) => {
    // The next call of any member sends the notifications that are due.
    ask(KEVIN, '/notifications/unread-count');
    const { list } = world.state.notifications;
    return list.filter((notice) => notice.userId === userId && notice.title === title).length;
  };
  // The balance doesn't include bonus diamonds, like on the page for sending.
  expect(send('late')).toMatchObject({ new_balance: before - amount });
  pass(7 * DAY);
  expect(countNotices(MEMBER, 'Your diamonds came back')).toBe(1);
  // Kevin sends nothing in this test, so his notice is about a gift that the test world already
  // contained.
  expect(countNotices(KEVIN, 'Your gift came back')).toBe(1);
  const { transactions } = ask(MEMBER, '/api/coin/transactions');
  const refunds = records(transactions).filter(({ description }) =>
    /not claimed/.test(`${description}`),
  );
  // The array must match in length, so the amount has to come back as a single entry although it
  // was taken from several payments.
  expect(refunds).toMatchObject([{ amount }]);

  send('gone');
  expect(balanceOf(world, MEMBER).earned).toBe(before - amount);
  // No time passes after this, so the refund can only come from the deletion. The count below is 2
  // because it includes the first notice.
  Object.assign(accountById(world, FRIEND) ?? {}, { deletedAt: world.now() });
  expect(countNotices(MEMBER, 'Your diamonds came back')).toBe(2);
  expect(balanceOf(world, MEMBER).earned).toBe(before);
});

test('claimed diamonds that were sent and came back are archived later, after a warning', () => {
  const { world, ask, pass } = quietWorld();
  const transfers = () => records(ask(MEMBER, '/api/v1/diamonds/transfers').transfers);
  const [{ id: transfer_id } = {}] = transfers();
  ask(MEMBER, '/api/v1/diamonds/claim', { transfer_id });
  // The diamonds that expire first are sent first, and come back if nobody claims them.
  const transfer = { recipient_id: FRIEND, amount: 10, idempotency_key: 'k', expiry_days: 1 };
  ask(MEMBER, '/api/v1/diamonds/send', transfer);
  pass(27 * DAY);
  const lastTransfer = () => transfers().at(-1);
  // The claim was 27 days ago and diamonds are archived after 30, which leaves 3 × 24 = 72 hours.
  // The new transfer is listed first, so the claimed one is now the last.
  expect(lastTransfer()).toMatchObject({ state: 'claimed', archive_hours_left: 72 });
  const { list } = world.state.notifications;
  expect(
    list.filter(({ title }) => title === 'Diamonds you were sent will expire soon'),
  ).toMatchObject([{ userId: MEMBER, body: expect.stringContaining('Use 19 of them') }]);
  // Ten diamonds were away for a day, which doesn't count.
  pass(3 * DAY);
  // On day 30, the 9 diamonds that never left are due. The 10 that were away for a day have until
  // day 31, so the transfer stays claimed until then, and ends with all 19 archived.
  expect(lastTransfer()).toMatchObject({ state: 'claimed', archive_hours_left: 24 });
  pass(DAY);
  expect(lastTransfer()).toMatchObject({ state: 'archived', archived_amount: 19 });
});

test('the time that diamonds were away does not count when their sender cancels the transfer', () => {
  const { ask, pass } = quietWorld();
  const transfers = () => records(ask(MEMBER, '/api/v1/diamonds/transfers').transfers);
  ask(MEMBER, '/api/v1/diamonds/claim', { transfer_id: transfers()[0]?.id });
  const transfer = { recipient_id: FRIEND, amount: 10, idempotency_key: 'k' };
  ask(MEMBER, '/api/v1/diamonds/send', transfer);
  pass(5 * DAY);
  ask(MEMBER, '/api/v1/diamonds/cancel', { transfer_id: transfers()[0]?.id });
  pass(25 * DAY);
  // Day 30 after the claim: 19 − 10 = 9 diamonds are archived, and the 10 that were away for five
  // days have those five days left.
  expect(transfers().at(-1)).toMatchObject({ archived_amount: 9, archive_hours_left: 5 * 24 });
});

test('the daily limit for sending diamonds starts again at midnight in Kenya', () => {
  // Kenya is three hours ahead of UTC, so this is 23:59 there, and the minute that passes below
  // reaches midnight.
  const { world, ask, pass } = quietWorld(Date.UTC(2026, 0, 5, 20, 59));
  addDiamonds(world, MEMBER, 2_000, 'Test');
  const transfer = { recipient_id: FRIEND, amount: 500 };
  const send = (idempotency_key: string) =>
    ask(MEMBER, '/api/v1/diamonds/send', { ...transfer, idempotency_key }).error;
  // Two transfers of 500 fit in the day's limit and the third doesn't. The same key then works
  // after midnight, so a refused request doesn't use up its key.
  expect(['a', 'b', 'c'].map(send)).toEqual([undefined, undefined, 'daily_cap_reached']);
  pass(60_000);
  expect(send('c')).toBeUndefined();
});

test('members are notified once, three days before bonus diamonds expire', () => {
  const { world, ask, pass } = quietWorld();
  const notices = () => {
    ask(MEMBER, '/notifications/unread-count');
    const { list } = world.state.notifications;
    return list.flatMap(({ title }) => (/^60 Gold .* will expire/.test(title) ? title : []));
  };
  // The 60 Gold from the season bonus expire in 24 days.
  pass(21 * DAY - HOUR);
  expect(notices()).toEqual([]);
  pass(HOUR);
  expect(notices()).toEqual(['60 Gold (bonus diamonds) will expire soon']);
  pass(4 * DAY);
  expect(notices()).toHaveLength(1);
  expect(balanceOf(world, MEMBER).promo).toBe(0);
});

test('the notification about expiring bonus diamonds is dated before they expire, even after a long time without calls', () => {
  const { world, ask, pass } = quietWorld();
  // Both the warning and the expiry fall within this one jump, so the next call has to handle them
  // together and still date each correctly.
  pass(40 * DAY);
  ask(MEMBER, '/notifications/unread-count');
  expect(balanceOf(world, MEMBER).promo).toBe(0);
  const { notifications, diamonds } = world.state;
  const notice = notifications.list.find(({ title }) =>
    title.includes('Gold (bonus diamonds) will expire'),
  );
  const expiryEntry = diamonds.entries.find(({ why }) => why === 'Bonus diamonds expired');
  // If the expiry entry is missing, the comparison is with 0, which no real time is below, so the
  // test fails.
  expect(notice?.at).toBeLessThan(expiryEntry?.at ?? 0);
});

test('members cannot find out who has an account by trying many phone numbers', () => {
  const { ask } = quietWorld();
  const search = '/api/users/search';
  const paths = ['/api/v1/diamonds/lookup', '/api/v1/diamonds/send', search];
  // The paths are tried one after another, 7 numbers each, and share one count. The first 14
  // requests get an answer, as does the 15th, the first search. The remaining 6 are refused.
  const errors = paths.flatMap((path) =>
    Array.from({ length: 7 }, (_, index) => {
      return ask(MEMBER, path, { query: `071200010${index}`, idempotency_key: 'k' }).error;
    }),
  );
  expect(errors.slice(0, 14)).toEqual(Array(14).fill('member_not_found'));
  expect(errors.slice(14)).toEqual([undefined, ...Array(6).fill('rate_limit_exceeded')]);
  // Searches by name have no limit, because the app searches while the member types.
  expect(ask(MEMBER, search, { query: 'Brian' }).error).toBeUndefined();
});
