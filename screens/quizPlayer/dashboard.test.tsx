/*
 * Checks the dashboard through what a member sees and presses, with backend calls replaced by
 * spies and time by fake timers. Each test hands a server reply to open, which renders the
 * dashboard and lets the reply arrive before anything is looked up.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { api } from '@/api/backend';
import Dashboard from './Dashboard';

/**
 * Timers move inside act, so that promises settle and React redraws before the next check. Even 0
 * ms is enough for a mocked reply to arrive.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const stats = jest.spyOn(api, 'getDashboardStats');
const dismiss = jest.spyOn(api, 'dismissSignupPopup');

beforeEach(() => jest.useFakeTimers());

async function open(reply: object) {
  stats.mockResolvedValue({ ...reply });
  render(<Dashboard onNavigate={jest.fn()} />);
  await pass();
}

test('compares the bars to the largest category, even if that isn’t shown', async () => {
  // The 20 comes sixth and only five are shown, but it still sets the scale: 10 of 20 is 50%.
  const counts = [10, 5, 4, 3, 2, 20];
  await open({ top_categories: counts.map((count) => ({ name: `No. ${count}`, count })) });
  expect(screen.getByLabelText('No. 10: 10 played')).toHaveAccessibilityValue({ now: 50 });
  expect(screen.queryByText('No. 20')).toBeNull();
  screen.getByText(/Rank #--/);
});

// 100 goes up by floor(100 / 30) = 3, stands at 99 after 33 steps and needs a 34th. 7 goes up by
// 1, seven times.
test.each([
  [100, ['3', '6', '9'], 34],
  [7, ['1', '2', '3'], 7],
])('counts up a bonus of %i, and closes even offline', async (gold, firstFigures, steps) => {
  dismiss.mockRejectedValue(new Error('offline'));
  const reply = {
    user: { name: 'Amina W' },
    show_signup_popup: true,
    signup_bonus_credits: gold,
  };
  await open(reply);
  const popup = () => within(screen.getByLabelText('Sign-up bonus'));
  popup().getByText('Welcome, Amina!');
  for (const figure of firstFigures) {
    await pass(30);
    popup().getByText(figure);
  }
  // The loop above has already taken three steps.
  for (let step = 3; step < steps; step += 1) await pass(30);
  popup().getByText(`${gold}`);
  fireEvent.press(popup().getByText('Start Playing'));
  await pass(300);
  expect(dismiss).toHaveBeenCalled();
  expect(screen.queryByText('Welcome, Amina!')).toBeNull();
});

test('shows no popup without a bonus', async () => {
  await open({ show_signup_popup: true });
  expect(screen.queryByText(/Welcome/)).toBeNull();
});

test('says that nothing can be withdrawn yet, even if the bar is full', async () => {
  jest.spyOn(api, 'getWalletInfo').mockResolvedValue({ can_withdraw: false, balance: 36.7 });
  // The balance equals the minimum and the bar is at 100, so the message has to come from the
  // wallet info mocked above.
  await open({ balance: '36.70', min_withdrawal: '36.70', withdrawal_progress_pct: 100 });
  fireEvent.press(screen.getByText('Wallet'));
  await pass();
  screen.getByText('You can’t withdraw yet');
});
