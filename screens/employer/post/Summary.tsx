/*
 * Shows what a task will cost before the user goes on to confirm it. The amounts are derived from
 * the form's values through figuresOf, as on the confirmation step, so both show the same sums.
 * Nothing can be changed here, and the button merely moves on.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import type { StepProps } from './Describe';
import { figuresOf, tierOf } from './form';
import { StepHeading } from './StepHeading';

/**
 * The constant assertion keeps each entry a pair and each icon name a literal type instead of a
 * plain string. The icon names are also the React keys, so two notes can't share one.
 */
const NOTES = [
  ['lock-closed-outline', 'Funds are held in escrow, not spent. You approve each release.'],
  ['timer-outline', "You have 72 hours to review work. Auto-approved if you don't respond."],
  ['return-up-back-outline', 'Unused escrow is refunded if you cancel or the task expires.'],
] as const;

/**
 * Takes just the values out of the form, because this step neither edits nor submits.
 */
export function Summary({ form: { values }, onNext }: StepProps) {
  const { title, category } = values;
  const tier = tierOf(values);
  // With pay of 5 and 10 workers, the subtotal is 50, the fee 7.50 and the hold 57.50.
  const { pay, workers, subtotal, fee, hold } = figuresOf(values);
  const { fmtWalletUSD } = useMoney();
  // The 15% in the fee label is fixed text, so it has to be changed together with the fee rate in
  // form.ts. The button has no check of its own; this step relies on the values having been
  // validated before it is shown.
  return (
    <>
      <StepHeading
        title="Escrow summary"
        text="Review the costs before funding. Escrow is held until workers complete and you approve."
      />
      <Card style={styles.task}>
        <Text style={styles.title}>{title}</Text>
        <Row style={styles.facts}>
          <StatusPill tone={tier.color} label={tier.label} dot={false} />
          <Text style={styles.text}>{category}</Text>
        </Row>
      </Card>
      <Card>
        <ValueRow label="Pay per worker" value={fmtWalletUSD(pay)} />
        <ValueRow label="Workers" value={`x ${workers}`} />
        <View style={styles.rule} />
        <ValueRow label="Subtotal" value={fmtWalletUSD(subtotal)} />
        <ValueRow label="Platform fee (15%)" value={fmtWalletUSD(fee)} />
        <View style={styles.rule} />
        <ValueRow
          label="Total escrow hold"
          value={fmtWalletUSD(hold)}
          strong
          color={colors.greenVal}
        />
      </Card>
      {NOTES.map(([icon, note]) => (
        <Row key={icon} style={styles.note}>
          <Icon name={icon} size={20} color={colors.greenVal} />
          <Text style={[styles.text, styles.grow]}>{note}</Text>
        </Row>
      ))}
      <Button title="Review & Confirm" onPress={onNext} style={styles.button} />
    </>
  );
}

const styles = StyleSheet.create({
  task: { gap: 8 },
  title: { fontSize: 17, lineHeight: 23, fontWeight: '700', color: colors.text1 },
  facts: { flexWrap: 'wrap', gap: 10 },
  text: mintType.body,
  grow: { flex: 1 },
  rule: { height: StyleSheet.hairlineWidth, marginVertical: 6, backgroundColor: colors.border },
  note: { alignItems: 'flex-start', gap: 10, marginBottom: 10 },
  button: { marginTop: 8 },
});
