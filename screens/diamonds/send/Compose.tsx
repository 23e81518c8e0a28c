/*
 * Lets the member fill in a transfer: amount, time to claim and note. `form` holds what was typed,
 * and `gift` holds the values worked out from it, such as the fee and what arrives. Edits go up
 * through `onType` as partial changes, and the parent passes both back down, so nothing is stored
 * here. The way forward is `onReview`, which stays closed until the amount is above zero and
 * `faultsOf` finds nothing wrong.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import type { MemberLookup, TransferPolicy } from '@/member-frame/data/diamonds';
import { Button, Card, Chip, Heading, Input } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { Gem } from '@/member-frame/kit/Gem';
import { Touch } from '@/platform/Touch';
import { c, type } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import { toAmountText, truncate } from '@/utils/typed';
import { faultsOf, firstName, type Gift, type GiftForm } from './gift';
import { FieldError } from './parts';

/**
 * Applied twice to the note: as the field's own limit, and by `truncate` before the text reaches
 * the form.
 */
const MAX_NOTE_LENGTH = 140;
/** More digits than any balance has. */
const MAX_DIGITS = 9;

interface ComposeProps {
  gift: Gift;
  form: GiftForm;
  policy: TransferPolicy;
  /**
   * Takes just the fields that changed, so the parent must merge them into the form and not
   * replace it.
   */
  onType: (changes: Partial<GiftForm>) => void;
  /** Goes back to choose another member. */
  onChangeMember: () => void;
  onReview: () => void;
}

export function Compose({ gift, form, policy, onType, onChangeMember, onReview }: ComposeProps) {
  const { fmtDiamondWorth } = useMoney();
  // These are the derived values, not the raw input. The chips, for example, write `days` to the
  // form but mark the choice that `gift` settled on.
  const { member, amount, fee, net, days } = gift;
  // Worked out again on each render, so the messages follow both the typed amount and a policy
  // that changes meanwhile. Each text is also a React key, so two faults must not have the same
  // wording.
  const faults = faultsOf(amount, policy);
  // The fee comes out of the amount and isn't added to it: sending 100 with a fee of 5 takes 100
  // from the wallet, and 95 arrive. With no amount, a single space stands in for the worth, so the
  // card doesn't jump at the first digit. The button tests for zero itself, so an empty field
  // blocks the review whatever `faultsOf` returns.
  return (
    <>
      <RecipientCard member={member} onChange={onChangeMember} />
      <Card>
        <Heading>How many diamonds?</Heading>
        <View style={styles.amount}>
          <Gem size={30} />
          <Input
            aria-label="Amount of diamonds to send"
            value={form.amount}
            onChangeText={(text) => onType({ amount: toAmountText(text).slice(0, MAX_DIGITS) })}
            placeholder="0"
            keyboardType="number-pad"
            style={styles.figure}
          />
        </View>
        <Text style={[type.small, styles.worth]}>
          {amount > 0 ? `≈ ${fmtDiamondWorth(amount)} of merchant discounts` : ' '}
        </Text>
        {faults.map((fault) => (
          <FieldError key={fault} text={fault} />
        ))}
        {policy.feePct > 0 && amount > 0 && (
          <View style={styles.fee}>
            <Text style={[type.small, styles.grow]}>{`Transfer fee (${policy.feePct}%)`}</Text>
            <Text style={type.small}>{`−${fee} · they get ${net}`}</Text>
          </View>
        )}
      </Card>
      <Card>
        <Heading>How long to claim?</Heading>
        <Text style={[type.small, styles.text]}>
          {`If ${firstName(member.name)} does not claim within this time, the diamonds come straight back to you.`}
        </Text>
        <View style={styles.chips}>
          {policy.expiryOptions.map((option) => (
            <Chip
              key={option}
              label={pluralize(option, 'day')}
              selected={option === days}
              onPress={() => onType({ days: option })}
            />
          ))}
        </View>
      </Card>
      <Card>
        <Heading>Add a note</Heading>
        <Field
          label="Note to the recipient"
          unlabelled
          multiline
          maxLength={MAX_NOTE_LENGTH}
          value={form.note}
          onChangeText={(note) => onType({ note: truncate(note, MAX_NOTE_LENGTH) })}
          placeholder="Optional — they will see this with the diamonds"
        />
      </Card>
      <Button
        title="Review this transfer"
        disabled={amount <= 0 || faults.length > 0}
        onPress={onReview}
      />
    </>
  );
}

/**
 * Shows how the member was found and the masked contact, so that the sender can tell two people
 * with the same name apart. Changing the recipient leaves this step.
 */
function RecipientCard({ member, onChange }: { member: MemberLookup; onChange: () => void }) {
  const { name, matchedBy, maskedContact } = member;
  return (
    <Card style={styles.member}>
      <PersonAvatar name={name} size={44} />
      <View style={styles.grow}>
        <Text style={type.h3}>{name}</Text>
        <Text style={type.small}>{`Found by ${matchedBy} · ${maskedContact}`}</Text>
      </View>
      <Touch role="button" aria-label="Change recipient" hitSlop={12} onPress={onChange}>
        <Text style={styles.change}>Change</Text>
      </Touch>
    </Card>
  );
}

const styles = StyleSheet.create({
  member: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  grow: { flex: 1 },
  change: { fontSize: 14, fontWeight: '700', color: c.green },
  amount: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 8 },
  figure: { flex: 1, minHeight: 56, fontSize: 38, fontWeight: '800' },
  worth: { marginBottom: 8 },
  fee: {
    flexDirection: 'row',
    gap: 10,
    paddingTop: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
  text: { marginTop: 4, marginBottom: 12, lineHeight: 19 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', marginBottom: -8 },
});
