import { AccountChanged, account } from '../../api/account';
import { api } from '../../api/backend';
import { currentIdempotencyKey, withIdempotencyKey } from '../../api/request';
import { initCurrency } from '../../utils/currency';
import { ARRIVED } from '../kit/payment/wait';
import { readTransactions } from './cash';
import { askForDollars, promptedOnce } from './topups';

// The rate isn't known until the second test has read it.
test('asks for no money if another member signs in while the rate is read', async () => {
  jest.spyOn(api, 'loadCurrency').mockImplementation(async () => {
    await undefined;
    account.sessionChanged();
    return false;
  });
  await expect(askForDollars(2, '0712345678', true)).rejects.toThrow(AccountChanged);
});

test('a prompt for dollars keeps its idempotency key while the exchange rate is loaded', async () => {
  const rate = async () => ({ success: true, exchange_rate: 130 });
  jest.spyOn(api, 'loadCurrency').mockImplementation(() => initCurrency(rate));
  const sent: unknown[] = [];
  jest.spyOn(api, 'topUp').mockImplementation(async (shillings) => {
    sent.push([shillings, currentIdempotencyKey()]);
    return { success: true, payment_id: 'ws_CO_7' };
  });
  expect(await withIdempotencyKey('k', () => askForDollars(2, '0712345678', true))).toBe('ws_CO_7');
  expect(sent).toEqual([[260, 'k']]);
});

test.each([
  [200, false, { type: 'deposit', amount: 1.54 }, true],
  [5, true, { type: 'deposit', amount: 5 }, true],
  [5, true, { type: 'deposit', amount: 5.05 }, false],
  [5, true, { type: 'deposit', amount: 5, status: 'done' }, true],
  [5, true, { type: 'deposit', amount: 5, status: 'pending' }, false],
  [5, true, { type: 'refund', amount: 5 }, false],
])('a top-up of %d (dollars: %s) has arrived with %j: %s', async (sum, inDollars, moved, has) => {
  await initCurrency(async () => ({ success: true, exchange_rate: 130 }));
  jest.spyOn(api, 'getTransactions').mockResolvedValue({ success: true, transactions: [moved] });
  const { list, match } = promptedOnce(jest.fn(), ARRIVED);
  expect(match(await list(), sum, '', inDollars)).toBe(has ? ARRIVED : undefined);
});

test('a new transaction changes no other’s id, even if the server sends none', async () => {
  const row = { ref: 'T1', date: '2026-03-05 14:05:00', amount: 2 };
  const idsOf = async (...transactions: object[]) => {
    jest.spyOn(api, 'getTransactions').mockResolvedValue({ success: true, transactions });
    return (await readTransactions()).map(({ id }) => id);
  };
  const before = await idsOf(row, row, { ...row, ref: 'T0' });
  expect(new Set(before).size).toBe(3);
  const after = await idsOf(row, row, row, { ...row, ref: 'T0' });
  expect(after.slice(1)).toEqual(before);
  expect(before).not.toContain(after[0]);
});
