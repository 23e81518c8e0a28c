/*
 * Checks that AppContent drops a pending deletion request as soon as a member is signed in.
 */
import { act, render } from '@testing-library/react-native';
import { authStore } from '@/services/auth';
import { deletionRequest } from '@/services/deletionRequest';
import { AppContent } from './SessionGate';

test('doesn’t take the next member’s session for that of a deleted account, even before they have a username', async () => {
  const drop = jest.spyOn(deletionRequest, 'drop');
  // The empty username leads to the onboarding page, so the request must be dropped without the
  // main app being opened.
  const next = { uid: 12, name: '', email: '', mustResetPassword: false, username: '' };
  authStore.set({ user: next, loading: false });
  render(<AppContent />);
  await act(async () => undefined);
  expect(drop).toHaveBeenCalled();
});
