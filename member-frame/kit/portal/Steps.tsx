/*
 * Shows progress through a form as a count, a row of bars and the name of the step, all taken from
 * the props. Steps count from 1.
 */
import { StyleSheet, Text, View } from 'react-native';
import { c, space, type } from '@/theme/tokens';

interface StepsProps {
  step: number;
  total: number;
  label: string;
}

/** Shows how far the member is in a form with several steps. */
export function Steps({ step, total, label }: StepsProps) {
  // For step 2 of 4 this gives 1, 2, 3 and 4, and bars 1 and 2 are filled, so the current step
  // counts as reached. Step 0 would fill none.
  const steps = Array.from({ length: total }, (_, index) => index + 1);
  // The bars say nothing to a screen reader, so the group is one element with a single sentence.
  return (
    <View accessible aria-label={`Step ${step} of ${total}: ${label}`} style={styles.steps}>
      <Text style={[type.small, styles.count]}>{`${step} of ${total}`}</Text>
      <View style={styles.row}>
        {steps.map((stepNumber) => (
          <View key={stepNumber} style={[styles.bar, stepNumber <= step && styles.done]} />
        ))}
      </View>
      <Text style={[type.tiny, styles.label]}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  steps: { alignSelf: 'flex-end', alignItems: 'flex-end', gap: space.xs },
  count: { fontWeight: '700', color: c.text },
  row: { flexDirection: 'row', gap: 4 },
  bar: { width: 28, height: 5, borderRadius: 3, backgroundColor: c.border },
  done: { backgroundColor: c.green },
  label: { textAlign: 'right' },
});
