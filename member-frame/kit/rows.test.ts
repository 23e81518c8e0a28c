import { Rows } from './rows';

test('the row that was left is found again among others, also where some were never drawn', () => {
  const rows = new Rows();
  const filtered = ['b', 'd', 'f'];
  // Under a header of 100.
  rows.measured('b', 0, { y: 100, height: 40 });
  rows.measured('d', 1, { y: 140, height: 80 });
  rows.shown(filtered);
  const all = ['a', 'b', 'c', 'd'];
  // 10 into "d"; "a" and "c" are taken to be as high as the others, 60.
  expect(rows.follow(150, all)).toBe(100 + 60 + 40 + 60 + 10);
  expect(rows.follow(150, filtered)).toBe(150);
  expect(rows.follow(50, all)).toBe(50);
  expect(rows.follow(150, ['a'])).toBe(150);
});
