/** @jest-environment node */

import { newServer } from '@/local-server/testServer';
import { number, record, records } from '@/utils/json';
import { addDiamonds, balanceOf } from './diamonds';
import { balance } from './money';
import { enterContest, openContest } from './pools/contest';
import { addCash } from './wallet';

/**
 * The member that `ask` acts for, needed where a test changes or reads `server.world` directly.
 */
const MEMBER = 11;
const PHONE = '0712 345 678';

const { server, pass, printed, member: ask } = newServer('member');

/**
 * The limit is high so that the list holds the whole history; a shortened one would not add up to
 * the balance.
 */
const readPayments = async () =>
  records((await ask('/api/wallet/transactions', { limit: 200 })).transactions);
/**
 * Costs 50 cents, and lifts the paywall that refuses withdrawals to members who have never paid
 * for a game.
 */
const playPaid = () => ask('/api/mobile/quiz/start', { category_code: 'general', entry_fee: 0.5 });
/**
 * Amounts are in dollars. An empty `wallet_source` means that no wallet was chosen, and `more` can
 * replace any of the defaults.
 */
const withdraw = (amount: number, wallet_source = 'deposit', more = {}) =>
  ask('/api/wallet/withdraw', { amount, wallet_source, phone: PHONE, method: 'mobile', ...more });

/** Checks that the wallet, its parts and the list of payments have the same total, to the cent. */
async function expectAgreement() {
  const wallet = await ask('/api/wallet/balance');
  const info = await ask('/api/wallet/info');
  const { deposit_wallet, pool_wallet, task_wallet, plendo_wallet, creator_wallet } = record(
    wallet.wallets,
  );
  const parts = [deposit_wallet, pool_wallet, task_wallet, plendo_wallet, creator_wallet];
  // Rounds after adding, because sums of dollars aren't exact: 0.1 + 0.2 is slightly more than
  // 0.3.
  const total = (values: unknown[]) =>
    Math.round(values.reduce<number>((sum, one) => sum + number(one) * 100, 0));
  const cents = total([wallet.balance]);
  expect(total(parts)).toBe(cents);
  expect(total([info.balance])).toBe(cents);
  // Money that leaves the wallet has a negative amount, so the plain sum of all payments must be
  // the balance.
  expect(total((await readPayments()).map(({ amount }) => amount))).toBe(cents);
  return cents;
}

test('a deposit, a paid round, redeemed diamonds and payouts are all in the list of payments', async () => {
  const before = await expectAgreement();
  const { payment_id } = await ask('/wallet/topup', { amount: 1300, phone: PHONE });
  // Asked twice, yet the money must arrive once: 1,300 shillings at 130 a dollar are 1,000 cents.
  await ask('/wallet/topup/status', { payment_id });
  await ask('/wallet/topup/status', { payment_id });
  expect(await expectAgreement()).toBe(before + 1000);

  await playPaid();
  addDiamonds(server.world, MEMBER, 1000, 'Test');
  const { earned } = balanceOf(server.world, MEMBER);
  await ask('/api/wallet/redeem-diamonds');
  expect(balanceOf(server.world, MEMBER).earned).toBe(earned - 1000);
  // The top-up added 1,000 cents, the round cost 50 and the redeemed diamonds brought another
  // 1,000.
  expect(await expectAgreement()).toBe(before + 1950);

  // From the pool wallet, 4 dollars lose 1% as a fee and 5% as tax: 4 − 0.04 − 0.20 = 3.76.
  const estimate = await ask('/api/wallet/withdraw/estimate', { amount: 4, wallet_source: 'pool' });
  expect(estimate).toMatchObject({ success: true, fee: 0.04, tax_amount: 0.2, net_amount: 3.76 });
  const payout = await withdraw(4, 'pool');
  expect(payout).toMatchObject({ success: true, amount: 4, manual: false });
  // The wallet loses exactly 400 cents, as fee and tax come out of the payout and not on top of
  // it.
  expect(await expectAgreement()).toBe(before + 1550);
  // The newest payment comes first. The list shows fee and tax as one sum, 0.24.
  expect((await readPayments()).slice(0, 4)).toMatchObject([
    {
      type: 'withdrawal',
      ref: payout.reference,
      wallet: 'Pool Winnings',
      amount: -4,
      fee: 0.24,
      net: 3.76,
      status: 'Completed',
    },
    { type: 'deposit', wallet: 'My Deposits', amount: 10, fee: 0 },
    { type: 'challenge_entry', amount: -0.5 },
    { type: 'deposit', amount: 10, name: 'M-Pesa top-up' },
  ]);
});

