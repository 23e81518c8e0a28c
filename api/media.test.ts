/*
 * Checks which full address a media path becomes, and that the session cookie goes only to the
 * backend's own origin.
 */
import { mediaSource, mediaUrl } from './media';
import { session } from './session';

test.each([
  ['/web/image/7', 'https://backend.test/web/image/7'],
  ['web/image/7', 'https://backend.test/web/image/7'],
  ['//other.test/a.png', 'https://backend.test/other.test/a.png'],
  ['HTTPS://Other.test/a.png', 'HTTPS://Other.test/a.png'],
  ['', undefined],
  [null, undefined],
])('turns %j into %s', (path, url) => {
  expect(mediaUrl(path)).toBe(url);
});

test.each([
  ['/web/image/7', true],
  ['https://backend.test/a', true],
  ['HTTPS://BACKEND.TEST:443/a', true],
  ['http://backend.test/a', false],
  ['https://backend.test.evil.test/a', false],
  ['https://backend.test@evil.test/a', false],
  ['https://evil.test\\@backend.test/a', false],
  ['https://evil.test?@backend.test/a', false],
  ['https://backend.test:8443/a', false],
])('sends the session to %s: %s', async (path, isSent) => {
  await session.begin('wanjiku');
  const headers = mediaSource(path)?.headers;
  expect(headers).toEqual(isSent ? { Cookie: 'session_id=wanjiku' } : undefined);
  await session.end();
  expect(mediaSource(path)).not.toHaveProperty('headers');
});
