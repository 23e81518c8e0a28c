/*
 * Lets a merchant set pickup, delivery area, fees and preparation time for the whole shop.
 * `StorePage` supplies the store, and `TermsForm` turns it into form values with `termsOf`. On
 * each render `problemOf` checks those values and blocks the button while something is wrong.
 * Saving rebases the typed terms onto the latest store before `valuesOf` turns them into what is
 * sent, and a successful save returns to the merchant's menu.
 */
import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { Check, Field } from '@/member-frame/kit/portal';
import { LiveRegionText } from '@/platform/LiveRegion';
import type { StoreProfile } from '@/screens/merchant/calls';
import { PartHeading } from '@/screens/merchant/kit';
import { bvAlert } from '@/services/alert';
import { c, space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { StorePage } from './StorePage';
import { saveRebased } from './saveRebased';
import { problemOf, termsOf, valuesOf } from './terms';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * The keys are the values of `areaMode`. The form compares it with 'areas' and shows the distance
 * field for anything else, so a third choice would need its own branch.
 */
const AREAS = [
  { key: 'radius', label: 'Within a distance' },
  { key: 'areas', label: 'Named areas' },
];

/**
 * The keys are the values of `feeMode`: 'flat' asks for one fee, 'distance' for a base fee and a
 * price per km, and 'free' matches neither test and so shows no fee field.
 */
const FEES = [
  { key: 'flat', label: 'Flat fee' },
  { key: 'free', label: 'Free' },
  { key: 'distance', label: 'By distance' },
];

/** How orders reach customers. New terms apply at checkout as soon as they are saved. */
export default function MerchantStoreDelivery(props: Props) {
  return (
    <StorePage
      title="Pickup & delivery"
      sub="How customers get their orders. These apply to every listing."
      {...props}
    >
      {(store) => <TermsForm store={store} {...props} />}
    </StorePage>
  );
}

/**
 * Holds the form for one store. Fields appear as choices are made: everything about area and cost
 * needs `delivery`, and within it `areaMode` and `feeMode` pick the inputs. With delivery on,
 * 'areas' and 'distance', the owner sees the list of areas, the base fee, the price per km and the
 * smallest order.
 */
function TermsForm({ store, onNavigate, onBack }: Props & { store: StoreProfile }) {
  // Works with the same `termsOf` as the form's initial values, so the typed terms and the store
  // are compared in the same shape.
  const rebase = useRebasedValues(store, termsOf);
  const form = useForm({
    name: 'your delivery terms',
    initial: termsOf(store),
    keepsSpaces: true,
    // Passes a function instead of finished values, because the latest store is known only inside
    // `saveRebased`. Values built here in advance would rest on the store as it was when the page
    // opened.
    send: (terms) => saveRebased((latest) => valuesOf(rebase(latest, terms))),
    alert: 'Not saved',
    failure: 'Try again.',
    once: {
      name: 'delivery terms',
      describe: () => ['the change to your delivery terms', 'saved'],
      isHarmless: true,
    },
    // The message comes first and the page is left straight after, so unlike a form that stays
    // open, this one doesn't need to load the store again.
    onDone() {
      bvAlert('Saved', 'Checkout uses your new terms now.');
      onNavigate('merchant-more');
    },
  });
  // Asks before leaving only while something differs from the start, and uses the form's own name
  // so that the two can't drift apart.
  useLeave(form.isChanged, onBack, { form: form.name });
  const { pickup, delivery, areaMode, feeMode } = form.values;
  // Undefined means that the terms can be saved. Any text is shown above the button as an urgent
  // live region, so screen readers announce it when it appears, and the button stays off until it
  // is gone.
  const problem = problemOf(form.values);
  return (
    <>
      <Card>
        <Check
          isOn={pickup}
          label="Pickup"
          sub="Customers collect from your shop with their order code. Everybody sees its address."
          onPress={() => form.change({ pickup: !pickup })}
        />
        <Check
          isOn={delivery}
          label="Delivery"
          sub="You bring the order to the customer."
          onPress={() => form.change({ delivery: !delivery })}
        />
        <NumberField
          label="Usual preparation time (minutes)"
          keyboardType="number-pad"
          placeholder="e.g. 20"
          style={styles.prep}
          {...form.text('prep')}
        />
      </Card>
      {delivery && (
        <>
          <PartHeading text="Where you deliver" />
          <Chips options={AREAS} {...form.field('areaMode')} />
          {areaMode === 'areas' ? (
            <Field
              label="Areas, separated by commas"
              multiline
              maxLength={500}
              placeholder="e.g. Kilimani, Lavington, Kileleshwa"
              {...form.text('areas')}
            />
          ) : (
            <NumberField label="Distance from your shop (km)" {...form.text('radius')} />
          )}
          <PartHeading text="What delivery costs" />
          <Chips options={FEES} {...form.field('feeMode')} />
          {feeMode === 'flat' && <NumberField label="Delivery fee (KSh)" {...form.text('fee')} />}
          {feeMode === 'distance' && (
            <>
              <NumberField label="Base fee (KSh)" {...form.text('baseFee')} />
              <NumberField label="Per km (KSh)" {...form.text('perKm')} />
            </>
          )}
          <NumberField
            label="Smallest order you deliver (KSh)"
            placeholder="0 for any order"
            {...form.text('minOrder')}
          />
        </>
      )}
      {problem && (
        <LiveRegionText urgent style={styles.problem}>
          {problem}
        </LiveRegionText>
      )}
      <Button
        title={form.busy ? 'Saving…' : 'Save'}
        busy={form.busy}
        disabled={problem !== undefined}
        onPress={form.submit}
        style={styles.save}
      />
    </>
  );
}

/**
 * Gives the amounts on this page the same look and at most two decimals. The spread comes last, so
 * a caller could override either setting, though none does here: the preparation time changes only
 * the keyboard, placeholder and style.
 */
const NumberField = (props: ComponentProps<typeof AmountField>) => (
  <AmountField boxed maxDecimals={2} {...props} />
);

const styles = StyleSheet.create({
  prep: { marginTop: space.sm },
  problem: { marginTop: space.sm, fontSize: 13, color: c.red },
  save: { marginTop: space.md },
});
