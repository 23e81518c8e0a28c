import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

export type IconName = ComponentProps<typeof Ionicons>['name'];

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
