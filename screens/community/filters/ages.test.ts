/*
 * Checks with tables of examples how a tap becomes a stop and how a stop changes the range.
 */
import { type Ages, moveNearerEnd, stopAt } from './ages';

// In the fourth row, 30 is 5 away from both ends, and the tie moves the youngest age.
test.each<[Ages, number, Ages]>([
  [[18, 40], 30, [18, 30]],
  [[18, 40], 25, [25, 40]],
  [[18, 40], 60, [18, 60]],
  [[25, 35], 30, [30, 35]],
  [[25, 35], 18, [18, 35]],
  [[25, 35], 35, [25, 35]],
])('changes %j after a tap on %d to %j', (ages, stop, newAges) => {
  expect(moveNearerEnd(ages, stop)).toEqual(newAges);
});

// 270 of 420 points is age 45, halfway between 40 and 50, and the tie keeps the lower stop.
// Positions outside the track count as its nearer edge.
test.each([
  [270, 420, 40],
  [271, 420, 50],
  [-9, 420, 18],
  [900, 420, 60],
  [100, 0, undefined],
])('a tap at %d of %d points selects the stop %p', (position, width, stop) => {
  expect(stopAt(position, width)).toBe(stop);
});
