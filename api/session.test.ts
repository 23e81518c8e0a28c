import { secureStorage } from '../platform/secureStorage';
import { session, sessionHeaders } from './session';

const store = (values: Record<string, string>) =>
  Promise.all(Object.entries(values).map(([key, value]) => secureStorage.set(key, value)));

beforeEach(() => session.end());

test.each([
  [{}, false],
  [{ logged_in: 'true' }, true],
  [{ plendo_access_token: 'a' }, false],
  [{ plendo_access_token: 'a', logged_in: 'yes' }, false],
  [{ plendo_access_token: 'a', logged_in: 'true' }, true],
  [{ plendo_refresh_token: 'r', logged_in: 'true' }, true],
])('%j is a stored session: %s', async (values, found) => {
  await store(values);
  expect(await session.restore()).toBe(found);
});

test('a sign-in that is quicker than the storage stays', async () => {
  await store({ plendo_access_token: 'wanjiku', logged_in: 'true' });
  const restoring = session.restore();
  await session.begin('brian');
  await restoring;
  expect(sessionHeaders().Authorization).toBe('Bearer brian');
});

test('storage that fails at sign-in keeps this session and brings no older one back', async () => {
  await store({ plendo_access_token: 'wanjiku', logged_in: 'true' });
  jest.mocked(secureStorage.set).mockRejectedValueOnce(new Error('key store is locked'));
  await session.begin('brian');
  expect(session.token).toBe('brian');
  session.token = undefined;
  session.loggedIn = false;
  expect(await session.restore()).toBe(false);
});

test('the end of a session leaves what another tab has stored since', async () => {
  await session.begin('wanjiku');
  await store({ plendo_access_token: 'brian' });
  await session.end();
  expect(session.token).toBeUndefined();
  expect(await session.restore()).toBe(true);
  expect(session.token).toBe('brian');
});
