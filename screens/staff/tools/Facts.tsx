/*
 * Lays out label and value pairs as centred columns that wrap, each read out as one item, such as
 * “Epics: 4”.
 */
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';

interface FactsProps {
  /**
   * The label is also the React key, so no two may be the same in one row. Without a colour, the
   * value takes `colors.text1`.
   */
  facts: readonly [label: string, value: string | number, color?: string][];
}

/** A few figures above their names in one row, or in two with large text. */
export function Facts({ facts }: FactsProps) {
  return (
    <View style={styles.facts}>
      {facts.map(([label, value, color = colors.text1]) => (
        <View key={label} accessible aria-label={`${label}: ${value}`} style={styles.fact}>
          <Text style={[styles.value, { color }]}>{value}</Text>
          <Text style={styles.label}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 8, marginBottom: 14 },
  fact: { flexGrow: 1, alignItems: 'center' },
  value: { fontSize: 19, fontWeight: '800' },
  label: { fontSize: 12, fontWeight: '600', color: colors.text2 },
});
