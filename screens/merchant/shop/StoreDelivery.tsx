import { StyleSheet } from 'react-native';
import { Button, Card } from '../../../member-frame/kit';
import { Chips } from '../../../member-frame/kit/Chips';
import { useFormDraft } from '../../../member-frame/kit/forms/useFormDraft';
import { useLeave } from '../../../member-frame/kit/forms/useLeave';
import { useRebasedValues } from '../../../member-frame/kit/forms/useRebasedValues';
import { Check, Field } from '../../../member-frame/kit/portal';
import { useAction } from '../../../member-frame/kit/useAction';
import { LiveRegionText } from '../../../platform/LiveRegion';
import { bvAlert } from '../../../services/alert';
import { c, space } from '../../../theme/tokens';
import type { ScreenProps } from '../../../utils/routes';
import { sameContent } from '../../../utils/same';
import { toAmountText } from '../../../utils/typed';
import type { StoreProfile } from '../calls';
import { PartHeading } from '../kit';
import { StorePage } from './StorePage';
import { saveRebased } from './saveRebased';
import { problemOf, type Terms, termsOf, valuesOf } from './terms';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

const FORM_NAME = 'your delivery terms';

const AREAS = [
  { key: 'radius', label: 'Within a distance' },
  { key: 'areas', label: 'Named areas' },
];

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

function TermsForm({ store, onNavigate, onBack }: Props & { store: StoreProfile }) {
  const [terms, change, forget] = useFormDraft(FORM_NAME, () => termsOf(store));
  useLeave(!sameContent(terms, termsOf(store)), onBack, { form: FORM_NAME });
  const problem = problemOf(terms);
  const rebase = useRebasedValues(store, termsOf);
  const saveTerms = (newTerms: Terms) =>
    saveRebased((latest) => valuesOf(rebase(latest, newTerms)));
  const saving = useAction(saveTerms, {
    alert: 'Not saved',
    failure: 'Try again.',
    draft: { args: [terms], forget },
    once: {
      name: 'delivery terms',
      describe: () => ['the change to your delivery terms', 'saved'],
      isHarmless: true,
    },
    onDone() {
      bvAlert('Saved', 'Checkout uses your new terms now.');
      onNavigate('merchant-more');
    },
  });
  const numberField = (name: NumberTerm) => ({
    keyboardType: 'decimal-pad' as const,
    value: terms[name],
    onChangeText: (typed: string) => change({ [name]: toAmountText(typed, 2) }),
  });
  return (
    <>
      <Card>
        <Check
          isOn={terms.pickup}
          label="Pickup"
          sub="Customers collect from your shop with their order code. Everybody sees its address."
          onPress={() => change({ pickup: !terms.pickup })}
        />
        <Check
          isOn={terms.delivery}
          label="Delivery"
          sub="You bring the order to the customer."
          onPress={() => change({ delivery: !terms.delivery })}
        />
        <Field
          {...numberField('prep')}
          label="Usual preparation time (minutes)"
          keyboardType="number-pad"
          placeholder="e.g. 20"
          style={styles.prep}
        />
      </Card>
      {terms.delivery && (
        <>
          <PartHeading text="Where you deliver" />
          <Chips
            value={terms.areaMode}
            options={AREAS}
            onChange={(areaMode) => change({ areaMode })}
          />
          {terms.areaMode === 'areas' ? (
            <Field
              label="Areas, separated by commas"
              multiline
              maxLength={500}
              placeholder="e.g. Kilimani, Lavington, Kileleshwa"
              value={terms.areas}
              onChangeText={(areas) => change({ areas })}
            />
          ) : (
            <Field {...numberField('radius')} label="Distance from your shop (km)" />
          )}
          <PartHeading text="What delivery costs" />
          <Chips value={terms.feeMode} options={FEES} onChange={(feeMode) => change({ feeMode })} />
          {terms.feeMode === 'flat' && <Field {...numberField('fee')} label="Delivery fee (KSh)" />}
          {terms.feeMode === 'distance' && (
            <>
              <Field {...numberField('baseFee')} label="Base fee (KSh)" />
              <Field {...numberField('perKm')} label="Per km (KSh)" />
            </>
          )}
          <Field
            {...numberField('minOrder')}
            label="Smallest order you deliver (KSh)"
            placeholder="0 for any order"
          />
        </>
      )}
      {problem && (
        <LiveRegionText urgent style={styles.problem}>
          {problem}
        </LiveRegionText>
      )}
      <Button
        title={saving.busy ? 'Saving…' : 'Save'}
        busy={saving.busy}
        disabled={problem !== undefined}
        onPress={() => void saving.run(terms)}
        style={styles.save}
      />
    </>
  );
}

type NumberTerm = 'prep' | 'radius' | 'fee' | 'baseFee' | 'perKm' | 'minOrder';

const styles = StyleSheet.create({
  prep: { marginTop: space.sm },
  problem: { marginTop: space.sm, fontSize: 13, color: c.red },
  save: { marginTop: space.md },
});
