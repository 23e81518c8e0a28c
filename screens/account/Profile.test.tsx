/*
 * Tests the member's account page as a whole, from mocked backend replies to the words and buttons
 * on screen. A shared helper sets up the profile and phone replies, renders the page and waits for
 * them. The cases centre on not claiming too much: no verified phone, confirmed address, earned
 * payout or newcomer status without data to support it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import type { AccountProfile } from '@/api/replies';
import { authStore } from '@/services/auth';
import ProfilePage from './Profile';

/**
 * Each test sets the replies of these spies through open before the page is rendered.
 */
const profile = jest.spyOn(api, 'getMyProfile');
const read = jest.spyOn(api, 'read');
const go = jest.fn();

/**
 * Finds the control by role and name. The async act lets state changes and replies caused by the
 * press settle before the next step.
 */
const press = (name: string | RegExp, role = 'button') =>
  act(async () => fireEvent.press(screen.getByRole(role, { name })));

/**
 * Leaving out isPhoneVerified makes that request fail, which differs from passing false: the page
 * then doesn't know the status.
 */
async function open(data: AccountProfile, isPhoneVerified?: boolean) {
  profile.mockResolvedValue(data);
  if (isPhoneVerified === undefined) read.mockRejectedValue(new Error('Connection lost'));
  else read.mockResolvedValue({ earn: { engagement: {}, phone_verified: isPhoneVerified } });
  render(<ProfilePage onNavigate={go} />);
  await act(async () => undefined);
}

// The profile's own verified flag is set to the opposite of the phone's status, so the test fails
// if the page reads the wrong one. When the status is unknown, the page shows the number itself,
// with 254712345678 written as 0712 345 678.
test.each([
  [true, 'Verified'],
  [false, 'Not verified'],
  [undefined, '0712 345 678'],
])('calls a phone verified only when the server does: %s', async (isVerified, words) => {
  await open({ name: 'Amina', phone: '254712345678', verified: !isVerified }, isVerified);
  await press(/^Verification/, 'tab');
  expect(screen.getByText(words)).toBeOnTheScreen();
});

// The member counts as verified here but the phone doesn't, with or without a number. The first
// Start button must lead to the support tickets in both cases.
test.each([
  [{ name: 'Amina' }, 'Add a phone number to enable withdrawals.'],
  [{ name: 'Amina', phone: '254712345678' }, 'Not verified'],
])('lets members ask for help with their phone number: %j', async (data, words) => {
  await open({ ...data, verified: true }, false);
  await press(/^Verification/, 'tab');
  screen.getByText(words);
  fireEvent.press(screen.getAllByRole('button', { name: 'Start' })[0]);
  expect(go).toHaveBeenLastCalledWith('support-tickets');
});

// The signed-in user, not the profile, carries the flag for the unconfirmed address.
test('doesn’t call an address confirmed before the member has opened the link', async () => {
  const user = { uid: 7, name: 'Amina', email: 'amina@test', mustResetPassword: false };
  authStore.set({ loading: false, user: { ...user, needsEmailVerify: true } });
  await open({ name: 'Amina' });
  await press(/^Verification/, 'tab');
  expect(screen.getByText('Not confirmed yet')).toBeOnTheScreen();
  await press('View');
  expect(go).toHaveBeenCalledWith('change-email');
});

// A streak of 7 earns the week badge, while the payout badge stays unearned. The quiz score
// appears as points, and the search for "+$" makes sure that no amount is shown.
test('shows clients what the member has played and earned, but no money', async () => {
  await open({
    name: 'Amina',
    streak: 7,
    recent_attempts: [
      { name: 'Science', score: 7, passed: true },
      { name: 'History', score: 2, passed: false },
    ],
  });
  await press('View as client');
  expect(screen.getByLabelText(/^Week streak.*, earned$/)).toBeOnTheScreen();
  expect(screen.getByLabelText(/^First payout.*, not earned yet$/)).toBeOnTheScreen();
  await press('Quizzes', 'tab');
  expect(screen.getByText('7 points')).toBeOnTheScreen();
  expect(screen.queryByText(/\+\$/)).toBeNull();
  await press('Badges', 'tab');
  // The tab stays selected while the member opens other views.
  await press('Back to settings');
  await press('View as client');
  expect(screen.getByText('No badge has been earned yet.')).toBeOnTheScreen();
});

// Covers a reply with an error and an empty one. Both must count as failed loads, and a retry with
// a proper profile then shows the newcomer label.
test.each([{ error: 'Not now.' }, {}])(
  'doesn’t show the member as a newcomer if the profile could not be loaded: %j',
  async (data) => {
    await open(data);
    expect(screen.queryByText(/Newcomer/)).toBeNull();
    profile.mockResolvedValue({ name: 'Amina' });
    await press('Try again');
    expect(screen.getByText(/Newcomer/)).toBeOnTheScreen();
  },
);
