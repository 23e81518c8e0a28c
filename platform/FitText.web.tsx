import { Text, type TextStyle, View, type ViewStyle } from 'react-native';
import type { FitTextProps } from './types';

/** The average width of a bold letter, relative to its font size. */
const LETTER_WIDTH = 0.62;

const container = { containerType: 'inline-size', alignSelf: 'stretch' } as ViewStyle;

/** The browser calculates the font size from the available width. */
export function FitText({ children, size, maxLines = 1, style, ...rest }: FitTextProps) {
  const unbrokenParts = maxLines === 1 ? [String(children)] : String(children).split(/\s+/);
  const maxLength = Math.max(1, ...unbrokenParts.map(({ length }) => length));
  const fontSize = `clamp(${size / 2}px, ${100 / (LETTER_WIDTH * maxLength)}cqw, ${size}px)`;
  return (
    <View style={container}>
      <Text
        {...rest}
        numberOfLines={maxLines}
        style={[style, { fontSize } as unknown as TextStyle]}
      >
        {children}
      </Text>
    </View>
  );
}
