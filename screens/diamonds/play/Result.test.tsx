import { act, render, screen } from '@testing-library/react-native';
import { api } from '../../../api/backend';
import { refreshDiamonds } from '../../../services/balance';
import { Result } from './Result';

test('the new balance is the one in the header, and its worth leaves bonus diamonds out', async () => {
  jest.spyOn(api, 'getCoinWallet').mockResolvedValue({ balance_earned: 300, balance_promo: 60 });
  await act(refreshDiamonds);
  const result = { score: 4, total: 6, diamondsAwarded: 4, newBalance: 364, secondsTaken: 9 };
  render(<Result result={result} go={() => {}} />);
  expect(screen.getByLabelText('364 diamonds')).toBeTruthy();
  expect(screen.getByText(/^304 diamonds is about KSh 395 off/)).toBeTruthy();
});
