/*
 * Runs the page against different replies from setCredentials and checks the alerts, the message
 * and the reset flag afterwards. The real authStore is used, and onNext stands in for the session
 * refresh by writing the flag that the server would report.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { onAlert } from '@/services/alert';
import { authStore } from '@/services/auth';
import OnboardingPasswordScreen from './Password';

const LOST = 'Connection lost.';
const SET = 'Your password is set';

const setCredentials = jest.spyOn(api, 'setCredentials');
const alerts: string[] = [];
onAlert(({ title }) => alerts.push(title));

beforeEach(() => {
  // Emptied in place, because the alert listener keeps pushing to this same array.
  alerts.length = 0;
  setUser(true);
});

function setUser(mustResetPassword: boolean) {
  const user = { uid: 7, name: 'Amina', email: '', mustResetPassword };
  authStore.set({ user, loading: false });
}

// The columns are the case name, the reply, the flag that a refresh would find, the expected alert
// titles and the expected message. An Error is a reply that never arrived.
it.each([
  ['a success', { success: true }, true, ['Password Updated'], undefined],
  ['no reply', null, true, [], 'Your password could not be saved. Try again.'],
  ['a lost reply, with nothing saved', new Error(LOST), true, [], LOST],
  ['a lost success', new Error(LOST), false, [SET], undefined],
  [
    'a refusal, because a password is already set',
    { success: false, error: 'Set.' },
    false,
    [SET],
    undefined,
  ],
])('after %s', async (_, reply, isResetPending, titles, problem) => {
  if (reply instanceof Error) setCredentials.mockRejectedValue(reply);
  else setCredentials.mockResolvedValue(reply);
  render(<OnboardingPasswordScreen onNext={() => setUser(isResetPending)} />);
  for (const label of ['Password', 'Confirm Password']) {
    fireEvent.changeText(screen.getByLabelText(label), 'mpya 2027');
  }
  // The async act waits for the promises behind the press, including the second look at the
  // session after a failure.
  await act(async () => fireEvent.press(screen.getByText('Continue')));
  expect(alerts).toEqual(titles);
  // In these cases an alert appears exactly when the reset is over, so no titles means that the
  // flag must still be true.
  expect(authStore.get().user?.mustResetPassword).toBe(titles.length === 0);
  if (problem) screen.getByText(problem);
});
