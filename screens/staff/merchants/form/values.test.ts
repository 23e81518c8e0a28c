/*
 * Tests the pure functions behind the merchant form: how phone numbers are written for the server,
 * which business fields are reported, and when the owner's part is complete.
 */
import { checkBusiness, isOwnerComplete, toE164, valuesOf } from './values';

test.each([
  ['0712 345 678', '+254712345678'],
  ['0110-345-678', '+254110345678'],
  ['712345678', '+254712345678'],
  ['254 712 345 678', '+254712345678'],
  ['+254 (712) 345-678', '+254712345678'],
  ['0812 345 678', '0812345678'],
  ['+255 712 345 678', '+255712345678'],
  ['', ''],
])('sends the phone number "%s" as "%s"', (phone, expected) => {
  expect(toE164(phone)).toBe(expected);
});

/**
 * Valid on purpose with latitude 0: the check asks whether there is a pin, not whether its numbers
 * are above zero.
 */
const VALID = {
  ...valuesOf(undefined),
  name: 'Duka',
  categoryId: 6,
  phone: '0712345678',
  pin: { lat: 0, lng: 36 },
};

test.each([
  [{}, []],
  [{ email: 'duka@example.co.ke ' }, []],
  [{ email: 'duka@example' }, ['email']],
  [{ email: 'du ka@example.com' }, ['email']],
  [{ email: 'duka@home@example.com' }, ['email']],
  [{ name: '  ', phone: '0812345678' }, ['name', 'phone']],
  [{ pin: undefined, categoryId: undefined }, ['categoryId', 'pin']],
])('for %j, reports problems with %j', (changes, fields) => {
  const problems = Object.entries(checkBusiness({ ...VALID, ...changes }));
  // `checkBusiness` returns an entry for each field it checks, with false where nothing is wrong,
  // so those are filtered out first.
  expect(problems.filter(([, problem]) => problem).map(([name]) => name)).toEqual(fields);
});

// The ID " 1234 " has six characters but four once trimmed, one fewer than needed.
test.each([
  [{}, true],
  [{ ownerId: ' 1234 ' }, false],
  [{ ownerPhone: '0812345678' }, false],
  [{ kra: undefined }, false],
])('for %j, the details of the owner are complete: %s', (changes, isComplete) => {
  const file = { name: 'kra.pdf' };
  const owner = { ownerName: 'Wanjiku', ownerPhone: '0712345678', ownerRole: 'owner' };
  const completeValues = { ...VALID, ...owner, ownerId: '12345', registration: file, kra: file };
  expect(isOwnerComplete({ ...completeValues, ...changes })).toBe(isComplete);
});
