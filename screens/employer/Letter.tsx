/*
 * Draws the first letter of a name in a circle, hidden from screen readers.
 */
import { StyleSheet, Text } from 'react-native';
import { colors } from '@/theme/colors';

/** Shown instead of a photo for an invented person. */
export function Letter({ name }: { name: string }) {
  // An empty name leaves the circle blank, as charAt doesn't throw.
  return (
    <Text aria-hidden allowFontScaling={false} style={styles.letter}>
      {name.charAt(0)}
    </Text>
  );
}

/**
 * Half of 44 as the radius makes the circle.
 */
const styles = StyleSheet.create({
  letter: {
    width: 44,
    height: 44,
    borderRadius: 22,
    overflow: 'hidden',
    fontSize: 18,
    lineHeight: 44,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.bg3,
  },
});
