/*
 * Draws a row of numbered dots joined by lines to show how far a process has come. It keeps no
 * state; the look follows from the two numbers passed in.
 */
import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';

interface StepDotsProps {
  /**
   * Counts from 1, not from 0.
   */
  step: number;
  total: number;
}

export function StepDots({ step, total }: StepDotsProps) {
  // A total of 4 gives 1, 2, 3, 4.
  const steps = Array.from({ length: total }, (_, index) => index + 1);
  // At step 3 of 4, dots 1 and 2 show ticks, dot 3 is filled but keeps its number, and dot 4 stays
  // grey. Each line belongs to the dot after it, so the first dot has none.
  return (
    <View aria-hidden style={styles.steps}>
      {steps.map((number) => (
        <Fragment key={number}>
          {number > 1 && <View style={[styles.line, number <= step && styles.done]} />}
          <View style={[styles.dot, number <= step && styles.done]}>
            <Text allowFontScaling={false} style={[styles.sign, number <= step && styles.doneSign]}>
              {number < step ? '✓' : number}
            </Text>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', alignItems: 'center', marginBottom: 20 },
  line: { flex: 1, height: 2, backgroundColor: colors.border },
  dot: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: colors.bg3,
  },
  done: { backgroundColor: colors.btnBg },
  sign: { fontSize: 13, fontWeight: '700', color: colors.text3 },
  doneSign: { color: colors.btnInk },
});
