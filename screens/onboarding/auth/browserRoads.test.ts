/*
 * Drives withBazelo with a faked browser and faked server calls, once through to an accepted
 * sign-in and once for each address it must refuse.
 */
import { api } from '../../../api/backend';
import { withBazelo } from './browserRoads';

const mockOpen = jest.fn();
// Jest hoists this call above the constants. The inner arrow reads mockOpen only when the browser
// is opened, by which time it is set.
jest.mock('../../../platform/authBrowser', () => ({
  openAuthBrowser: (...asked: unknown[]) => mockOpen(...asked),
}));
jest.mock('../../../platform/random', () => ({}));

const start = jest.spyOn(api, 'bazeloStart');
const exchange = jest.spyOn(api, 'bazeloToken');
const adoptSession = jest.spyOn(api, 'adoptSession').mockResolvedValue();

// Clears the recorded calls but keeps the fake results set above.
beforeEach(() => jest.clearAllMocks());

it('keeps the session, so that the member is still signed in after a restart', async () => {
  start.mockResolvedValue({ success: true, url: 'https://bazelo.test/sign-in' });
  mockOpen.mockResolvedValue({ type: 'success', url: 'https://backend.test/#access_token=t' });
  exchange.mockResolvedValue({ success: true, session_id: 'ours' });
  expect(await withBazelo()).toBe('accepted');
  expect(exchange).toHaveBeenCalledWith('t');
  expect(adoptSession).toHaveBeenCalledWith('ours');
});

// The refusal comes back as an Outcome with a text, not as an exception, and before the browser is
// touched.
it.each(['http://bazelo.test/sign-in', 'javascript:alert(1)', 'intent://x', ''])(
  'does not open "%s"',
  async (url) => {
    start.mockResolvedValue({ success: true, url });
    expect(await withBazelo()).toEqual({ text: 'Bazelo sign-in is unavailable right now.' });
    expect(mockOpen).not.toHaveBeenCalled();
  },
);
