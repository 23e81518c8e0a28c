import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

export type IconName = ComponentProps<typeof Ionicons>['name'];

/** A name that came from outside, if the font has such a glyph. */
export function iconNamed(name: unknown): IconName | undefined {
  const isKnown = typeof name === 'string' && Object.hasOwn(Ionicons.glyphMap, name);
  return isKnown ? (name as IconName) : undefined;
}

interface IconProps {
  name: IconName;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

/** A glyph of the icon font. It is decoration: the control around it carries the words. */
export function Icon(props: IconProps) {
  return <Ionicons aria-hidden importantForAccessibility="no" {...props} />;
}
