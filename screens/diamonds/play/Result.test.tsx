/*
 * Checks that the result screen values only earned diamonds, whichever way the server counts the
 * new balance.
 */
import { act, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { refreshDiamonds } from '@/services/balance';
import { Result } from './Result';

const wallet = jest.spyOn(api, 'getCoinWallet');

test.each([
  ['includes them', 364],
  ['leaves them out', 304],
])(
  'doesn’t count bonus diamonds towards discounts if the new balance %s',
  async (_, newBalance) => {
    // The state before the quiz: 300 earned and 60 bonus. Four more make 364 with the bonus, or
    // 304 without.
    wallet.mockResolvedValue({ balance_earned: 300, balance_promo: 60 });
    await act(refreshDiamonds);
    const result = { score: 4, total: 6, diamondsAwarded: 4, newBalance, secondsTaken: 9 };
    render(<Result result={result} go={() => {}} />);
    expect(screen.getByLabelText(`${newBalance} diamonds`)).toBeTruthy();
    // Now the wallet has the reward too, so both cases must reach 304.
    wallet.mockResolvedValue({ balance_earned: 304, balance_promo: 60 });
    await act(refreshDiamonds);
    expect(screen.getByText(/^304 diamonds is about KSh 395 off/)).toBeTruthy();
  },
);
