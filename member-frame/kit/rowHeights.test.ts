import { RowHeights } from './rowHeights';

test('finds the row that the member left in a changed list, even if some rows were never rendered', () => {
  const rowHeights = new RowHeights();
  const filtered = ['b', 'd', 'f'];
  // The header is 100 high.
  rowHeights.setHeight('b', 0, { y: 100, height: 40 });
  rowHeights.setHeight('d', 1, { y: 140, height: 80 });
  rowHeights.setKeys(filtered);
  const unfiltered = ['a', 'b', 'c', 'd'];
  // 10 below the top of "d". "a" and "c" count with the average height of the others, 60.
  expect(rowHeights.newOffsetOf(150, unfiltered)).toBe(100 + 60 + 40 + 60 + 10);
  expect(rowHeights.newOffsetOf(150, filtered)).toBe(150);
  expect(rowHeights.newOffsetOf(50, unfiltered)).toBe(50);
  expect(rowHeights.newOffsetOf(150, ['a'])).toBe(150);
});
