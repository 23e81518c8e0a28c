/*
 * Draws a two-part diamond in a single colour at a chosen width.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { Path, Svg } from '@/platform/Svg';
import { c } from '@/theme/tokens';

/**
 * Ends at y 160, while the lower part begins at 192, which leaves an open band between them.
 */
const CROWN =
  'M90.5 0H170.3L101.1 160H0ZM218.5 0H357.5L426.7 160H149.3ZM405.7 0H485.5L576 160H474.9Z';
const PAVILION =
  'M0 192H100.7L219 444.5Q224 455 215 444.5ZM148.2 192H427.8L295 503.6Q288 520 281 503.6ZM475.3 192H576L361 444.5Q352 455 357 444.5Z';

interface GemProps {
  size?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/** The diamond beside every amount of diamonds. */
export function Gem({ size = 14, color = c.green, style }: GemProps) {
  // The height follows the 576 by 512 box: a width of 18 gives 16.
  return (
    <Svg
      width={size}
      height={(size * 8) / 9}
      viewBox="0 0 576 512"
      style={[{ alignSelf: 'center' }, style]}
    >
      <Path d={CROWN} fill={color} />
      <Path d={PAVILION} fill={color} />
    </Svg>
  );
}

export default Gem;
