import { Text } from 'react-native';
import type { FitTextProps } from './types';

/** One line that gets smaller, down to half, before it is cut. */
export function FitText({ children, size, style }: FitTextProps) {
  return (
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.5}
      style={[style, { fontSize: size }]}
    >
      {children}
    </Text>
  );
}
