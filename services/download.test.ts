/*
 * Checks that `openDownload` passes https and own-server addresses to a mocked browser, and shows
 * an alert for refused addresses and failed openings.
 */
import { openInBrowser } from '@/platform/browser';
import { onAlert } from './alert';
import { openDownload } from './download';

jest.mock('@/platform/browser', () => ({ openInBrowser: jest.fn(async () => {}) }));

// Plain http is accepted only with this prefix, so the localhost case below depends on it.
jest.mock('@/api/media', () => ({
  isOurs: (url: string) => url.startsWith('http://localhost:8080/'),
}));

const open = jest.mocked(openInBrowser);
const alert = jest.fn();
onAlert(alert);

// Clears the recorded calls but keeps the implementations, so `openInBrowser` still resolves.
beforeEach(() => jest.clearAllMocks());

it.each(['https://get.test/brivano.apk', 'http://localhost:8080/brivano.apk'])(
  'opens %s',
  async (url) => {
    await openDownload(url);
    expect(open).toHaveBeenCalledWith(url);
    expect(alert).not.toHaveBeenCalled();
  },
);

// The first differs from an accepted address only by its missing "s".
it.each([
  'http://get.test/brivano.apk',
  'intent://get.test/#Intent;end',
  'javascript:alert(1)',
  'file:///sdcard/brivano.apk',
])('does not open %s', async (url) => {
  await openDownload(url);
  expect(open).not.toHaveBeenCalled();
  expect(alert).toHaveBeenCalledWith(
    expect.objectContaining({ title: 'Could not open the download', message: url }),
  );
});

it('tells the member if the phone can not open it', async () => {
  // The https address passes the check, so the alert must come from this rejection.
  open.mockRejectedValueOnce(new Error('No browser'));
  await openDownload('https://get.test/brivano.apk');
  expect(alert).toHaveBeenCalledTimes(1);
});
