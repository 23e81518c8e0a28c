/*
 * Tests the older home and the landing page against mocked API replies, with fake timers in place
 * of real waiting. The cases cover failed reads, nearly empty replies and the search field, and
 * check that missing data isn't presented as zero or as an empty catalogue.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import Landing, { formatRoughly } from './Landing';
import OlderHome from './OlderHome';

/**
 * Moves the fake clock inside `act`, so React applies the updates that follow. Even 0 ms lets
 * replies that are already resolved reach the screen.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  jest.restoreAllMocks();
});

test('doesn’t show zeros or an empty catalogue for what can’t be loaded', async () => {
  jest.spyOn(api, 'getWalletBalance').mockRejectedValue(new Error('offline'));
  jest.spyOn(api, 'getCoinWallet').mockRejectedValue(new Error('offline'));
  jest.spyOn(api, 'getDashboardStats').mockRejectedValue(new Error('offline'));
  jest.spyOn(api, 'getTasks').mockRejectedValue(new Error('offline'));
  render(<OlderHome onNavigate={jest.fn()} />);
  await pass(60_000);
  screen.getByText(/^Your balance could not be loaded/);
  expect(screen.queryByText('$0.00')).toBeNull();
  expect(screen.queryByText('No tasks available right now.')).toBeNull();
  // The first screen must go before the next render, or the queries below would search both.
  screen.unmount();

  render(<Landing onNavigate={jest.fn()} onSignUp={jest.fn()} onLogin={jest.fn()} />);
  await pass();
  screen.getByRole('button', { name: 'Try again' });
  expect(screen.queryByText('No tasks match those filters')).toBeNull();
});

test('greets members in the older home even if nothing is known about them', async () => {
  // 3,500 silver reads as 3 tests, so the remainder isn't rounded up. The completeness reply
  // carries no name, hence "there" in the greeting.
  jest.spyOn(api, 'getCoinWallet').mockResolvedValue({ balance_earned: 1, balance_silver: 3_500 });
  jest.spyOn(api, 'getProfileCompleteness').mockResolvedValue({ success: true });
  jest.spyOn(api, 'getTasks').mockResolvedValue({ success: true, tasks: [] });
  render(<OlderHome onNavigate={jest.fn()} />);
  await pass(60_000);
  screen.getByText('Welcome back, there');
  screen.getByText(
    'You have 3 Silver tests left and 1 diamond — worth KSh 1.30 at a Bazelo merchant.',
  );
  screen.getByText(/^7 fields left/);
  screen.getByText('No tasks available right now.');
});

test('searches from the third letter, and keeps the total after an empty reply', async () => {
  // The total of 250 is shown roughly as "200+", and -1 spots as "∞".
  const read = jest.spyOn(api, 'getTasks').mockResolvedValue({
    tasks: [{ id: 1, name: 'Label photos', gate_tier: 'L1', task_spots: -1 }],
    total: 250,
  });
  jest.spyOn(api, 'read').mockResolvedValue({});
  render(<Landing onNavigate={jest.fn()} onSignUp={jest.fn()} onLogin={jest.fn()} />);
  await pass();
  screen.getByText(/^Filter 200\+ open tasks/);
  screen.getByText('∞');
  const field = screen.getByPlaceholderText(/Search tasks/);
  fireEvent.changeText(field, 'ph');
  await pass(1_000);
  // Still the one read from the first load, as two letters don't start a search.
  expect(read).toHaveBeenCalledTimes(1);
  // The reply claims a total of 0, yet the page must keep the 250 it learned earlier and change
  // just the number shown.
  read.mockResolvedValue({ tasks: [], total: 0 });
  fireEvent.changeText(field, 'pho');
  await pass(1_000);
  expect(read).toHaveBeenLastCalledWith(undefined, undefined, 'pho');
  screen.getByText('Showing 0 of 250 tasks');
});

// The boundary: exactly 100 is stated as it is, and one more turns it into "100+".
test.each([
  [100, '100'],
  [101, '100+'],
])('%i open tasks read as %s', (total, words) => expect(formatRoughly(total)).toBe(words));
