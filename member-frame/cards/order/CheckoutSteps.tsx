/*
 * Draws three numbered dots joined by lines, entirely from `step`. Dots before the current step
 * show a tick, the current one shows its number on green, and later ones stay plain. Screen
 * readers get the whole row as one image with a single label instead of separate texts.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, space } from '@/theme/tokens';

interface CheckoutStepsProps {
  /** From 1 to 3. Higher if all steps are done. */
  step: number;
  /** The name of the first step. */
  firstLabel?: 'Pickup' | 'Delivery';
}

export function CheckoutSteps({ step, firstLabel = 'Pickup' }: CheckoutStepsProps) {
  const labels = [firstLabel, 'Payment', 'Confirm'];
  // Step 2 gives `labels[1]`, which is read as 'Step 2 of 3: Payment'. Step 4 is past the end and
  // gives undefined, which switches the label to 'All steps complete'.
  const currentLabel = labels[step - 1];
  return (
    <View
      accessible
      role="img"
      aria-label={currentLabel ? `Step ${step} of 3: ${currentLabel}` : 'All steps complete'}
      style={styles.steps}
    >
      {labels.map((label, index) => {
        const number = index + 1;
        // Includes the current step. At step 2, dots 1 and 2 are green, but only dot 1 passes the
        // stricter `number < step` and gets the tick.
        const isReached = number <= step;
        return (
          <View key={label} style={styles.step}>
            {index > 0 && <View style={[styles.line, isReached && styles.reachedLine]} />}
            <View style={[styles.dot, isReached && styles.reached]}>
              {number < step ? (
                <Icon name="checkmark" size={15} color={c.white} />
              ) : (
                <Text allowFontScaling={false} style={[styles.number, isReached && styles.onGreen]}>
                  {number}
                </Text>
              )}
            </View>
            <Text numberOfLines={1} style={[styles.label, isReached && styles.reachedLabel]}>
              {label}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

/**
 * The line between two dots depends on this size: a top of 12 centres its height of 2 on the dot,
 * and side margins of 13 stop it at the edges of both dots.
 */
const DOT = 26;

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', marginBottom: space.lg },
  step: { flex: 1, alignItems: 'center', gap: space.xs },
  line: {
    position: 'absolute',
    top: DOT / 2 - 1,
    left: '-50%',
    right: '50%',
    height: 2,
    marginHorizontal: DOT / 2,
    backgroundColor: c.border,
  },
  reachedLine: { backgroundColor: c.green },
  dot: {
    width: DOT,
    height: DOT,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: c.border,
    borderRadius: DOT / 2,
    backgroundColor: c.white,
  },
  reached: { borderColor: c.green, backgroundColor: c.green },
  number: { fontSize: 13, fontWeight: '700', color: c.muted },
  onGreen: { color: c.white },
  label: { fontSize: 13, color: c.muted },
  reachedLabel: { fontWeight: '700', color: c.text },
});
