import { StyleSheet, View, type ViewProps } from 'react-native';
import { c } from '@/theme/tokens';

interface DiscProps extends ViewProps {
  size: number;
  background?: string;
  /** The corner radius, for a square instead of a circle. */
  radius?: number;
}

/** The round background of an icon, an emoji or a number. */
export function Disc({
  size,
  background = c.greenSoft,
  radius = size / 2,
  style,
  ...view
}: DiscProps) {
  const shape = { width: size, height: size, borderRadius: radius, backgroundColor: background };
  return <View {...view} style={[styles.disc, shape, style]} />;
}

const styles = StyleSheet.create({ disc: { alignItems: 'center', justifyContent: 'center' } });
