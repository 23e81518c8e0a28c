/*
 * Checks that the tier page withholds the member's access level until it has loaded, then recovers
 * on retry.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import TierLadderScreen from './TierLadder';

const LOST = new Error('Connection lost.');

test('doesn’t show the lowest tier if the member’s tier can’t be loaded', async () => {
  // Only the first call fails; the one made after "Try again" succeeds.
  jest.spyOn(api, 'getTaskGateStatus').mockRejectedValueOnce(LOST).mockResolvedValue({
    current_tier: 'L1',
    microtask_unlocked: true,
  });
  // The wallet keeps failing, so one failed figure must not block the rest.
  jest.spyOn(api, 'getCoinWallet').mockRejectedValue(LOST);
  jest.spyOn(api, 'getBadges').mockResolvedValue({ earned: 3 });
  render(<TierLadderScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
  await act(async () => undefined);
  expect(screen.queryByText('YOUR CURRENT ACCESS')).toBeNull();
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Try again' })));
  // getByText throws when a text is missing, so each lookup is itself an assertion.
  for (const text of ['YOUR CURRENT ACCESS', '—', '3', 'Yes']) screen.getByText(text);
});
