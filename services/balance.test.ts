/*
 * Checks how replies from the two wallet requests, both replaced by spies, end up in the shared
 * balance, once through the hook and once through direct refreshes.
 */
import { act, renderHook } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import type { Reply } from '@/utils/reply';
import { balance, refreshBalance, useBalance } from './balance';

const getWalletBalance = jest.spyOn(api, 'getWalletBalance');
const getCoinWallet = jest.spyOn(api, 'getCoinWallet');

it('keeps the amounts that could not be loaded again', async () => {
  getWalletBalance.mockResolvedValueOnce({ balance: 0, cash_balance: 12, wallets: {} });
  getCoinWallet.mockResolvedValueOnce({ matured: 40, balance_promo: 5 });
  const { result } = renderHook(() => useBalance());
  expect(result.current.loading).toBe(true);
  await act(async () => {});
  // `cash` is 0, not 12, because a `balance` of 0 counts as present and wins over `cash_balance`.
  // The empty `wallets` object becomes `undefined`.
  const first = { cash: 0, wallets: undefined, diamonds: 40, gold: 5, silver: 0, loading: false };
  expect(result.current).toMatchObject(first);

  getWalletBalance.mockResolvedValueOnce({ balance: 7 });
  // The refused coin reply must leave 40 diamonds and 5 Gold in place while the cash still moves
  // to 7.
  getCoinWallet.mockResolvedValueOnce({ success: false, error: 'Not now' });
  await act(() => result.current.refresh());
  expect(result.current).toMatchObject({ ...first, cash: 7 });
});

test('does not show the balance from before a payment again', async () => {
  getCoinWallet.mockRejectedValue(new Error('Connection lost'));
  const oldReply = pendingReply<Reply>();
  getWalletBalance.mockReturnValueOnce(oldReply.promise);
  const reading = refreshBalance();
  getWalletBalance.mockResolvedValueOnce({ balance: 4, wallets: { deposit_wallet: 3 } });
  await refreshBalance();
  // The older request answers last. Its 12 must be dropped, so the cash stays at 4.
  oldReply.answer({ balance: 12 });
  await reading;
  expect(balance.get()).toMatchObject({ cash: 4, deposits: 3 });
});
