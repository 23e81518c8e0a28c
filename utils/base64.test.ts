import { base64Size } from './base64';

test.each(['', 'a', 'ab', 'abc', 'abcd'])('the size of "%s" is known without decoding', (held) => {
  expect(base64Size(btoa(held))).toBe(held.length);
});
