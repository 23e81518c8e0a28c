/*
 * Checks how the session in memory and its stored copy work together. Most tests fill the storage,
 * run begin, restore or end in a chosen order, then look at what remains. The session object is
 * shared by all of them.
 */
import { secureStorage } from '@/platform/secureStorage';
import { session, sessionHeaders } from './session';

const store = (values: Record<string, string>) =>
  Promise.all(Object.entries(values).map(([key, value]) => secureStorage.set(key, value)));

// Empties the session in memory. Stored keys go only if the stored token equals the one in memory.
beforeEach(() => session.end());

// Only the exact text 'true' under logged_in counts; a token is neither enough nor needed.
test.each([
  [{}, false],
  [{ logged_in: 'true' }, true],
  [{ plendo_access_token: 'a' }, false],
  [{ plendo_access_token: 'a', logged_in: 'yes' }, false],
  [{ plendo_access_token: 'a', logged_in: 'true' }, true],
  [{ plendo_refresh_token: 'r', logged_in: 'true' }, true],
])('treats %j as a stored session: %s', async (values, isStored) => {
  await store(values);
  expect(await session.restore()).toBe(isStored);
});

test('keeps a sign-in that is faster than the storage', async () => {
  await store({ plendo_access_token: 'wanjiku', logged_in: 'true' });
  const restoring = session.restore();
  await session.begin('brian');
  await restoring;
  expect(sessionHeaders().Authorization).toBe('Bearer brian');
});

test('keeps the session until the app ends if storing fails, and restores no older one', async () => {
  await store({ plendo_access_token: 'wanjiku', logged_in: 'true' });
  // In begin, the first write is the token's, so this one failure leads to its catch block, which
  // removes all the stored keys.
  jest.mocked(secureStorage.set).mockRejectedValueOnce(new Error('key store is locked'));
  await session.begin('brian');
  expect(session.token).toBe('brian');
  // Imitates a restart, after which restore can rely only on the storage.
  session.token = undefined;
  session.isLoggedIn = false;
  expect(await session.restore()).toBe(false);
});

test('does not delete the session that another tab has stored since', async () => {
  await session.begin('wanjiku');
  // Replaces only the token; logged_in is still 'true' from begin, so restore can succeed
  // afterwards.
  await store({ plendo_access_token: 'brian' });
  await session.end();
  expect(session.token).toBeUndefined();
  expect(await session.restore()).toBe(true);
  expect(session.token).toBe('brian');
});
