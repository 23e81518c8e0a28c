/*
 * Lays out a label and its value on one line behind a coloured dot, with the colour supplied by
 * the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';

interface DottedRowProps {
  label: string;
  value: string;
  /** The colour of the dot and the value. */
  color: string;
}

/** Shows one of the member's balances. */
export function DottedRow({ label, value, color }: DottedRowProps) {
  // The row is a single element for screen readers, which read the label and the value together
  // instead of as two separate texts.
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.row}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, { color }]}>{value}</Text>
    </View>
  );
}

/**
 * The label takes the free width, which pushes the value to the right edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 9 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  label: { flex: 1, fontSize: 15, color: colors.text1 },
  value: { fontSize: 16, fontWeight: '800' },
});
