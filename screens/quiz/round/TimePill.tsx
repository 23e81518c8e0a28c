/*
 * Draws a text as a small rounded timer label in one of two colour pairs; counting and the choice
 * of `isLate` are left to the caller, such as `Clock`.
 */
import { StyleSheet, Text } from 'react-native';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';

/** The time left for a question, red in the last seconds. */
export function TimePill({ text, isLate }: { text: string; isLate: boolean }) {
  return (
    <Text role="timer" style={[styles.pill, isLate && styles.late]}>
      {text}
    </Text>
  );
}

/**
 * The minimum width keeps the pill from shrinking when a short text loses a digit.
 */
const styles = StyleSheet.create({
  pill: {
    minWidth: 52,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 15,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.bg3,
  },
  late: { color: colors.red, backgroundColor: colors.redBg },
});
