import { colors } from '@/theme/colors';
import { type HexColor, readableInk } from '@/theme/palettes';

const HEX = /^#[\da-f]{6}$/i;

/** Returns the server's colour, or the green of the mint pages if it isn't valid. */
export const colorOf = (color: string): HexColor =>
  HEX.test(color) ? (color as HexColor) : colors.green;

/** Returns the style of a badge in this colour. */
export const badgeIn = (color: HexColor, fillAlpha = '18', rimAlpha = '44') => ({
  color: readableInk(color),
  borderColor: `${color}${rimAlpha}`,
  backgroundColor: `${color}${fillAlpha}`,
});
