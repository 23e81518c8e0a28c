/*
 * Checks the order in which `openInBrowser` tries its ways to open an address, with the browser
 * package and the system's link opener replaced by mocks. One test ends at the first way; in the
 * other, each browser tab fails until only the system's opener is left.
 */
import * as browser from 'expo-web-browser';
import { Linking } from 'react-native';
import { openInBrowser } from './browser';

jest.mock('expo-web-browser', () => ({
  getCustomTabsSupportingBrowsersAsync: jest.fn(),
  openBrowserAsync: jest.fn(),
}));

const findBrowsers = jest.mocked(browser.getCustomTabsSupportingBrowsersAsync);
const open = jest.mocked(browser.openBrowserAsync);
const system = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);

const URL = 'https://get.test/brivano.apk';
/**
 * Names no preferred or default browser, so the first of `browserPackages` is chosen.
 */
const CHROME = { browserPackages: ['com.android.chrome'], servicePackages: [] };

beforeEach(() => {
  jest.clearAllMocks();
  // Clearing only forgets the calls. The lasting rejection from `mockRejectedValue` needs a reset,
  // or it would reach later tests.
  open.mockReset();
});

it('opens the browser that the member prefers', async () => {
  findBrowsers.mockResolvedValueOnce({ ...CHROME, preferredBrowserPackage: 'org.mozilla.firefox' });
  await openInBrowser(URL);
  expect(open.mock.calls).toEqual([
    [URL, { browserPackage: 'org.mozilla.firefox', showTitle: true }],
  ]);
});

it('tries all other ways if one fails', async () => {
  findBrowsers.mockResolvedValueOnce(CHROME);
  open.mockRejectedValue(new Error('Switched off'));
  await openInBrowser(URL);
  expect(open.mock.calls.map(([, options]) => options?.browserPackage)).toEqual([
    'com.android.chrome',
    undefined,
  ]);
  expect(system).toHaveBeenCalledWith(URL);
});
