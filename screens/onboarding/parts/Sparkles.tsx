/*
 * Draws a small decoration from three rotated bars and hides it from screen readers on both
 * platforms.
 */
import { StyleSheet, View } from 'react-native';
import { c } from '@/theme/tokens';

/** Three short strokes that fan out above the wordmark. */
export function Sparkles() {
  return (
    <View style={styles.mark} aria-hidden importantForAccessibility="no-hide-descendants">
      <View style={[styles.stroke, styles.left]} />
      <View style={[styles.stroke, styles.middle]} />
      <View style={[styles.stroke, styles.right]} />
    </View>
  );
}

/**
 * The middle stroke fills the full height, 11 plus a margin of 2 making 13, and so rises above the
 * outer two.
 */
const styles = StyleSheet.create({
  mark: { flexDirection: 'row', alignItems: 'flex-end', gap: 4, height: 13, marginLeft: 2 },
  stroke: { width: 3, height: 8, borderRadius: 2, backgroundColor: c.green },
  left: { transform: [{ rotate: '-28deg' }] },
  middle: { height: 11, marginBottom: 2 },
  right: { transform: [{ rotate: '28deg' }] },
});
