/*
 * Runs `watchLinks` and `followLinks` on a mocked platform: `openApp` stands for a window that
 * opens, `openLink` for a link that arrives while the app runs. The handler and the waiting link
 * live in variables of the module and outlast a test, so each test must stop what it has started.
 */
import { api } from '@/api/backend';
import { BACKEND_ORIGIN, GOOGLE_REDIRECT_URI } from '@/platform/settings';
import { followLinks, watchLinks } from './links';

/**
 * Jest moves `jest.mock` above these lines and lets its factory use outer variables only if their
 * names begin with `mock`.
 */
let mockStart: string | null;
const mockListeners = new Set<(url: string) => void>();
jest.mock('@/platform/links', () => ({
  getStartLink: async () => mockStart,
  onLink: (listener: (url: string) => void) => {
    mockListeners.add(listener);
    return () => mockListeners.delete(listener);
  },
}));

const FRIEND_LINK = 'https://www.test/spill/abc?refid=FRIEND7';

async function openApp(start: string | null) {
  mockStart = start;
  const close = watchLinks();
  // Gives the promise of the start link time to settle, so that link is handled before the test
  // goes on.
  await new Promise(process.nextTick);
  return close;
}
function openLink(url: string) {
  for (const listener of mockListeners) listener(url);
}

test('stores referral codes at once, and keeps the last link that opens a page for the frame', async () => {
  const remember = jest.spyOn(api, 'rememberReferralCode').mockResolvedValue();
  const codes = () => remember.mock.calls.flat().filter(Boolean);
  const close = await openApp(FRIEND_LINK);
  openLink('brivano://gifts?ref=FRIEND8&refid=OTHER');
  openLink('https://www.test/gift/To-ken_1?ref=FRIEND9');
  // `ref` wins over `refid`, and the token of a gift link wins over both.
  expect(codes()).toEqual(['FRIEND7', 'FRIEND8', 'To-ken_1']);
  // Both links end a sign-in: one begins with the redirect address, the other has a `#` and no
  // path. Neither may replace the waiting gift link.
  openLink(`${GOOGLE_REDIRECT_URI}#access_token=t`);
  openLink(`${BACKEND_ORIGIN}/#access_token=t`);

  const follow = jest.fn();
  const signOut = followLinks(follow);
  expect(follow.mock.calls).toEqual([['https://www.test/gift/To-ken_1?ref=FRIEND9']]);
  openLink('brivano://play');
  expect(follow).toHaveBeenLastCalledWith('brivano://play');
  signOut();
  // The waiting link was cleared when it was delivered, so a second frame doesn't get it again.
  followLinks(follow)();
  expect(follow).toHaveBeenCalledTimes(2);
  openLink('brivano://gifts');
  followLinks(follow)();
  expect(follow).toHaveBeenLastCalledWith('brivano://gifts');
  close();
});

test('handles the link of each start once, even if Android returns it twice', async () => {
  const follow = jest.fn();
  const signOut = followLinks(follow);
  const close = await openApp('brivano://play');
  close();
  // Only the window was closed, and the code is still running.
  const closeSecond = await openApp('brivano://play');
  // Each `watchLinks` call has its own `lastUrl`, so a new window handles the same link again.
  expect(follow.mock.calls).toEqual([['brivano://play'], ['brivano://play']]);
  closeSecond();

  mockStart = FRIEND_LINK;
  const closeThird = watchLinks();
  // The listener gets the link before the start link resolves. The second copy equals `lastUrl`
  // and is skipped, which makes three calls and not four.
  openLink(FRIEND_LINK);
  await new Promise(process.nextTick);
  expect(follow).toHaveBeenCalledTimes(3);
  closeThird();
  signOut();
});

test('a new frame still gets links after the one before it is gone', async () => {
  const close = await openApp(null);
  const leaveOld = followLinks(() => {});
  const follow = jest.fn();
  const leaveNew = followLinks(follow);
  leaveOld();
  openLink('brivano://play');
  expect(follow).toHaveBeenCalledWith('brivano://play');
  leaveNew();
  close();
});
