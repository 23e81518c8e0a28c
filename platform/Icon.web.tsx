import font from '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Ionicons.ttf';
import glyphs from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/Ionicons.json';
import { type StyleProp, Text, type TextStyle } from 'react-native';

export type IconName = keyof typeof glyphs;

/** A name that came from outside, if the font has such a glyph. */
export function iconNamed(name: unknown): IconName | undefined {
  return typeof name === 'string' && Object.hasOwn(glyphs, name) ? (name as IconName) : undefined;
}

interface IconProps {
  name: IconName;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

// The browser loads the font by itself; the library would draw every icon twice and measure it.
const face = document.createElement('style');
face.textContent = `@font-face{font-family:ionicons;src:url("${font}");font-display:block}`;
document.head.append(face);

/** A glyph of the icon font. It is decoration: the control around it carries the words. */
export function Icon({ name, size = 12, color = 'black', style }: IconProps) {
  const shape: TextStyle = { fontFamily: 'ionicons', fontWeight: 'normal', fontStyle: 'normal' };
  return (
    <Text aria-hidden selectable={false} style={[{ fontSize: size, color }, style, shape]}>
      {String.fromCodePoint(glyphs[name])}
    </Text>
  );
}
