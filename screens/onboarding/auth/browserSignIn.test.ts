/*
 * Checks the browser sign-in from both ends: tryBazelo, which opens the browser and trades the
 * token it returns, and completeSignIn, which handles a link that opened the app. The two are tied
 * together by the time stored under 'bazelo_asked', which the last test sets by hand.
 */
import { api } from '@/api/backend';
import { session } from '@/api/session';
import { secureStorage } from '@/platform/secureStorage';
import { auth } from '@/services/auth';
import { tryBazelo } from './browserSignIn';
import { completeSignIn } from './completeSignIn';

const mockOpen = jest.fn();
// Awaits the address before calling mockOpen, so an address function that throws rejects the
// sign-in and leaves mockOpen uncalled. The refusal test below relies on this.
jest.mock('@/platform/authBrowser', () => ({
  openAuthBrowser: async (getAddress: () => unknown, returnAddress: string) =>
    mockOpen(await getAddress(), returnAddress),
}));
jest.mock('@/platform/random', () => ({}));

const start = jest.spyOn(api, 'bazeloStart');
const exchange = jest.spyOn(api, 'bazeloToken');
const begin = jest.spyOn(session, 'begin').mockResolvedValue();

beforeEach(() => jest.clearAllMocks());

// With undefined, begin must still be called, as the session may then exist only in the cookie.
it.each(['ours', undefined])(
  'keeps the session for the next start, even if it is only in a cookie: %s',
  async (session_id) => {
    start.mockResolvedValue({ success: true, url: 'https://bazelo.test/sign-in' });
    mockOpen.mockResolvedValue({ type: 'success', url: 'https://backend.test/#access_token=t' });
    exchange.mockResolvedValue({ success: true, session_id });
    expect(await tryBazelo()).toBe('accepted');
    expect(exchange).toHaveBeenCalledWith('t');
    expect(begin).toHaveBeenCalledWith(session_id);
  },
);

it.each(['http://bazelo.test/sign-in', 'javascript:alert(1)', 'intent://x', ''])(
  'does not open "%s"',
  async (url) => {
    start.mockResolvedValue({ success: true, url });
    await expect(tryBazelo()).rejects.toThrow('Bazelo sign-in is unavailable right now.');
    expect(mockOpen).not.toHaveBeenCalled();
  },
);

// The first three links must be ignored: one with no request before it, one after a cancelled
// sign-in and one an hour after asking. They share a single check at the end, so a failure there
// doesn't tell which link got through.
it('a link that opens the app signs in only if this phone has just asked for it', async () => {
  const refresh = jest.spyOn(auth, 'refresh').mockResolvedValue();
  const returnUrl = 'https://backend.test/response#access_token=t';
  start.mockResolvedValue({ success: true, url: 'https://bazelo.test/sign-in' });
  exchange.mockResolvedValue({ success: true });
  await completeSignIn(returnUrl);
  // After a cancelled sign-in, the app no longer waits for the browser.
  mockOpen.mockResolvedValue({ type: 'cancel' });
  await tryBazelo();
  await completeSignIn(returnUrl);
  const hourAgo = Date.now() - 3_600_000;
  await secureStorage.set('bazelo_asked', String(hourAgo));
  await completeSignIn(returnUrl);
  expect(exchange).not.toHaveBeenCalled();

  await secureStorage.set('bazelo_asked', String(Date.now()));
  // The same link is used twice. The first use spends the stored time, so the token is exchanged
  // once and the member refreshed once.
  await completeSignIn(returnUrl);
  await completeSignIn(returnUrl);
  expect(exchange.mock.calls).toEqual([['t']]);
  expect(begin).toHaveBeenCalledWith(undefined);
  expect(refresh).toHaveBeenCalledTimes(1);
});
