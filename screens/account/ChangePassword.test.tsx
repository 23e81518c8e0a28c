/*
 * Tests the password page through what a member sees and presses, along with its link from the
 * email page and the password score. Backend calls are replaced by spies, and two of them, change
 * and revoke, are shared by the whole module. Tests that count calls therefore reset or clear
 * their spy first. The update helper draws the page, fills in the three fields and submits, after
 * which each test checks the message, the fields or the calls.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import * as alerts from '@/services/alert';
import { authStore } from '@/services/auth';
import { Unconfirmed } from '@/utils/failure';
import ChangeEmail from './ChangeEmail';
import ChangePassword from './ChangePassword';
import { scorePassword } from './password/score';

const change = jest.spyOn(api, 'changePassword');
const revoke = jest.spyOn(api, 'revokeAllOtherSessions');

const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

/**
 * The async act lets the promises started by the press settle, so checks after it see the finished
 * page unless a reply is deliberately held back.
 */
const submit = () =>
  act(async () => fireEvent.press(screen.getByRole('button', { name: 'Update password' })));

/**
 * With one argument the repeated password equals the new one; tests of a mismatch pass both.
 */
async function update(newPassword = 'mpya 2027', repeated = newPassword) {
  render(<ChangePassword onNavigate={() => {}} onBack={() => {}} />);
  type('Current password', 'ya zamani');
  type('New password', newPassword);
  type('Confirm new password', repeated);
  await submit();
}

const success = { success: true };

// The rows cover one device in the singular, a count that arrives as the string '3', a count of 0
// and a missing count, which reads the same as 0. The null row is a failed sign-out: the password
// has still changed, so the message has to say both.
it.each([
  [{ ...success, revoked: 1 }, 'Password changed. Signed out of 1 other device.'],
  [{ ...success, revoked: '3' }, 'Password changed. Signed out of 3 other devices.'],
  [{ ...success, revoked: 0 }, 'Password changed. No other devices were signed in.'],
  [success, 'Password changed. No other devices were signed in.'],
  [
    null,
    'Password changed, but other devices could not be signed out. Review them in active sessions.',
  ],
])('after a change, says whether other devices were signed out: %j', async (reply, message) => {
  change.mockResolvedValue(success);
  revoke.mockResolvedValue(reply);
  await update();
  expect(change).toHaveBeenLastCalledWith('ya zamani', 'mpya 2027', 'mpya 2027');
  screen.getByText(message);
  expect(screen.getByLabelText('New password').props.value).toBe('');
});

it('tells members who have left the page that the password has changed', async () => {
  const alert = jest.spyOn(alerts, 'bvAlert').mockImplementation(() => {});
  // Holds the reply back, so that the page can be unmounted while the request is still running.
  const { promise, answer } = pendingReply<typeof success>();
  change.mockReturnValue(promise);
  revoke.mockResolvedValue(null);
  await update();
  screen.unmount();
  await act(async () => answer(success));
  expect(alert).toHaveBeenCalledWith('Done', expect.stringMatching(/^Password changed, but other/));
  alert.mockRestore();
});

const refusal = { success: false, error: 'Not your password.' };
const lost = new Unconfirmed('Connection lost.');

