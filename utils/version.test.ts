/*
 * Checks that versions compare by number, not as text: 91 comes before 100.
 */
import { compareVer } from './version';

test.each([
  ['1.20.91', '1.20.100', -1],
  ['1.21.0', '1.20.91', 1],
  ['1.20.91', '1.20.91.7', 0],
  ['1.20', '1.20.0', 0],
  ['1.x.3', '1.0.3', 0],
])('%s against %s is %d', (a, b, order) => {
  expect(compareVer(a, b)).toBe(order);
});
