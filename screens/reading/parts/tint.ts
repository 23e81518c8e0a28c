import { colors } from '../../../theme/colors';
import { type Hex, readable } from '../../../theme/palettes';

const HEX = /^#[\da-f]{6}$/i;

/** A colour that came from the server, or the green of the mint pages. */
export const colorOf = (sent: string): Hex => (HEX.test(sent) ? (sent as Hex) : colors.green);

/** A badge in a colour of its own. */
export const badgeIn = (color: Hex, fill = '18', rim = '44') => ({
  color: readable(color),
  borderColor: `${color}${rim}`,
  backgroundColor: `${color}${fill}`,
});
