/*
 * Checks that a top-up asks the right member for the right sum under the right key, and that a
 * top-up whose reply was lost is recognised among the wallet's transactions. The server is mocked
 * through `api`, but the exchange rate is real state shared by the tests, so the first one has to
 * run before any rate is loaded.
 */
import { AccountChanged, account } from '@/api/account';
import { api } from '@/api/backend';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { ALREADY_PAID } from '@/member-frame/kit/payment/paymentState';
import { initCurrency } from '@/utils/currency';
import { readTransactions } from './cash';
import { askForTopup, topupOnce } from './topups';

// The rate isn't known until the second test has read it.
test('asks for no money if another member signs in while the rate is read', async () => {
  // The `await` delays the session change until `forThisAccount` has been called with the pending
  // load.
  jest.spyOn(api, 'loadCurrency').mockImplementation(async () => {
    await undefined;
    account.noteSessionChange();
    return false;
  });
  // The rate is still missing here, so without the account check the call would fail with the
  // plain error for an unread rate instead.
  await expect(askForTopup({ dollars: 2 }, '0712345678')).rejects.toThrow(AccountChanged);
});

test('a prompt for dollars keeps its idempotency key while the exchange rate is loaded', async () => {
  const readRate = async () => ({ success: true, exchange_rate: 130 });
  jest.spyOn(api, 'loadCurrency').mockImplementation(() => initCurrency(readRate));
  const prompts: unknown[] = [];
  jest.spyOn(api, 'topUp').mockImplementation(async (shillings) => {
    // Records the key at the moment of the request. By then `askForTopup` has waited for the rate,
    // so it must have put back the key it read at the start.
    prompts.push([shillings, currentIdempotencyKey()]);
    return { success: true, payment_id: 'ws_CO_7' };
  });
  const topup = withIdempotencyKey('k', () => askForTopup({ dollars: 2 }, '0712345678'));
  expect(await topup).toMatchObject({ paymentId: 'ws_CO_7' });
  expect(prompts).toEqual([[260, 'k']]);
});

// At 130 shillings per dollar, 200 shillings are stored as $1.54, or about 200.2 shillings, which
// is within the tolerance of 2. $5.05 is about 656 shillings against 650, which is too far off. A
// row without a status counts as paid.
test.each([
  [{ shillings: 200 }, { type: 'deposit', amount: 1.54 }, true],
  [{ dollars: 5 }, { type: 'deposit', amount: 5 }, true],
  [{ dollars: 5 }, { type: 'deposit', amount: 5.05 }, false],
  [{ dollars: 5 }, { type: 'deposit', amount: 5, status: 'done' }, true],
  [{ dollars: 5 }, { type: 'deposit', amount: 5, status: 'pending' }, false],
  [{ dollars: 5 }, { type: 'refund', amount: 5 }, false],
])('a top-up of %j has arrived with %j: %s', async (sum, row, hasArrived) => {
  await initCurrency(async () => ({ success: true, exchange_rate: 130 }));
  jest.spyOn(api, 'getTransactions').mockResolvedValue({ success: true, transactions: [row] });
  const { list, match } = topupOnce(jest.fn(), ALREADY_PAID);
  expect(match(await list(), sum)).toBe(hasArrived ? ALREADY_PAID : undefined);
});

test('a new transaction changes no other’s id, even if the server sends none', async () => {
  const row = { ref: 'T1', date: '2026-03-05 14:05:00', amount: 2 };
  const idsOf = async (...transactions: object[]) => {
    jest.spyOn(api, 'getTransactions').mockResolvedValue({ success: true, transactions });
    return (await readTransactions()).map(({ id }) => id);
  };
  const before = await idsOf(row, row, { ...row, ref: 'T0' });
  expect(new Set(before).size).toBe(3);
  // The new row equals two older ones and comes first, so numbering duplicates from the top would
  // hand it an existing id and shift the others.
  const after = await idsOf(row, row, row, { ...row, ref: 'T0' });
  expect(after.slice(1)).toEqual(before);
  expect(before).not.toContain(after[0]);
});
