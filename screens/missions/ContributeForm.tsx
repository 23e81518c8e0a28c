/*
 * Lets a member choose how much to give to a mission and enter the M-Pesa number that pays, with
 * the statements about giving underneath. It keeps no state of its own: the typed values arrive in
 * `form`, and an edit leaves through `onChange` and shows up with the next render. The
 * quick-amount chips and the amount field write the same string, so they cannot disagree. If the
 * statements are not ready, a message appears but the fields stay usable, so whoever renders this
 * must hold back the payment itself.
 */
import type { Ref } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import type { Mission } from '@/member-frame/data/missions';
import { Card, Chip, Heading } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { Field } from '@/member-frame/kit/forms/Field';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c, space, type } from '@/theme/tokens';
import { formatWhole, kes } from '@/utils/currency';
import { amountIn } from '@/utils/typed';

/**
 * In whole shillings. An amount of exactly 10 is accepted, since the check in the form is a strict
 * less-than.
 */
export const MIN_AMOUNT = 10;
/**
 * Each of these is at least MIN_AMOUNT and has no more than MAX_DIGITS digits, so a chip can't
 * bring up the error for small amounts. Keep that true when changing the list.
 */
const QUICK_AMOUNTS = [50, 100, 200, 500, 1000];
/** More digits than the largest M-Pesa payment has. */
const MAX_DIGITS = 7;

interface ContributionForm {
  amount: string;
  phone: string;
}

interface ContributeFormProps {
  mission: Mission;
  /** Whether the statements are loaded that members must read before they contribute. */
  isReady: boolean;
  /**
   * One ref per form field, so that the owner of the form can reach the two inputs that are
   * rendered here.
   */
  inputs: Record<keyof ContributionForm, Ref<TextInput>>;
  form: ContributionForm;
  /**
   * Gets only the field that changed, so the receiver has to merge it into the form. Replacing the
   * form with it would lose the other field.
   */
  onChange: (changes: Partial<ContributionForm>) => void;
}

export function ContributeForm({ mission, isReady, inputs, form, onChange }: ContributeFormProps) {
  const { title, raisedKes, goalKes, statements } = mission;
  // Comparing the parsed number rather than the text means that a typed amount selects its chip
  // too: “1,000” is read as 1000 and matches the last one.
  const amount = amountIn(form.amount);
  // An empty field is not an error, so the message doesn't greet a member who has yet to type. “5”
  // shows it, and “10” doesn't.
  const isTooSmall = form.amount !== '' && amount < MIN_AMOUNT;
  return (
    <>
      <Heading numberOfLines={2} style={type.h2}>
        {title}
      </Heading>
      <Text style={[type.small, styles.raised]}>
        {`${kes(raisedKes)} raised of ${kes(goalKes)}`}
      </Text>
      <Card>
        <Heading level={3} style={[type.h3, styles.head]}>
          How much?
        </Heading>
        <View style={styles.chips}>
          {QUICK_AMOUNTS.map((option) => (
            <Chip
              key={option}
              label={formatWhole(option)}
              accessibilityLabel={kes(option)}
              selected={option === amount}
              onPress={() => onChange({ amount: String(option) })}
            />
          ))}
        </View>
        <AmountField
          ref={inputs.amount}
          label="Amount in shillings"
          unlabelled
          prefix="KSh"
          placeholder="0"
          value={form.amount}
          onChangeText={(text) => onChange({ amount: text.slice(0, MAX_DIGITS) })}
          error={isTooSmall ? `The smallest contribution is KSh ${MIN_AMOUNT}.` : undefined}
          style={styles.amount}
        />
        <Field
          ref={inputs.phone}
          label="Your M-Pesa number"
          placeholder="07XX XXX XXX"
          inputMode="tel"
          autoComplete="tel"
          value={form.phone}
          onChangeText={(phone) => onChange({ phone })}
        />
      </Card>
      <Card>
        {statements.map(({ key, text }) => (
          <Statement key={key} kind={key} text={text} />
        ))}
        {!isReady && (
          <LiveRegionText urgent style={styles.missing}>
            We could not load what you need to know before giving. Please try again in a moment.
          </LiveRegionText>
        )}
      </Card>
    </>
  );
}

/**
 * Keyed by the `key` of a statement. A key that is absent here still gets a general information
 * icon, so a new kind of statement can be shown before it has an icon.
 */
const ICONS = new Map<string, IconName>([
  ['beneficiary', 'person'],
  ['no_refund', 'lock-closed'],
  ['unverified', 'alert-circle'],
]);

/**
 * Only the “unverified” statement stands out, with an orange icon and bold text. The others stay
 * muted.
 */
function Statement({ kind, text }: { kind: string; text?: string }) {
  const isWarning = kind === 'unverified';
  return (
    <View style={styles.statement}>
      <Icon
        name={ICONS.get(kind) ?? 'information-circle'}
        size={19}
        color={isWarning ? c.orange : c.muted}
      />
      <Text style={[styles.text, isWarning && styles.weighty]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  raised: { marginTop: 4, marginBottom: space.md },
  head: { marginBottom: space.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
  amount: { marginTop: 4 },
  statement: { flexDirection: 'row', gap: 10, paddingVertical: 6 },
  text: { flex: 1, fontSize: 14, lineHeight: 20, color: c.textSoft },
  weighty: { fontWeight: '700', color: c.text },
  missing: { fontSize: 14, lineHeight: 20, color: c.red },
});
