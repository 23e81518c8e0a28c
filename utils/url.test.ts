import { typedAddress } from './url';

test.each([
  ['tiktok.com/@atieno/video/7', 'https://tiktok.com/@atieno/video/7'],
  [' drive.google.com ', 'https://drive.google.com'],
  ['http://a.example/1', 'http://a.example/1'],
  ['javascript:alert(1)', 'javascript:alert(1)'],
  ['my drive', 'my drive'],
  ['atieno@mail.example', 'atieno@mail.example'],
  ['', ''],
])('the address "%s" is read as "%s"', (typed, read) => {
  expect(typedAddress(typed)).toBe(read);
});
