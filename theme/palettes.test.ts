/*
 * Checks that `readableInk` darkens light colours until they contrast with white, and keeps dark
 * ones.
 */
import { colors } from './colors';
import { readableInk } from './palettes';

test.each([
  ['gold', colors.gold],
  ['green', colors.green],
  ['coral', colors.coral],
  ['white', '#FFFFFF'],
] as const)('words in %s are dark enough to read', (_, color) => {
  const ink = readableInk(color);
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map(
    (index) => (Number.parseInt(ink.slice(index, index + 2), 16) / 255) ** 2.2,
  );
  // White's brightness is 1, hence 1.05; black ink would give 21.
  expect(1.05 / (0.2126 * red + 0.7152 * green + 0.0722 * blue + 0.05)).toBeGreaterThan(4.5);
});

test.each([colors.greenVal, colors.red])('%s stays as it is', (color) => {
  // `readableInk` writes its hex digits in lower case.
  expect(readableInk(color)).toBe(color.toLowerCase());
});
