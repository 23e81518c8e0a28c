import { openAddress } from '@/platform/outside';
import { openOutside } from './openOutside';

jest.mock('@/platform/outside', () => ({ openAddress: jest.fn() }));

const mockOpen = jest.mocked(openAddress);

beforeEach(() => mockOpen.mockReset());

it.each([
  ['https://www.test/shop/3?a=b', 'https://www.test/shop/3?a=b'],
  ['https://www.test/@atieno', 'https://www.test/@atieno'],
  ['tel:+254 (0) 712-345 678', 'tel:+2540712345678'],
  ['tel:*544*1#', 'tel:5441'],
  ['mailto:help@example.com', 'mailto:help@example.com'],
  ['geo:0,0?q=Java%20House', 'geo:0,0?q=Java%20House'],
  ['whatsapp://send?text=Hi', 'whatsapp://send?text=Hi'],
])('opens %s', async (address, openedAddress) => {
  expect(await openOutside(address)).toBe(true);
  expect(mockOpen.mock.calls).toEqual([[openedAddress]]);
});

it.each([
  'javascript:alert(1)',
  'intent://scan/#Intent;scheme=zxing;end',
  'file:///data/data/app/secrets',
  'content://contacts',
  ' https://www.test',
  // These look like www.test, or like no web page, and open evil.example.
  'https://www.test%2Flogin@evil.example/',
  'https://www.test\\@evil.example/',
  'https://\\evil.example',
  'https://\nevil.example',
  'https://evil\t.example/',
  'https:',
  'www.test',
  'tel:',
  '',
])('refuses "%s"', async (address) => {
  expect(await openOutside(address)).toBe(false);
  expect(mockOpen).not.toHaveBeenCalled();
});
