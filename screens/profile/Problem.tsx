/*
 * Draws a red box with a text and a button that calls `onRetry`. It keeps no state, so the box
 * stays until its parent stops rendering it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Touch } from '../../platform/Touch';
import { c, radius, space } from '../../theme/tokens';

/** Says above a page what could not be loaded, and offers to try again. */
export function Problem({ text, onRetry }: { text: string; onRetry: () => void }) {
  return (
    <View role="alert" style={styles.box}>
      <Text style={styles.text}>{text}</Text>
      <Touch role="button" hitSlop={12} onPress={onRetry}>
        <Text style={[styles.text, styles.retry]}>Try again</Text>
      </Touch>
    </View>
  );
}

/**
 * `flexShrink` makes a long text wrap within the row instead of pushing the button out of it.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.sm,
    backgroundColor: c.redSoft,
  },
  text: { flexShrink: 1, fontSize: 14, lineHeight: 20, color: c.red },
  retry: { fontWeight: '700' },
});
