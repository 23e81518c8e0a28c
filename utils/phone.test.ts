/*
 * Covers the path of a phone number: `numberIn` takes it from a pasted text, `kenyanPhone` turns
 * it into "254" and nine digits, and `localPhone` shows it with spaces. Input that doesn't fit
 * gives `undefined` in `kenyanPhone`, but comes back unchanged from `localPhone`.
 */
import { kenyanPhone, localPhone, numberIn } from './phone';

test.each([
  '0712345678',
  '712345678',
  '0712 345 678',
  '+254712345678',
  '+254 (0)712-345-678',
  '00254712345678',
  '254712345678',
])('%s is read as the same number', (text) => {
  expect(kenyanPhone(text)).toBe('254712345678');
});

test.each(['', '07123456789', '071234567', '0812345678', '+255712345678', '0712345678a'])(
  '"%s" isn’t a Kenyan mobile number',
  (text) => {
    expect(kenyanPhone(text)).toBeUndefined();
  },
);

test('accepts the newer numbers that begin with 01', () => {
  expect(kenyanPhone('0110345678')).toBe('254110345678');
});

test.each([
  ['0712 345 678', '0712 345 678'],
  ['0712 ', '0712 '],
  ['My new number is 0712 345 678, from 1 May', '0712 345 678'],
  ['M-Pesa: +254 712-345-678', '+254 712-345-678'],
  ['none', ''],
])('if "%s" is pasted into a phone field, the field takes "%s"', (pasted, fieldText) => {
  // "0712 " keeps its space, as a text without other characters is returned before the trimming.
  expect(numberIn(pasted)).toBe(fieldText);
});

test.each([
  ['+254712345678', '0712 345 678'],
  ['0712-345678', '0712 345 678'],
  ['712345678', '0712 345 678'],
  ['7123 45 6789', '7123 45 6789'],
  ['+255 712 345 678', '+255 712 345 678'],
  ['', ''],
])('"%s" is shown as "%s"', (phone, localNumber) => {
  expect(localPhone(phone)).toBe(localNumber);
});
