/*
 * Shows labels as a wrapping row of chips, with a last chip such as +3 if there are more. Labels
 * must differ, as they are the keys.
 */
import { StyleSheet, Text, View } from 'react-native';
import { c, space } from '@/theme/tokens';

interface ChipsProps {
  labels: readonly string[];
  /** How many more interests there are. */
  moreCount?: number;
}

/** A list of interests that can't be changed. */
export function Chips({ labels, moreCount = 0 }: ChipsProps) {
  // Without labels nothing is drawn, not even the chip for `moreCount`.
  if (labels.length === 0) return null;
  return (
    <View style={styles.chips}>
      {labels.map((label) => (
        <Text key={label} style={styles.chip}>
          {label}
        </Text>
      ))}
      {moreCount > 0 && <Text style={styles.chip}>{`+${moreCount}`}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  chip: {
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: 7,
    borderRadius: 16,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '600',
    color: c.greenDark,
    backgroundColor: c.greenSoft,
  },
});
