/*
 * Checks the sentence that sums up a member's ways to sign in. Both replies are mocked, so each
 * case sets its own mix of password and linked services.
 */
import { act, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import LinkedAccounts from './LinkedAccounts';

const google = { id: 1, key: 'google', name: 'Google', is_linked: true };

// The patterns stop after the first sentence, because advice about linking follows it. An empty
// profile counts as having a password.
it.each([
  [{ has_password: true }, [], /^You sign in with your password\. /],
  [{ has_password: false }, [], /^You sign in with a code from us\. /],
  [{}, [google], 'You can sign in with Google, or with your password.'],
  [{ has_password: false }, [google], 'You can sign in with Google, or with a code from us.'],
])('names only sign-in methods that the member has: %j', async (profile, providers, words) => {
  jest.spyOn(api, 'getMyProfile').mockResolvedValue({ id: 11, ...profile });
  jest.spyOn(api, 'getLinkedAccounts').mockResolvedValue({ success: true, providers });
  render(<LinkedAccounts onNavigate={() => {}} onBack={() => {}} />);
  // Lets both mocked replies arrive before the text is looked up.
  await act(async () => {});
  screen.getByText(words);
});
