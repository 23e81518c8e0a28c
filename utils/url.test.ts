/*
 * Checks how a typed address gets its scheme, which host a link shows, and when that host counts
 * as part of a site.
 */
import { leadsTo, siteOf, withScheme } from './url';

// Only a dotted name at the start gets a scheme, so a ":" or "@" right after the first word leaves
// the text alone.
test.each([
  ['tiktok.com/@atieno/video/7', 'https://tiktok.com/@atieno/video/7'],
  [' drive.google.com ', 'https://drive.google.com'],
  ['http://a.example/1', 'http://a.example/1'],
  ['javascript:alert(1)', 'javascript:alert(1)'],
  ['my drive', 'my drive'],
  ['atieno@mail.example', 'atieno@mail.example'],
  ['', ''],
])('the address "%s" is read as "%s"', (input, address) => {
  expect(withScheme(input)).toBe(address);
});

// The long host has 88 characters and keeps the last 32: 19 times "a" and the 13 of
// ".evil.example".
test.each([
  ['https://Brivano-Plus.example:8443/login?x=tiktok.com', 'brivano-plus.example'],
  ['https://www.tiktok.com@evil.example/', 'evil.example'],
  ['https://evil.example:00000000000000000000000000000000000000443/', 'evil.example'],
  // The "о" is Cyrillic. The other two characters are invisible.
  ['https://tikt\u043ek.com', 'tikt?k.com'],
  ['https://evil\u200b.example\ud800', 'evil?.example?'],
  [`https://www.tiktok.com.${'a'.repeat(60)}.evil.example/`, `…${'a'.repeat(19)}.evil.example`],
  ['community-event?id=4', undefined],
  ['javascript://evil.example', undefined],
  ['https:///evil.example', undefined],
])('%s leads to the site %s', (address, site) => {
  expect(siteOf(address)).toBe(site);
});

// Both names get a leading dot, so ".nottiktok.com" doesn't end with ".tiktok.com".
test.each([
  ['https://tiktok.com/@atieno', true],
  ['https://vm.tiktok.com:443/x', true],
  ['https://nottiktok.com', false],
  ['https://tiktok.com.evil.example', false],
  ['https://evil.example/tiktok.com', false],
])('whether %s leads to tiktok.com: %s', (address, isTikTok) => {
  expect(leadsTo('tiktok.com', address)).toBe(isTikTok);
});
