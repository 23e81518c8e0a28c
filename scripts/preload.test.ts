/*
 * Compares the digest in the preload link of `public/index.html` with the MD5 of the picture's
 * bytes, so that replacing the picture without updating the link fails the test.
 */
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

const read = (path: string) => readFileSync(join(__dirname, '..', path));

test('the first page preloads pictures by their current names', () => {
  const preloads = [
    ...`${read('public/index.html')}`.matchAll(/href="\/assets\/(.+)\.(\w{32})\.(\w+)"/g),
  ];
  expect(preloads).toHaveLength(1);
  for (const [, path, digest, ending] of preloads) {
    const picture = read(`${path}.${ending}`);
    // The build names a file after its content.
    expect(createHash('md5').update(picture).digest('hex')).toBe(digest);
  }
});
