/*
 * Checks Google sign-in from the address given to the browser to the session that begins, with the
 * browser, the random id and the server call replaced. The state is fixed as "fresh", so each
 * return address passes or fails by what its fragment holds. The last test leaves the browser
 * pending, to cover a link that arrives during the wait and again after it.
 */
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import { session } from '@/api/session';
import { auth } from '@/services/auth';
import { completeSignIn } from './completeSignIn';
import { signInWithGoogle } from './google';

const mockOpen = jest.fn();
// Jest moves this above the imports. The factory may name `mockOpen` because of its "mock" prefix,
// and reads it only once a sign-in runs, when the constant is set.
jest.mock('@/platform/authBrowser', () => ({
  openAuthBrowser: async (getAddress: () => unknown, returnAddress: string) =>
    mockOpen(await getAddress(), returnAddress),
}));
jest.mock('@/platform/random', () => ({ randomId: () => 'fresh' }));

const call = jest.spyOn(api, 'call');
const begin = jest.spyOn(session, 'begin').mockResolvedValue();
const RETURN_URL = 'https://backend.test/response';
const returnWith = (fragment: string) =>
  mockOpen.mockResolvedValue({ type: 'success', url: `${RETURN_URL}${fragment}` });

// Clears the recorded calls but keeps the implementations, so `begin` still resolves in later
// tests.
beforeEach(() => jest.clearAllMocks());

it('exchanges Google’s token for a session', async () => {
  returnWith('#access_token=t%201&state=fresh');
  call.mockResolvedValue({ success: true, session_id: 'ours', uid: 7 });
  expect(await signInWithGoogle()).toEqual({ ok: true, uid: 7, name: '' });
  const params = { access_token: 't 1' };
  expect(call).toHaveBeenCalledWith('/api/auth/google-token', params, { isQuick: true });
  expect(begin).toHaveBeenCalledWith('ours');
  expect(mockOpen).toHaveBeenCalledWith(
    'https://google.test/o/oauth2/auth?response_type=token&client_id=client%201' +
      '&redirect_uri=https%3A%2F%2Fbackend.test%2Fresponse&scope=openid%20profile%20email&state=fresh',
    RETURN_URL,
  );
});

// The "?" row has no "#", so its fragment is read as empty. The refusal row has the right state
// but no token.
it.each([
  ['', 'nothing'],
  ['#error=access_denied&state=fresh', 'a refusal'],
  ['?access_token=t&state=fresh', 'a token that servers have seen'],
  ['#access_token=t', 'no state'],
  ['#access_token=t&state=other', 'the state of another sign-in'],
])('exchanges nothing after "%s": %s', async (fragment) => {
  returnWith(fragment);
  const error = 'Google did not return a token.';
  expect(await signInWithGoogle()).toEqual({ ok: false, error, cancelled: true });
  expect(call).not.toHaveBeenCalled();
});

it.each([
  ['dismiss', false],
  ['cancel', true],
])('says whether the member cancelled: %s', async (type, isCancelled) => {
  mockOpen.mockResolvedValue({ type });
  expect(await signInWithGoogle()).toMatchObject({ ok: false, cancelled: isCancelled });
});

// The result has no `cancelled`, so `tryGoogle` shows the reason instead of returning 'stopped'.
it('returns the server’s reason for a refusal', async () => {
  returnWith('#access_token=t&state=fresh');
  call.mockResolvedValue({ success: false, error: 'That account is closed.' });
  expect(await signInWithGoogle()).toEqual({ ok: false, error: 'That account is closed.' });
  expect(begin).not.toHaveBeenCalled();
});

it('a link that opens the app completes the sign-in once, if Android had closed the app', async () => {
  const refresh = jest.spyOn(auth, 'refresh').mockResolvedValue();
  call.mockResolvedValue({ success: true, session_id: 'ours' });
  const returnUrl = `${RETURN_URL}#access_token=t&state=fresh`;
  const { promise, answer: closeBrowser } = pendingReply<{ type: string }>();
  mockOpen.mockReturnValue(promise);
  const response = signInWithGoogle();
  await completeSignIn(returnUrl);
  expect(call).not.toHaveBeenCalled();
  // After a restart, the app isn't waiting for the browser.
  closeBrowser({ type: 'cancel' });
  // Lets `signInWithGoogle` clear its waiting flag. A cancelled browser leaves the stored state in
  // place, and so does a link with another state, so the right link still works, but only once, as
  // the exchange removes the state.
  await response;
  await completeSignIn(`${RETURN_URL}#access_token=t&state=other`);
  expect(call).not.toHaveBeenCalled();
  await completeSignIn(returnUrl);
  await completeSignIn(returnUrl);
  expect(call).toHaveBeenCalledTimes(1);
  expect(begin).toHaveBeenCalledWith('ours');
  expect(refresh).toHaveBeenCalledTimes(1);
});
