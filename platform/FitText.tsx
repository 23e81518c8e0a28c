import { Text } from 'react-native';
import type { FitTextProps } from './types';

/** Longer words may break, as they would be too small to read on one line. */
const LONG_WORD = 16;

/** A text that gets smaller before it is cut off or one of its words breaks. */
export function FitText({ children, size, maxLines = 1, style, ...rest }: FitTextProps) {
  // A word can only break if there are more lines than words.
  const words = String(children).split(/\s+/);
  const lineCount = words.reduce((sum, word) => sum + Math.ceil(word.length / LONG_WORD), 0);
  return (
    <Text
      {...rest}
      numberOfLines={Math.min(maxLines, lineCount)}
      adjustsFontSizeToFit
      minimumFontScale={0.5}
      style={[style, { fontSize: size }]}
    >
      {children}
    </Text>
  );
}
