/*
 * Compares the app's base64 encoder with Node's own, then recovers the byte count.
 */
import { randomBytes } from 'node:crypto';
import { base64Size, bytesToBase64 } from './base64';

// 100,000 bytes fill four pieces of 24,576 and part of a fifth.
test.each([0, 1, 2, 3, 4, 100_000])('encodes %d bytes in the standard way', (length) => {
  const bytes = randomBytes(length);
  const text = bytesToBase64(bytes);
  expect(text).toBe(bytes.toString('base64'));
  expect(base64Size(text)).toBe(length);
});