// The last column is how often other devices are signed out. A plain refusal changes nothing, so
// it is 0. An empty or lost reply leaves the result open, so the sign-out runs once. When a
// refusal follows a lost reply, it runs for both attempts, which makes 2.
it.each([
  ['a refusal', [refusal], /^Not your password\.$/, 0],
  ['an empty reply', [{}], /may have changed\. Signed out of 2 other devices\. Try again/, 1],
  ['a lost reply', [lost], /may have changed\. Signed out of 2 other devices\. Try again/, 1],
  ['a refusal after it', [lost, refusal], /^Not your password\. Your new .* Signed out of 2 /, 2],
])(
  'after %s, doesn’t say that the password has changed, and keeps what was typed',
  async (_, replies, message, revokeCount) => {
    // Drops the calls and queued replies of the earlier rows, which would otherwise spoil the
    // count.
    revoke.mockReset().mockResolvedValue({ ...success, revoked: 2 });
    change.mockReset();
    for (const reply of replies) {
      if (reply instanceof Error) change.mockRejectedValueOnce(reply);
      else change.mockResolvedValueOnce(reply);
    }
    await update();
    // The second attempt presses the button without typing again, which works because the page
    // keeps the fields after a failure.
    if (replies.length > 1) await submit();
    screen.getByText(message);
    expect(screen.queryByText(/^Password changed/)).toBeNull();
    expect(screen.getByLabelText('New password').props.value).toBe('mpya 2027');
    expect(revoke).toHaveBeenCalledTimes(revokeCount);
  },
);

it('sends a temporary password to the newest address, not to the one from signing in', async () => {
  const user = { uid: 11, name: 'Amina', email: 'old@example.com', mustResetPassword: false };
  authStore.set({ user, loading: false });
  jest.spyOn(api, 'getMyProfile').mockResolvedValue({ ...success, email: 'new@example.com' });
  const send = jest.spyOn(api, 'forgotPassword').mockResolvedValue(success);
  const alert = jest.spyOn(alerts, 'bvAlert').mockImplementation(() => undefined);
  render(<ChangePassword onNavigate={() => {}} onBack={() => {}} />);
  // Gives the profile read time to finish; until then the page has not received the new address.
  await act(async () => {});
  fireEvent.press(screen.getByRole('button', { name: 'Forgot your current password?' }));
  // The third argument of the alert is its button list. Send is the last entry, so this presses it
  // as the member would.
  await act(async () => alert.mock.lastCall?.[2]?.at(-1)?.onPress?.());
  expect(send).toHaveBeenCalledWith('new@example.com');
});

it('a member without a password gets a temporary one first, also to change the email address', async () => {
  jest
    .spyOn(api, 'getMyProfile')
    .mockResolvedValue({ ...success, phone: '1', has_password: false });
  const send = jest.spyOn(api, 'forgotPassword').mockReset().mockResolvedValue(success);
  const go = jest.fn();
  render(<ChangeEmail onNavigate={go} onBack={() => {}} />);
  await act(async () => {});
  fireEvent.press(screen.getByText('No password yet, or forgotten?'));
  expect(go).toHaveBeenCalledWith('change-password');
  render(<ChangePassword onNavigate={go} onBack={() => {}} />);
  await act(async () => {});
  const sendButton = screen.getByRole('button', { name: 'Send a temporary password' });
  await act(async () => fireEvent.press(sendButton));
  expect(send).toHaveBeenCalledTimes(1);
  // Finding the field by this label is itself the check: a member with a password would see
  // "Current password" there.
  type('Temporary password', 'simba-41');
});

// Each row breaks one rule: nothing typed, 5 characters where 6 are needed, and two passwords of
// equal length that differ in the last character.
it.each([
  ['', '', 'Please fill in all fields.'],
  ['abc12', 'abc12', 'Password must be at least 6 characters.'],
  ['abc123x', 'abc123y', 'Passwords do not match.'],
])('doesn’t send "%s" and "%s"', async (newPassword, repeated, message) => {
  change.mockClear();
  await update(newPassword, repeated);
  screen.getByText(message);
  expect(change).not.toHaveBeenCalled();
});

// Length alone doesn't decide: ten capitals and digits get 2, while six characters with small
// letters and a digit get 3.
it.each([
  ['', '', 0],
  ['abc', 'Weak', 1],
  ['PASSWORD12', 'Fair', 2],
  ['111111', 'Weak', 1],
  ['      ', 'Fair', 2],
  ['maji7x', 'Strong', 3],
])('rates "%s" as "%s"', (password, label, score) => {
  expect(scorePassword(password)).toMatchObject({ label, score });
});
