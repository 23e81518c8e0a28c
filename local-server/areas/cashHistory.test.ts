/** @jest-environment node */

import { signInAs } from '@/local-server/testClient';
import { oneServer } from '@/local-server/testServer';
import { records } from '@/utils/json';
import { serverTime } from '@/utils/time';
import { addDiamonds } from './diamonds';
import { addCash } from './wallet';

const LIST = '/api/wallet/transactions';
const QUARTER = 15 * 60_000;

/**
 * All tests here share one server and its ledger, so payments of earlier tests are still there in
 * later ones.
 */
const { server, member, pass } = oneServer('member');

beforeAll(async () => {
  // These 12.50 dollars and the entry fee of 0.50 below leave 12 dollars for today, which the test
  // of the month's totals relies on.
  addCash(server.world, 11, 'task', 1_250, 'Photo task');
  await member('/api/mobile/quiz/start', { category_code: 'general', entry_fee: 0.5 });
});

const typesIn = async (filter_type: string) =>
  records((await member(LIST, { filter_type })).transactions).map(({ type }) => type);

test('each filter shows the payments that members expect', async () => {
  // The set must match exactly here, as a deposit filter may let nothing else through. The next
  // two checks only ask that the expected types are among the rows.
  expect(new Set(await typesIn('deposit'))).toEqual(new Set(['deposit']));
  expect(await typesIn('earned')).toEqual(expect.arrayContaining(['earned', 'quiz_win']));
  expect(await typesIn('spent')).toContain('challenge_entry');
  expect(await typesIn('withdraw')).toEqual([]);
});

test('a refunded entry is listed together with its payment', async () => {
  // A pool has just started then, and the next one is open for booking.
  await pass(QUARTER - (server.world.now() % QUARTER));
  const pools = records((await member('/api/pool/list')).pools);
  const pool = pools.findLast(({ name, state }) => name === 'Quick Pool' && state === 'open');
  await member('/api/pool/join', { pool_id: pool?.id });
  await member(`/api/pool/cancel/${pool?.id}`);
  // The latest row comes first, so the refund stands before the entry that it pays back.
  expect((await typesIn('spent')).slice(0, 2)).toEqual(['refund', 'pool_entry']);
});

test('only the member who made a payment can open it by its id', async () => {
  const [first] = records((await member(LIST)).transactions);
  const path = `/wallet/transaction/${first?.id}`;
  expect(await member(path)).toMatchObject({ transaction: first });
  const friend = await signInAs(server, 'friend');
  // The friend is signed in and the id exists, so the refusal can only come from the payment
  // belonging to somebody else.
  expect(await friend(path)).toMatchObject({ success: false });
});

test('the totals of a month equal the sum of its days', async () => {
  const flow = await member('/api/cash-flow/period', { period: '30d' });
  const { deposits, earnings, withdrawals, spending } = flow as Record<string, number>;
  const days = records(flow.daily).map(({ amount }) => Number(amount));
  expect(days).toHaveLength(30);
  // 12.50 earned minus the 0.50 fee. The pool entry and its refund cancel out, and the exam in the
  // last test is paid only after this.
  expect(days.at(-1)).toBe(12);
  // Withdrawals and spending are reported as positive numbers, so they are subtracted.
  const net = Number(deposits) + Number(earnings) - Number(withdrawals) - Number(spending);
  expect(days.reduce((sum, amount) => sum + amount, 0)).toBeCloseTo(net);
});

test('the history of coins adds up to the wallet', async () => {
  const { transactions } = await member('/api/coin/transactions', { limit: 50 });
  const wallet = await member('/api/coin/wallet');
  // Silver has to be left out, since neither of the two balances compared below includes it.
  const sum = (promo: boolean) =>
    records(transactions)
      .filter(({ is_promo, is_silver }) => is_promo === promo && !is_silver)
      .reduce((total, { amount }) => total + Number(amount), 0);
  expect([sum(false), sum(true)]).toEqual([wallet.balance_earned, wallet.balance_promo]);
});

test('a payment of coins is shown with the right time', async () => {
  const { at } = addDiamonds(server.world, 11, 5, 'Found');
  const { transactions } = await member('/api/coin/transactions', { limit: 1 });
  // The date in the reply has whole seconds, so the milliseconds are cut off before comparing.
  expect(serverTime(records(transactions)[0]?.date)).toBe(at - (at % 1_000));
});

test('a payment from several wallets is one row with the whole amount', async () => {
  await member('/api/cert/start', { certification_id: 5 });
  const [exam, before] = records((await member(LIST)).transactions);
  expect(exam).toMatchObject({
    name: 'Exam: Setting up a shop’s software',
    amount: -33,
    wallet: 'My Deposits, Pool Winnings, Task Earnings',
  });
  // If the payment were split by wallet, the next row would carry the exam's name too.
  expect(before?.name).not.toBe(exam?.name);
});
