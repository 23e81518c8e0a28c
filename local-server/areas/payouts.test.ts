/** @jest-environment node */

import { newServer } from '@/local-server/testServer';
import { record } from '@/utils/json';
import { balance, moveMoney } from './money';
import { merchantById } from './shops';
import type { Merchant } from './shops/state';

const ME = '/api/v1/community/merchant/me';
const HOUR = 3_600_000;

const { server, pass, printed, merchant: owner } = newServer('merchant');
let shop: Merchant;

beforeEach(() => {
  shop = merchantById(server.world, 1) as Merchant;
});

/**
 * The purse holds cents, so this gives shillings and can have a fraction.
 */
const earnings = () => balance(server.world, 'shop 1') / 100;
const withdraw = (amount_kes: unknown) => owner(`${ME}/payout/withdraw`, { amount_kes });
const readPayout = async () => record((await owner(`${ME}/payout`)).payout);
/**
 * Only the newest printed line is searched, so read the code before anything else prints. The
 * result is undefined if that line has no code.
 */
const lastCode = () => /code is (\d{6})/.exec(printed.at(-1) ?? '')?.[1];

test('a shop can withdraw what it has earned, and no more', async () => {
  // Adds 50 cents, so rounding down matters when the balance was whole: 1,200 becomes 1,200.5, and
  // `max` is 1200.
  moveMoney(server.world, 'outside kes', 'shop 1', 50, 'Half a shilling');
  const max = Math.floor(earnings());
  // 99 is just under `MIN_PAYOUT`, and 100.5 is not a whole number. `max + 1` passes both of those
  // checks, so only the balance can refuse it.
  for (const [amount, error] of [
    [99, 'invalid_amount'],
    [100.5, 'invalid_amount'],
    [-500, 'invalid_amount'],
    [max + 1, 'balance'],
  ] as const) {
    expect(await withdraw(amount)).toMatchObject({ error });
  }
  expect(await withdraw(max)).toMatchObject({ success: true, sent: true });
  expect(earnings()).toBeLessThan(1);
  const { withdrawals } = await readPayout();
  // The two empty objects stand for the seeded past payouts, which come after the new one because
  // the list is latest first. The match also fixes the length at three.
  expect(withdrawals).toMatchObject([{ amount_kes: max, state: 'paid' }, {}, {}]);
  expect(await withdraw(100)).toMatchObject({ error: 'balance' });
});

// The last column is how long to wait, and is longer than the delay in `ENDINGS`: six minutes
// against five for 002, and two against one for 005. 001 fails within the request itself.
test.each([
  ['001', 'refused', 0],
  ['002', 'lost', 6 * 60_000],
  ['005', 'late', 2 * 60_000],
])('a payout to a number that ends in %s is %s', async (ending, outcome, ms) => {
  // Setting the field directly skips the code and the 24-hour hold that `confirmNumber` would
  // start.
  shop.payoutPhone = `254712000${ending}`;
  const before = earnings();
  const reply = await withdraw(500);
  if (outcome === 'refused') {
    expect(reply).toMatchObject({ error: 'payout_failed' });
  } else {
    expect(reply).toMatchObject({ sent: false, payout: { pending_kes: 500 } });
    // The money leaves the shop's purse as soon as the payout is pending, so it can't be withdrawn
    // twice.
    expect(earnings()).toBe(before - 500);
    await pass(ms);
  }
  const state = outcome === 'late' ? 'paid' : 'failed';
  expect(await readPayout()).toMatchObject({ pending_kes: 0, withdrawals: [{ state }, {}, {}] });
  expect(earnings()).toBe(outcome === 'late' ? before - 500 : before);
  const { id } = server.world.state.payouts.at(-1) ?? {};
  // However the payout ended, its own purse must be empty: the 500 went either out or back to the
  // shop.
  expect(balance(server.world, `payout ${id}`)).toBe(0);
});

test('a new payout number needs its own code, and payouts then wait for a day', async () => {
  const start = (phone: string) => owner(`${ME}/payout/number/start`, { phone });
  const confirm = (input?: string) => owner(`${ME}/payout/number/confirm`, { code: input });
  const oldPhone = shop.payoutPhone;
  expect(await start('22345 6789')).toMatchObject({ error: 'invalid_phone' });
  expect(await start('0722 000 111')).toMatchObject({ sent_to: '•••• 111' });
  const firstCode = lastCode();
  // The code for one number doesn't confirm another.
  await start('+254 733 000 222');
  const secondCode = lastCode();
  // Two random codes can be equal by chance, and then the first one would rightly work.
  if (firstCode !== secondCode) expect(await confirm(firstCode)).toMatchObject({ success: false });
  expect(shop.payoutPhone).toBe(oldPhone);

  expect(await confirm(secondCode)).toMatchObject({ payout_phone_masked: '•••• 222' });
  expect(printed.filter((line) => line.includes('has changed'))).toEqual([
    expect.stringContaining(`+${oldPhone}`),
    expect.stringContaining('+254733000222'),
  ]);
  expect(await confirm(secondCode)).toMatchObject({ success: false });
  // The amount is valid, but the hold is checked before the amount and the balance.
  expect(await withdraw(100)).toMatchObject({ error: 'hold' });
  await pass(24 * HOUR + 1);
  expect(await withdraw(100)).toMatchObject({ sent: true });
});

test('a code stops working after five wrong guesses or ten minutes', async () => {
  await owner(`${ME}/payout/number/start`, { phone: '0722000111' });
  const goodCode = lastCode();
  for (let guess = 0; guess < 5; guess += 1) {
    // The guess must be wrong even if the real code happens to be 000000.
    await owner(`${ME}/payout/number/confirm`, { code: goodCode === '000000' ? '1' : '000000' });
  }
  expect(await owner(`${ME}/payout/number/confirm`, { code: goodCode })).toMatchObject({
    success: false,
  });
  await owner(`${ME}/payout/number/start`, { phone: '0722000111' });
  const lateCode = lastCode();
  await pass(10 * 60_000 + 1);
  expect(await owner(`${ME}/payout/number/confirm`, { code: lateCode })).toMatchObject({
    success: false,
  });
  // Only a confirmed number starts a hold, so this shows that neither good code got through.
  expect(shop.payoutHeldUntil).toBeUndefined();
});
