import { Text, type TextStyle, View, type ViewStyle } from 'react-native';
import type { FitTextProps } from './types';

/** How wide a bold figure is on average, in parts of its size. */
const WIDTH = 0.58;

const measured = { containerType: 'inline-size' } as ViewStyle;

/** The browser works out the size from the room there is. */
export function FitText({ children, size, style }: FitTextProps) {
  const share = 100 / (WIDTH * Math.max(1, String(children).length));
  const fontSize = `clamp(${size / 2}px, ${share}cqw, ${size}px)`;
  return (
    <View style={measured}>
      <Text numberOfLines={1} style={[style, { fontSize } as unknown as TextStyle]}>
        {children}
      </Text>
    </View>
  );
}
