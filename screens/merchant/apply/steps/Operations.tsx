/*
 * Asks when the business is open, how customers get their orders and how much time it needs to
 * prepare them. The step has no logic of its own: the caller holds the answers, and field links
 * each widget to one of them.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Check } from '@/screens/merchant/apply/widgets/Check';
import { Field } from '@/screens/merchant/apply/widgets/Field';
import { Label } from '@/screens/merchant/apply/widgets/Label';
import { OpeningHours } from '@/screens/merchant/apply/widgets/OpeningHours';
import { Problem } from '@/screens/merchant/apply/widgets/Problem';
import { Toggle } from '@/screens/merchant/apply/widgets/Toggle';
import { space, type } from '@/theme/tokens';
import type { StepProps } from './step';

/**
 * Pickup and delivery are separate answers, so both can be ticked. A problem with the pair belongs
 * to neither, so it comes from a question of its own, fulfilment.
 */
export function Operations({ field }: StepProps) {
  // Both times are in minutes with no decimal places, and 30 is the usual value of each.
  return (
    <>
      <OpeningHours {...field('hours')} />
      <Field
        label="Special hours (holidays)"
        placeholder="e.g. Closed on public holidays"
        {...field('special_hours')}
      />
      <Label text="How customers get their orders *" />
      <Check label="Pickup from my shop" {...field('fulfil_pickup')} />
      <Check label="Delivery" {...field('fulfil_delivery')} />
      <Problem {...field('fulfilment')} />
      <View style={styles.pair}>
        <Field
          label="Preparation time (min)"
          usualValue={30}
          places={0}
          style={styles.half}
          {...field('prep_minutes')}
        />
        <Field
          label="Stop orders before closing (min)"
          usualValue={30}
          places={0}
          style={styles.half}
          {...field('cutoff_minutes')}
        />
      </View>
      <Toggle label="Pause orders automatically when closed" {...field('auto_pause')} />
      <Text style={styles.tip}>
        Keep your hours accurate: customers plan their pickup around them.
      </Text>
    </>
  );
}

/**
 * Each half takes an equal share of the row, whatever the length of its label.
 */
const styles = StyleSheet.create({
  // Keeps both fields in line when one of their labels needs two lines.
  pair: { flexDirection: 'row', alignItems: 'flex-end', gap: space.md },
  half: { flex: 1 },
  tip: { ...type.small, marginTop: space.md, lineHeight: 19 },
});
