import font from '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Ionicons.ttf';
import glyphs from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/Ionicons.json';
import { type StyleProp, Text, type TextStyle } from 'react-native';

export type IconName = keyof typeof glyphs;

/** Returns the name of an icon that came from the server, if the font has that icon. */
export function iconNamed(name: unknown): IconName | undefined {
  return typeof name === 'string' && Object.hasOwn(glyphs, name) ? (name as IconName) : undefined;
}

interface IconProps {
  name: IconName;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

// Lets the browser load the font. The library would render every icon twice and measure it.
const face = document.createElement('style');
face.textContent = `@font-face{font-family:ionicons;src:url("${font}");font-display:block}`;
document.head.append(face);

/** An icon. Screen readers skip it, as the control around it has the label. */
export function Icon({ name, size = 12, color = 'black', style }: IconProps) {
  const shape: TextStyle = { fontFamily: 'ionicons', fontWeight: 'normal', fontStyle: 'normal' };
  return (
    <Text aria-hidden selectable={false} style={[{ fontSize: size, color }, style, shape]}>
      {String.fromCodePoint(glyphs[name])}
    </Text>
  );
}
