import { Text } from 'react-native';
import type { FitTextProps } from './types';

/** A longer word may break: on one line it would be too small to read. */
const LONG = 16;

/** Gets smaller before it is cut or one of its words breaks. */
export function FitText({ children, size, lines = 1, style, ...rest }: FitTextProps) {
  // A broken word takes a line more than there are words.
  const words = String(children).split(/\s+/);
  const most = words.reduce((sum, word) => sum + Math.ceil(word.length / LONG), 0);
  return (
    <Text
      {...rest}
      numberOfLines={Math.min(lines, most)}
      adjustsFontSizeToFit
      minimumFontScale={0.5}
      style={[style, { fontSize: size }]}
    >
      {children}
    </Text>
  );
}
