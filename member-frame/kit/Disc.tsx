import { StyleSheet, View, type ViewProps } from 'react-native';
import { c } from '../../theme/tokens';

interface DiscProps extends ViewProps {
  size: number;
  ground?: string;
  /** The corner radius, for a square instead of a circle. */
  corner?: number;
}

/** The round background of an icon, an emoji or a number. */
export function Disc({ size, ground = c.greenSoft, corner = size / 2, style, ...view }: DiscProps) {
  const shape = { width: size, height: size, borderRadius: corner, backgroundColor: ground };
  return <View {...view} style={[styles.disc, shape, style]} />;
}

const styles = StyleSheet.create({ disc: { alignItems: 'center', justifyContent: 'center' } });
