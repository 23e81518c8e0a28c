/*
 * Checks that a town named in an address beats the pin, unless it is only part of a road's name.
 */
import { townOf } from './towns';

const KISUMU = { lat: -0.1, lng: 34.75 };

test.each([
  ['Oginga Odinga Street', KISUMU, 'Kisumu'],
  ['Biashara Street, Nakuru', KISUMU, 'Nakuru'],
  ['Mombasa Road', { lat: -1.33, lng: 36.87 }, 'Nairobi'],
  ['Moi Avenue', {}, ''],
  ['Beside the lake', { lat: 3.5, lng: 36 }, ''],
])('%s at %j is in %s', (address, pin, town) => {
  expect(townOf(address, pin)).toBe(town);
});