test('members can never withdraw more shillings than they paid in', async () => {
  await playPaid();
  const before = await expectAgreement();
  const { payment_id } = await ask('/wallet/topup', { amount: 12, phone: PHONE });
  for (const _ of [1, 2]) await ask('/wallet/topup/status', { payment_id });
  // 12 shillings are worth 9.23 cents, and `paidCents` rounds down to 9.
  expect(await expectAgreement()).toBe(before + 9);
  const { net_amount } = await ask('/api/wallet/withdraw/estimate', { amount: 0.09 });
  // Even without a fee, 9 cents would be 11.7 shillings, less than the 12 paid. Rounding up to 10
  // cents would give 13.
  expect(Number(net_amount) * 130).toBeLessThan(12);
  expect(await withdraw(0.01)).toHaveProperty('error');
});

test('a prompt whose reply was lost is not sent a second time', async () => {
  const topUp = async (amount = 1300) =>
    (await ask('/wallet/topup', { amount, phone: PHONE })).payment_id;
  const lostId = await topUp();
  // Another amount is another payment, so it gets its own prompt.
  expect(await topUp(650)).not.toBe(lostId);
  await pass(125_000);
  // The first prompt is still open, so the same amount finds it again, even after two minutes and
  // after a prompt for another amount.
  expect(await topUp()).toBe(lostId);
  await ask('/wallet/topup/status', { payment_id: lostId });
  // The status request has completed the payment, so the same amount now counts as a new one.
  expect(await topUp()).not.toBe(lostId);
});

test('members who paid for a pool can withdraw once it has started', async () => {
  const { world } = server;
  // The pool starts in one minute. Until then its fee doesn't lift the paywall; at the very moment
  // of the start, it does.
  const startsAt = world.now() + 60_000;
  enterContest(world, openContest(world, { name: 'Test Pool', fee: 100, startsAt }), MEMBER);
  expect(await withdraw(1)).toMatchObject({ paywall: true });
  await pass(60_000);
  expect(await withdraw(1)).toMatchObject({ success: true });
});

test('a payout that staff send by hand is held until then', async () => {
  await playPaid();
  const bank = {
    method: 'bank',
    bank_name: 'Equity',
    bank_account: '0123456789',
    bank_holder: 'A B',
  };
  const reply = await withdraw(5, 'deposit', bank);
  expect(reply).toMatchObject({ manual: true, business_days: 5, destination: 'Equity •••• 6789' });
  const name = 'Withdrawal to Equity •••• 6789';
  // The amount has already left the wallet, although nobody has sent it yet.
  expect((await readPayments())[0]).toMatchObject({ name, amount: -5, status: 'Processing' });
  const withdrawalId = server.world.state.withdrawals.at(-1)?.id;
  // The 500 cents wait in a purse of their own, which must be empty once the payout is sent.
  expect(balance(server.world, `withdrawal ${withdrawalId}`)).toBe(500);

  await pass(6 * 24 * 3600_000);
  const sentPayout = expect.objectContaining({ amount: -5, status: 'Completed' });
  expect(await readPayments()).toContainEqual(sentPayout);
  expect(balance(server.world, `withdrawal ${withdrawalId}`)).toBe(0);
  const notices = server.world.state.notifications.list.filter(({ userId }) => userId === MEMBER);
  // From the deposit wallet only the 1% fee is taken, without the tax on pool winnings: 5 − 0.05 =
  // 4.95.
  expect(notices).toContainEqual(
    expect.objectContaining({
      title: 'Your payout was sent',
      body: '$4.95 to Equity •••• 6789.',
    }),
  );
});

test('without a chosen wallet, money is taken only from wallets that are unlocked', async () => {
  await playPaid();
  const { wallets } = await ask('/api/wallet/balance');
  const { deposit_wallet, pool_wallet, task_wallet } = record(wallets);
  const withdrawable = number(deposit_wallet) + number(pool_wallet);
  // Without money in the locked wallet, the next check would prove nothing.
  expect(number(task_wallet)).toBeGreaterThan(0);
  // One cent more than the unlocked wallets hold is refused, and the task wallet doesn't make up
  // the difference.
  expect(await withdraw(withdrawable + 0.01, '')).toMatchObject({ success: false });
  // `toFixed` removes the tiny error of adding two fractions, which could push the sum above the
  // balance.
  expect(await withdraw(Number(withdrawable.toFixed(2)), '')).toMatchObject({ success: true });
  const walletsAfter = record((await ask('/api/wallet/balance')).wallets);
  expect(walletsAfter).toMatchObject({ deposit_wallet: 0, pool_wallet: 0, task_wallet });
  await expectAgreement();
});

