/*
 * Checks the country table and the clean-up of typed phone numbers, which runs through
 * `nationalNumberOf` and then `groupDigits`.
 */
import { COUNTRIES, type Country, flagOf, groupDigits, KENYA, nationalNumberOf } from './countries';

const byName = (name: string) => COUNTRIES.find((country) => country.name === name) as Country;

it('has complete data for every country', () => {
  expect(COUNTRIES).toHaveLength(81);
  // A row that doesn't fit the pattern gets an empty name and `NaN` digits, and this filter
  // catches both.
  expect(COUNTRIES.filter(({ name, digitCount }) => !name || !digitCount)).toEqual([]);
  expect(new Set(COUNTRIES.map(({ iso }) => iso)).size).toBe(81);
  expect(flagOf(KENYA)).toBe('🇰🇪');
  expect(byName('Central African Republic')).toMatchObject({
    iso: 'CF',
    code: '236',
    digitCount: 8,
  });
});

// "+254 0712 345 678" has 13 digits: dropping 254 leaves 10, dropping the zero leaves the 9 that
// Kenya needs.
it.each([
  ['Kenya', '0712 345 678', '712 345 678'],
  ['Kenya', '+254 712 345 678', '712 345 678'],
  ['Kenya', '00254712345678', '712 345 678'],
  ['Kenya', '+254 0712 345 678', '712 345 678'],
  ['Kenya', '7123456789', '712 345 678'],
  ['Ivory Coast', '0712345678', '071 234 5678'],
  ['Congo', '+242 06 612 3456', '066 123 456'],
  ['Liberia', '7712345', '771 234 5'],
  ['Indonesia', '81234567890', '812 345 67890'],
  ['Kenya', '7123', '712 3'],
])('%s: writes %s as %s', (name, typed, number) => {
  expect(groupDigits(nationalNumberOf(typed, byName(name)))).toBe(number);
});
