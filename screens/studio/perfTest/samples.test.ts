/*
 * Checks the frame counter and the grading with plain numbers as times and samples, so no clock or
 * screen is involved.
 */
import { averageOf, frameCounter, gradeOf, isTooSlow } from './samples';

test('counts all frames since the last sample, even if that is more than a second ago', () => {
  // The frame at 1,000 opens a new window, so the frames at 1,016 and 4,000 form one sample of 2.
  const countFrame = frameCounter(0);
  expect([400, 999, 1_000, 1_016, 4_000, 5_000].map(countFrame)).toEqual([
    undefined,
    undefined,
    3,
    undefined,
    2,
    1,
  ]);
});

// 19 and 20 average 19.5, which rounds up to 20 and earns an A.
test.each([
  [[60, 60, 59], 60, 'A', false],
  [[19, 20], 20, 'A', false],
  [[19, 19, 19, 19, 20, 20], 19, 'B', false],
  [[14, 14, 14, 14, 15, 14], 14, 'B', false],
  [[60, 60, 60, 60, 60, 14, 14, 14, 14, 14], 37, 'B', true],
  [[], 0, 'B', false],
])('%j has the average %d, the grade %s and ends early: %s', (samples, average, grade, endsEarly) =>
  expect([averageOf(samples), gradeOf(samples), isTooSlow(samples)]).toEqual([
    average,
    grade,
    endsEarly,
  ]),
);
