/*
 * Checks what the proof wall shows when the wall replies, when only the latest events are left,
 * and when both fail. `open` renders the screen and waits for replies that are already settled, so
 * each test sets its replies first.
 */
import { act, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { ReadFailed } from '@/utils/failure';
import type { Wire } from '@/utils/json';
import ProofWallScreen from './ProofWall';

const wall = jest.spyOn(api, 'getProofWall');
const warn = jest.spyOn(console, 'warn').mockReturnValue(undefined);
const ticker = jest.spyOn(api, 'getTickerEvents');
jest.spyOn(api, 'call').mockResolvedValue({ stories: [] });

async function open() {
  render(<ProofWallScreen onBack={jest.fn()} />);
  // An empty async `act` is enough here, because the faked replies need no timers.
  await act(async () => {});
}

test('shows the total in dollars, although the server sends shillings', async () => {
  const videos = [{ amount: 5, challenge_name: 'Pool', time_ago: '2h ago' }];
  // 1300 shillings show as $10.00, which is 130 to the dollar. The amount of 5 is in dollars
  // already and isn't converted.
  wall.mockResolvedValue({ videos, stats: { total_kes_paid: 1_300 } });
  await open();
  for (const words of ['$10.00', '$5.00', 'Member', 'Pool · 2h ago']) screen.getByText(words);
});

test.each<[string, Wire, RegExp]>([
  ['withdrawals', { events: [{ event_type: 'withdrawal' }] }, /^Withdrawal · recently$/],
  ['other events', { events: [{ event_type: 'win' }] }, /^No payouts yet/],
])('without a wall, shows the latest events: %s', async (_, reply, words) => {
  // Without `stats` the reply doesn't count as a wall, so the events are read instead and Anne
  // isn't shown.
  wall.mockResolvedValue({ videos: [{ display_name: 'Anne' }] });
  ticker.mockResolvedValue(reply);
  await open();
  screen.getByText(words);
  // The events bring no total, so a dash stands in its place rather than $0.00.
  screen.getByText('—');
  expect(screen.queryByText('Anne')).toBeNull();
});

test('doesn’t show an empty wall if it could not be loaded', async () => {
  wall.mockRejectedValue(new ReadFailed('Connection lost.'));
  ticker.mockRejectedValue(new ReadFailed('Connection lost.'));
  await open();
  screen.getByRole('button', { name: 'Try again' });
  expect(warn).toHaveBeenCalledWith('Proof wall error:', expect.any(Error));
});
