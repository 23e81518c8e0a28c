/*
 * Asks where the business delivers, what it charges and the smallest order it accepts. Two answers
 * steer the form: the area mode decides between a list of areas and a distance, and the fee mode
 * decides which amounts Fee asks for. Until a mode is answered, the form shows the fields that fit
 * the usual choice.
 */
import { StyleSheet, View } from 'react-native';
import { PortalNotice } from '@/member-frame/kit/portal/PortalNotice';
import { Choices } from '@/screens/merchant/apply/widgets/Choices';
import { Field } from '@/screens/merchant/apply/widgets/Field';
import { space } from '@/theme/tokens';
import type { StepProps } from './step';

/**
 * The form below tests for "areas" by name and treats any other value, also a missing one, as a
 * distance. That agrees with the usual value "radius".
 */
const AREAS = [
  { key: 'radius', label: 'Within a distance of my shop' },
  { key: 'areas', label: 'To specific areas' },
];

/**
 * Fee compares these keys as literals, so a key has to be changed in both places.
 */
const FEES = [
  { key: 'flat', label: 'Flat fee' },
  { key: 'free', label: 'Free delivery' },
  { key: 'distance', label: 'Price by distance' },
];

export function Delivery({ field, answers }: StepProps) {
  // Held in a variable because its value is adjusted: a minimum of 0 is passed on as undefined, so
  // that the optional field looks unanswered, while 250 stays 250. The value prop must come after
  // the spread to take effect.
  const minOrder = field('min_order');
  return (
    <>
      <Choices
        label="Where do you deliver? *"
        options={AREAS}
        usualValue="radius"
        {...field('delivery_area_mode')}
      />
      {answers.delivery_area_mode === 'areas' ? (
        <Field
          label="Areas you deliver to *"
          placeholder="Kilimani, Kileleshwa, Lavington"
          {...field('delivery_areas')}
        />
      ) : (
        <Field
          label="Delivery distance (km) *"
          usualValue={5}
          places={2}
          {...field('delivery_radius_km')}
        />
      )}
      <Choices
        label="Delivery fee *"
        options={FEES}
        usualValue="flat"
        {...field('delivery_fee_mode')}
      />
      <Fee field={field} mode={answers.delivery_fee_mode || 'flat'} />
      <Field
        label="Minimum order (KSh, optional)"
        places={2}
        {...minOrder}
        value={minOrder.value === 0 ? undefined : minOrder.value}
      />
      <View style={styles.notice}>
        <PortalNotice
          tone="green"
          icon="bicycle-outline"
          text="Customers see the delivery fee before they pay. You deliver with your own rider; the fee is added to the order."
        />
      </View>
    </>
  );
}

/**
 * The caller turns an empty or missing mode into "flat", so a new form asks for the flat fee at
 * once.
 */
function Fee({ field, mode }: Pick<StepProps, 'field'> & { mode: unknown }) {
  if (mode === 'flat') return <Field label="Fee (KSh) *" places={2} {...field('delivery_fee')} />;
  // Free delivery ends here, as does any unknown mode, since there is no amount to ask for. Only
  // "distance" goes on to the base fee and the price per km.
  if (mode !== 'distance') return null;
  return (
    <View style={styles.pair}>
      <Field
        label="Base fee (KSh)"
        places={2}
        style={styles.half}
        {...field('delivery_base_fee')}
      />
      <Field label="Per km (KSh) *" places={2} style={styles.half} {...field('delivery_per_km')} />
    </View>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: space.md },
  half: { flex: 1 },
  notice: { marginTop: space.md },
});
