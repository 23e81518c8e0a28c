/*
 * Opens the member's own page with chosen replies and checks which links, labels and pictures come
 * out of them. open spies on the data calls first and renders afterwards, because the page starts
 * loading as soon as it mounts, and it returns the navigation mock. Tests then press buttons by
 * their accessible names and look at the mocks, the collected alerts or the store.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { agentRepository, toAgentCertification } from '@/member-frame/data/agents';
import type { CommunityMe } from '@/member-frame/data/ownProfile';
import * as ownProfile from '@/member-frame/data/ownProfile';
import { openInBrowser } from '@/platform/browser';
import { pickSmallPhoto } from '@/platform/pickers';
import { auth } from '@/services/auth';
import { meStore } from '@/services/me';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import CommunityProfile from './Profile';

jest.mock('@/platform/pickers', () => ({ pickSmallPhoto: jest.fn() }));
jest.mock('@/platform/browser', () => ({ openInBrowser: jest.fn(async () => undefined) }));

const alerts = collectAlerts();

interface Answers {
  me?: CommunityMe;
  account?: object;
  version?: object;
  certification?: object;
}

/** Every other call fails, as without a connection. */
async function open({ me = {}, account = {}, version = {}, certification }: Answers = {}) {
  jest.spyOn(api, 'call').mockRejectedValue(new Error('Connection lost.'));
  jest.spyOn(ownProfile, 'getMe').mockResolvedValue(me);
  jest.spyOn(api, 'getMyProfile').mockResolvedValue({ id: 11, name: 'Jane', ...account } as never);
  jest.spyOn(api, 'appVersion').mockResolvedValue(version as never);
  if (certification) {
    // Runs through the real converter, so the cases can be written in the backend's own field
    // names.
    const state = toAgentCertification(certification);
    jest.spyOn(agentRepository, 'certification').mockResolvedValue(state);
  }
  const go = jest.fn();
  render(<CommunityProfile onNavigate={go} />);
  await act(async () => undefined);
  return go;
}

const press = (name: string) =>
  act(async () => void fireEvent.press(screen.getByRole('button', { name })));

beforeEach(() => {
  jest.restoreAllMocks();
  jest.mocked(openInBrowser).mockClear();
  // The store outlives a test, so a picture or account from one would show in the next.
  meStore.clear();
});

test.each([
  ['one that the backend invented', { email: '254711000111@PHONE.test' }],
  ['the number that they sign in with', { email: '', login: '254711000111' }],
  ['the one in the community profile, if the account has none', { email: '', login: '' }],
])('shows no email address instead of %s', async (_, account) => {
  await open({ account, me: { email: 'jane@example.com' } });
  // Proves that the page has loaded, since an empty page would pass the check below too.
  expect(screen.getByText('Jane')).toBeOnTheScreen();
  expect(screen.queryByText(/^254711000111|@example\.com$/i)).toBeNull();
});

const PACKAGE = 'https://get.test/brivano.apk';
const DEFAULT_PACKAGE = 'https://backend.test/downloads/brivano-latest.apk';

// An https link is opened as it is. For the http and the intent link the default package is
// opened, and the button names no version.
test.each([
  ['1.20.100', PACKAGE, 'Update available, version 1.20.100', PACKAGE],
  ['1.20.91.5', 'http://get.test/brivano.apk', 'Download the latest version', DEFAULT_PACKAGE],
  [undefined, 'intent://get.test', 'Download the latest version', DEFAULT_PACKAGE],
])('offers version %s from %s', async (latest_version, apk_url, name, openedUrl) => {
  await open({ version: { latest_version, apk_url } });
  await press(name);
  expect(openInBrowser).toHaveBeenCalledWith(openedUrl);
});

test.each([
  ['certified', 'You are a certified Bazelo Agent', 'community-agent'],
  ['', 'Agent certification, 40% through the course', 'community-certification'],
])('opens the right page for an agent in the state "%s"', async (state, name, target) => {
  const go = await open({ certification: { state, course_progress_pct: 40 } });
  await press(name);
  expect(go).toHaveBeenCalledWith(target);
});

test('shows a new picture in the whole app, and says why one was refused', async () => {
  jest.mocked(pickSmallPhoto).mockResolvedValue('the photo');
  await open();
  // Three presses use up the three answers in order: a refusal with a reason, a reply without a
  // picture and a success. The two alerts belong to the first two, with a standard text where the
  // reply gives no reason.
  const upload = jest.spyOn(api, 'uploadAvatar');
  upload.mockResolvedValueOnce({ success: false, error: { message: 'Too dark.' } } as never);
  upload.mockResolvedValueOnce({} as never);
  upload.mockResolvedValueOnce({ data: { avatar_url: '/new.jpg' } } as never);
  for (const _ of [1, 2, 3]) await press('Change profile photo');
  expect(alerts.map(({ title, message }) => `${title}: ${message}`)).toEqual([
    'Upload failed: Too dark.',
    'Upload failed: Could not update your photo.',
  ]);
  // The relative path from the reply is made absolute on the backend and gets a numeric v
  // parameter.
  expect(meStore.get()?.avatarUrl).toMatch(/^https:\/\/backend\.test\/new\.jpg\?v=\d+$/);
});

test('asks before logging out', async () => {
  // Has to come before open, because the page reads auth.logout while it renders.
  const logout = jest.spyOn(auth, 'logout').mockResolvedValue();
  await open();
  await press('Log out');
  expect(logout).not.toHaveBeenCalled();
  await answerAlert(alerts, 'Log out');
  expect(logout).toHaveBeenCalledTimes(1);
});
