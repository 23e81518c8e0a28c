import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

export type IconName = ComponentProps<typeof Ionicons>['name'];

/** Returns the name of an icon that came from the server, if the font has that icon. */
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

/** An icon. Screen readers skip it, as the control around it has the label. */
export function Icon(props: IconProps) {
  return <Ionicons aria-hidden importantForAccessibility="no" {...props} />;
}
