/*
 * Tests the deletion panel alone, and as the settings open it. The first test delays the server's
 * answer until the member is typing, and the others check the warning for different answers. The
 * API calls are mocked, so no account is touched.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import Settings from '@/screens/account/Settings';
import type { Reply } from '@/utils/reply';
import { DeletePanel } from './DeletePanel';

it('keeps the password field if the server offers a code while the member types', async () => {
  // The reply is held back until `answer` is called, so the typing comes first.
  const { promise, answer } = pendingReply<Reply>();
  jest.spyOn(api, 'canDeleteAccount').mockReturnValue(promise);
  const remove = jest.spyOn(api, 'deleteAccount').mockResolvedValue({ success: false });
  render(<DeletePanel isOpen onClose={jest.fn()} onGrown={jest.fn()} />);
  fireEvent.changeText(screen.getByLabelText('Password'), 'karibu2026');
  await act(async () => answer({ success: true, otp: true, phone_hint: '07** *** 678' }));
  screen.getByText('Send a code to my phone instead');
  screen.getByDisplayValue('karibu2026');
  fireEvent.press(screen.getByText('Delete Forever'));
  await act(async () => {});
  // The secret must go out as a password, although the server has offered a code by now.
  expect(remove).toHaveBeenCalledWith({ password: 'karibu2026' });
});

// Only a successful reply with an amount names it. Without one, or after a refusal, the warning
// uses general words.
it.each([
  [{ success: true, lost: '$0.40' }, '$0.40 that can’t be paid out yet will be lost.'],
  [{ success: true }, 'Any money that can’t be paid out yet will be lost.'],
  [{ success: false }, 'Any money that can’t be paid out yet will be lost.'],
])('the settings ask for the password and say what will be lost: %j', async (reply, words) => {
  jest.spyOn(api, 'canDeleteAccount').mockResolvedValue(reply);
  const go = jest.fn();
  render(<Settings onNavigate={go} />);
  await act(async () => fireEvent.press(screen.getByText('Delete Account')));
  screen.getByText(words);
  screen.getByLabelText('Password');
  // The panel opens within the settings, without a change of route.
  expect(go).not.toHaveBeenCalled();
});
