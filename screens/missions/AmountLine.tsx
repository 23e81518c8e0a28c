/*
 * Draws a label and an amount at opposite ends of one row, which a screen reader reads as a single
 * phrase. A total gets a line above it and stronger text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { c, space, type } from '@/theme/tokens';

interface AmountLineProps {
  label: string;
  /**
   * Shown and read aloud as given, so the caller formats it.
   */
  amount: string;
  /** The line shows the total. */
  isTotal?: boolean;
}

/** Shows one amount in the summary of a mission's money. */
export function AmountLine({ label, amount, isTotal }: AmountLineProps) {
  return (
    <View
      accessible
      aria-label={`${label}: ${amount}`}
      style={[styles.line, isTotal && styles.ruled]}
    >
      <Text style={[type.body, styles.label, isTotal && styles.bold]}>{label}</Text>
      <Text style={[styles.amount, isTotal && styles.result]}>{amount}</Text>
    </View>
  );
}

/**
 * In a total, `paddingTop` replaces the upper 7 of `paddingVertical` with 12, and the lower 7
 * stays.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 7 },
  ruled: { marginTop: 5, paddingTop: 12, borderTopWidth: 1, borderTopColor: c.border },
  label: { flex: 1 },
  bold: { fontWeight: '700' },
  amount: { fontSize: 15, fontWeight: '600', color: c.text },
  result: { fontSize: 18, fontWeight: '800', color: c.green },
});