test('a withdrawal is refused without a paid game, above the balance, or to another phone number', async () => {
  const before = await expectAgreement();
  expect(await withdraw(1)).toMatchObject({ success: false, paywall: true });
  await playPaid();
  // Each case breaks one rule: no money, a negative sum, less than a cent, more than the balance,
  // a wallet below its floor, an unknown wallet, a bad phone number and an incomplete email
  // address.
  for (const [amount, source, more] of [
    [0, 'deposit'],
    [-1, 'deposit'],
    [0.001, 'deposit'],
    [10_000, 'deposit'],
    [1, 'task'],
    [1, 'fees'],
    [1, 'deposit', { phone: '12345' }],
    [1, 'deposit', { method: 'paypal', paypal_email: 'wanjiku@gmail' }],
  ] as const) {
    expect(await withdraw(amount, source, more)).toMatchObject({ success: false });
  }
  expect(await ask('/api/wallet/redeem-diamonds')).toMatchObject({
    error: 'You need 1,000 diamonds to redeem.',
  });
  // Only the entry fee of the round is gone, so no refused request has moved money.
  expect(await expectAgreement()).toBe(before - 50);

  // Lifts the task wallet to its floor of 4,000 cents, so the request that was refused above now
  // passes.
  addCash(server.world, MEMBER, 'task', 4_000, 'Test');
  expect(await withdraw(1, 'task')).toMatchObject({ success: true });
  // The payout before this one has tied withdrawals to its phone number.
  expect(await withdraw(1, 'task', { phone: '0799 999 999' })).toMatchObject({ success: false });
  expect(await ask('/api/wallet/info')).toMatchObject({ phone_locked: true, locked_phone: PHONE });
});

test('members are notified of every payout, and warned if its destination is new', async () => {
  await playPaid();
  const bank = { method: 'bank', bank_name: 'Equity', bank_holder: 'A B' };
  const bankWith = (bank_account: string) => ({ ...bank, bank_account });
  const paypal = { method: 'paypal', paypal_email: 'stranger@example.com' };
  for (const [more, destination] of [
    [{}, '678'],
    [paypal, 'stranger@example.com'],
    [bankWith('0123456789'), 'Equity •••• 6789'],
    [bankWith('9876543210'), 'Equity •••• 3210'],
  ] as const) {
    // Each destination is used twice: the first payout warns that it is new, the second has the
    // ordinary title. Another account at the same bank counts as new again.
    for (const title of ['Payout to a new destination', 'Payout from your wallet']) {
      // Empties the array in place, because the server keeps writing to this same one.
      printed.length = 0;
      expect(await withdraw(1, 'deposit', more)).toMatchObject({ success: true });
      const [newestNotice] = records((await ask('/notifications/dropdown')).notifications);
      expect(newestNotice).toMatchObject({ title, notification_type: 'money' });
      expect(newestNotice?.message).toContain(destination);
      const words = expect.stringContaining(String(newestNotice?.message));
      // Exactly two messages repeat the notice and say what to do if the member didn't ask for it,
      // also when the destination is known.
      expect(printed.filter((line) => line.includes('If you didn’t ask'))).toEqual([words, words]);
      expect(printed.join()).toMatch(/SMS to .*Email to /);
    }
  }
});

test('only a real payout can be posted on the Proof Wall, only once, and not with the member’s words', async () => {
  await playPaid();
  await withdraw(1);
  const proof = { type: 'withdrawal', amount: 1, reference: '', message: 'Call 0712 345 678' };
  // No payout of 900 exists, so there is nothing to post.
  expect(await ask('/api/proof-wall/post', { ...proof, amount: 900 })).toMatchObject({
    success: false,
  });
  expect(await ask('/api/proof-wall/post', proof)).toMatchObject({ success: true });
  // The only payout is used up by the first post.
  expect(await ask('/api/proof-wall/post', proof)).toMatchObject({ success: false });
  const [newestPayout] = records((await ask('/api/proof-wall')).videos);
  // The text is made from the payout, with the 0.99 that arrived after the fee, so the phone
  // number in the member's message never appears.
  expect(newestPayout).toMatchObject({
    challenge_name: 'Just withdrew $0.99 to my wallet!',
    amount: 0.99,
  });
});
