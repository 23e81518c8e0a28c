/*
 * Shows an error text with a "Try again" beside it, in a live region so that screen readers
 * announce it. It keeps no state: the parent removes it once a retry works.
 */
import { StyleSheet, Text } from 'react-native';
import { LiveRegion } from '@/platform/LiveRegion';
import { Touch } from '@/platform/Touch';
import { radius, space } from '@/theme/tokens';
import { usePalette } from './palette';

/** One line that says that a part of the page couldn't be loaded. */
export function Problem({ text, onRetry }: { text: string; onRetry: () => void }) {
  const { bad, badSoft } = usePalette();
  const textStyle = [styles.text, { color: bad }];
  return (
    <LiveRegion urgent style={[styles.box, { backgroundColor: badSoft }]}>
      <Text style={[textStyle, styles.said]}>{text}</Text>
      <Touch role="button" hitSlop={12} onPress={onRetry}>
        <Text style={[textStyle, styles.retry]}>Try again</Text>
      </Touch>
    </LiveRegion>
  );
}

/**
 * The text takes the free width and wraps, while "Try again" keeps its own. At normal text size,
 * that link is 20 high, and its `hitSlop` of 12 above and below makes 44 to touch.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.sm,
  },
  text: { fontSize: 14, lineHeight: 20 },
  said: { flex: 1 },
  retry: { fontWeight: '700' },
});
