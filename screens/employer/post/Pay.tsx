/*
 * Collects the tier, pay, number of workers and category of a task. The values live in the shared
 * form, and the chosen tier decides which pay is accepted and what the placeholder and error say.
 * Continuing is possible once isPriced accepts the values together.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button, pressedState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { colors, mintType } from '@/theme/colors';
import { tintOf } from '@/theme/palettes';
import { amountIn } from '@/utils/typed';
import type { StepProps } from './Describe';
import { isPayInRange, isPriced, POST_TASK_TIERS, tierOf } from './form';
import { StepHeading } from './StepHeading';

interface PayProps extends StepProps {
  /**
   * Supplied by the caller; each name becomes both the key and the label of a chip, so names must
   * not repeat.
   */
  categories: readonly string[];
}

export function Pay({ form, categories, onNext }: PayProps) {
  const { values } = form;
  // Falls back to the Starter tier for an unknown key, so one tier is highlighted in every case.
  const tier = tierOf(values);
  // Pay that isn't above 0 raises no error, so an untouched field stays quiet, though the button
  // remains disabled. In the Starter tier, 3 is reported and 5 is accepted.
  const isOutOfRange = amountIn(values.pay) > 0 && !isPayInRange(values);
  // Pay is checked against the new limits as soon as the tier changes: 50 suits Starter but is too
  // low for Skilled. The error prop follows the spread of the form's props, so it takes precedence
  // over an error among them, even when it is undefined.
  return (
    <>
      <StepHeading
        title="Set pay and requirements"
        text="Choose the tier, set the pay rate, and how many people you need."
      />
      <Text style={styles.label}>Task tier</Text>
      <View style={styles.tiers}>
        {POST_TASK_TIERS.map(({ key, label, range, color }) => {
          // Compares with the resolved tier, not the raw form value, so the highlight agrees with
          // the limits in use.
          const isChosen = key === tier.key;
          const selectedStyle = { borderColor: color, backgroundColor: tintOf(color) };
          return (
            <Pressable
              key={key}
              role="button"
              {...pressedState(isChosen)}
              onPress={() => form.change({ tier: key })}
              style={[styles.tier, isChosen && selectedStyle]}
            >
              <Text style={[styles.tierName, isChosen && { color }]}>{label}</Text>
              <Text style={styles.range}>{range}</Text>
            </Pressable>
          );
        })}
      </View>
      <AmountField
        label="Pay per completion ($)"
        prefix="$"
        maxDecimals={2}
        placeholder={`${tier.min} - ${tier.max}`}
        {...form.text('pay')}
        error={
          isOutOfRange
            ? `${tier.label} tier requires pay between $${tier.min} and $${tier.max}`
            : undefined
        }
      />
      <AmountField
        label="Number of workers needed"
        placeholder="e.g. 10"
        {...form.text('workers')}
      />
      {tier.key === 'L0' && (
        <Text style={styles.range}>One worker can do the task more than once.</Text>
      )}
      <Text style={[styles.label, styles.apart]}>Category</Text>
      <Chips
        options={categories.map((name) => ({ key: name, label: name }))}
        {...form.field('category')}
      />
      <Button
        title="Continue"
        disabled={!isPriced(values)}
        onPress={onNext}
        style={styles.button}
      />
    </>
  );
}

const styles = StyleSheet.create({
  label: { marginBottom: 8, fontSize: 14, fontWeight: '700', color: colors.text2 },
  apart: { marginTop: 18 },
  tiers: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tier: {
    flexGrow: 1,
    flexBasis: '40%',
    minHeight: 64,
    justifyContent: 'center',
    gap: 2,
    padding: 12,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: 12,
    backgroundColor: colors.bg1,
  },
  tierName: mintType.name,
  range: { fontSize: 13, color: colors.text2 },
  button: { marginTop: 12 },
});
