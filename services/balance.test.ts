import { act, renderHook } from '@testing-library/react-native';
import { api } from '../api/backend';
import { useBalance } from './balance';

const getWalletBalance = jest.spyOn(api, 'getWalletBalance');
const getCoinWallet = jest.spyOn(api, 'getCoinWallet');

it('keeps the figures that could not be read again', async () => {
  getWalletBalance.mockResolvedValueOnce({ balance: 0, cash_balance: 12, wallets: {} });
  getCoinWallet.mockResolvedValueOnce({ matured: 40, balance_promo: 5 });
  const { result } = renderHook(() => useBalance());
  expect(result.current.loading).toBe(true);
  await act(async () => {});
  const first = { cash: 0, wallets: undefined, diamonds: 40, gold: 5, silver: 0, loading: false };
  expect(result.current).toMatchObject(first);

  getWalletBalance.mockResolvedValueOnce({ balance: 7 });
  getCoinWallet.mockResolvedValueOnce({ success: false, error: 'Not now' });
  await act(() => result.current.refresh());
  expect(result.current).toMatchObject({ ...first, cash: 7 });
});
