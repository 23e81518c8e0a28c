/*
 * Checks that unusual file names become plain addresses and can be decoded without loss.
 */
import { fileAddressIn } from './fileName';

test.each(['CV [2024].pdf', "Mary's (new)|50%.jpg", 'ü 😀#1?.png'])(
  'encodes the file name %s',
  (name) => {
    const address = fileAddressIn('file:///cache/form/', name);
    expect(address).toMatch(/^file:\/\/\/cache\/form\/[\w.()%-]+$/);
    expect(decodeURIComponent(address)).toBe(`file:///cache/form/${name}`);
  },
);
