/*
 * Checks which notice follows from the server's version reply, what its download button does, and
 * that a store build offers no download. renderWith answers one request, renders the checker and
 * lets the reply and the notice arrive before the test goes on.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { UpdateButton } from '@/screens/ownProfile/tab/UpdateButton';
import { AppDownload } from '@/screens/quizPlayer/landing/AppDownload';
import { UpdateCard } from '@/screens/shops/directory/UpdateCard';
import { openDownload } from '@/services/download';
import { UpdateChecker } from './UpdateChecker';

jest.mock('@/services/download', () => ({
  ...jest.requireActual('@/services/download'),
  openDownload: jest.fn(),
}));

// Runs the work at once, so the version check starts as soon as the checker is mounted.
jest.mock('@/platform/idle', () => ({ whenIdle: (work: () => void) => work() }));

const call = jest.spyOn(api, 'call');

async function renderWith(reply: object) {
  call.mockResolvedValueOnce(reply);
  render(<UpdateChecker />);
  await act(async () => {});
}

// These cases need an installed version from 1.20.91 up to, but not including, 1.20.100. Parts
// must be compared as numbers, because as text 1.20.100 comes before 1.20.91. The last case is
// forced although its latest version isn't newer.
it.each([
  ['nothing', { latest_version: '1.20.91', min_required_version: '1.20.91' }],
  ['nothing', { latest_version: '1.20.9' }],
  ['nothing', { min_required_version: '9' }],
  ['nothing', {}],
  ['a banner', { latest_version: '1.20.100', min_required_version: '1.20.91' }],
  ['the forced page', { latest_version: '1.20.91', min_required_version: '1.21' }],
])('shows %s for %j', async (notice, reply) => {
  await renderWith(reply);
  expect(Boolean(screen.queryByText(/^Update available/))).toBe(notice === 'a banner');
  expect(Boolean(screen.queryByText('Update Required'))).toBe(notice === 'the forced page');
});

it('hides the banner when the download opens', async () => {
  await renderWith({ latest_version: '2' });
  fireEvent.press(screen.getByText('Update'));
  expect(openDownload).toHaveBeenCalledWith('https://backend.test/downloads/brivano-latest.apk');
  expect(screen.toJSON()).toBeNull();
});

it('keeps showing the page for a required update', async () => {
  await renderWith({
    latest_version: '2',
    min_required_version: '2',
    apk_url: 'https://get.test/a',
  });
  fireEvent.press(screen.getByText('Update Now'));
  expect(openDownload).toHaveBeenCalledWith('https://get.test/a');
  expect(screen.getByText('Update Required')).toBeTruthy();
});

it.each([
  ['at the start', UpdateChecker],
  ['in the profile', UpdateButton],
  ['on the landing page', AppDownload],
  ['among the shops', UpdateCard],
])('offers a download %s, but not in a build for an app store', async (_, Offer) => {
  const reply = { latest_version: '2', apk_url: 'https://get.test/a' };
  // Both `read` and `call` give this reply, so it doesn't matter which one a component uses.
  jest.spyOn(api, 'read').mockResolvedValue(reply);
  async function isOffered() {
    call.mockResolvedValue(reply);
    const { unmount } = render(<Offer />);
    await act(async () => {});
    const offer = screen.queryByText(/^Update (to|available)/);
    unmount();
    return offer !== null;
  }
  // Shows that the offer can be found at all. Without this, the next check would prove nothing.
  expect(await isOffered()).toBe(true);
  const settings = jest.requireMock('@/platform/settings');
  const storeBuild = jest.replaceProperty(settings, 'IS_PLAY_BUILD', true);
  // The setting is restored even if the check fails, so that it doesn't leak into other tests.
  expect(await isOffered().finally(() => storeBuild.restore())).toBe(false);
});
