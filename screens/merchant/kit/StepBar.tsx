/*
 * Draws the progress of a three-step form as text and a bar, grouped into one element for screen
 * readers.
 */
import { StyleSheet, Text, View } from 'react-native';
import { c, radius, type } from '@/theme/tokens';

/** Shows which step of the listing form is open. */
export function StepBar({ step, label }: { step: 1 | 2 | 3; label: string }) {
  return (
    <View accessible aria-label={`Step ${step} of 3, ${label}`} style={styles.row}>
      <Text style={type.small}>{`Step ${step} of 3`}</Text>
      <View style={styles.track}>
        <View style={[styles.bar, { flex: step }]} />
        <View style={{ flex: 3 - step }} />
      </View>
      <Text style={type.small}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  track: {
    flexDirection: 'row',
    flexGrow: 1,
    minWidth: 60,
    height: 6,
    overflow: 'hidden',
    borderRadius: radius.pill,
    backgroundColor: c.border,
  },
  bar: { borderRadius: radius.pill, backgroundColor: c.green },
});
