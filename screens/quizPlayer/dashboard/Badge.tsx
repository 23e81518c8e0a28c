/*
 * Draws a badge's icon above its name, cut to the number of lines that the caller allows.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DashboardBadge } from '@/member-frame/data/dashboard';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';

/** A badge as a tile, for a row or a grid of three. */
export function Badge({ badge, maxLines }: { badge: DashboardBadge; maxLines: number }) {
  // The tile is one element for screen readers and carries the whole name, even where the visible
  // text is cut.
  return (
    <View accessible aria-label={badge.name} style={styles.tile}>
      <Text allowFontScaling={false} style={styles.icon}>
        {badge.icon}
      </Text>
      <Text numberOfLines={maxLines} style={styles.name}>
        {badge.name}
      </Text>
    </View>
  );
}

/**
 * Tiles start at 96 and grow to 120 at most. With gaps of 10, three need 308, so they fit in a
 * width of 320, and a fourth wraps.
 */
const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    flexBasis: 96,
    maxWidth: 120,
    alignItems: 'center',
    gap: 4,
    padding: 10,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  icon: { fontSize: 28 },
  name: { fontSize: 12, fontWeight: '600', textAlign: 'center', color: colors.text1 },
});
