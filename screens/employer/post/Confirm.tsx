/*
 * Shows the finished task once more with its costs, and offers to fund and post it. The figures
 * are computed from the form's values on each render, so they follow an edit without being stored.
 * Posting goes through the form's own submit, while editing and opening the postings are left to
 * the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { figuresOf, type TaskForm, tierOf } from './form';
import { StepHeading } from './StepHeading';

interface ConfirmProps {
  form: TaskForm;
  /** Whether this task has been posted. False again after a change. */
  isPosted: boolean;
  onEdit: () => void;
  onShowPostings: () => void;
}

export function Confirm({ form, isPosted, onEdit, onShowPostings }: ConfirmProps) {
  const { title, category, description } = form.values;
  // The values hold typed text, and figuresOf turns it into numbers. Pay of 20 for 10 workers
  // gives a subtotal of 200, a fee of 30 and a hold of 230.
  const { pay, workers, subtotal, fee, hold } = figuresOf(form.values);
  const { fmtWalletUSD } = useMoney();
  // Formatted once and used in the table, the terms and the button, so the sum agreed to is the
  // sum shown.
  const holdText = fmtWalletUSD(hold);
  // Once the task is posted, the funding button gives way to the one that opens the postings, so
  // the same unchanged task can't be submitted again from here. While the form is busy, the
  // funding button is told so. Editing stays possible in both cases.
  return (
    <>
      <StepHeading
        title="Confirm and fund"
        text="Double-check everything. Once funded, workers will see your task immediately."
      />
      <Card>
        <ValueRow label="Title" value={title} />
        <ValueRow label="Tier" value={tierOf(form.values).label} />
        <ValueRow label="Category" value={category} />
        <ValueRow label="Pay type" value="Per completion" />
        <ValueRow label="Pay" value={fmtWalletUSD(pay)} />
        <ValueRow label="Workers" value={String(workers)} />
        <ValueRow label="Subtotal" value={fmtWalletUSD(subtotal)} />
        <ValueRow label="Platform fee" value={fmtWalletUSD(fee)} />
        <View style={styles.rule} />
        <ValueRow label="Escrow hold" value={holdText} strong color={colors.greenVal} />
      </Card>
      <Card style={styles.box}>
        <Text style={styles.label}>DESCRIPTION</Text>
        <Text numberOfLines={6} style={styles.text}>
          {description}
        </Text>
      </Card>
      <Row style={styles.terms}>
        <Icon name="information-circle-outline" size={20} color={colors.text3} />
        <Text style={[styles.text, styles.grow]}>
          {`By posting this task you agree to fund ${holdText} in escrow. Workers who complete the task and whose submissions you approve will receive ${fmtWalletUSD(pay)} each.`}
        </Text>
      </Row>
      {isPosted ? (
        <Button title="View My Postings" onPress={onShowPostings} />
      ) : (
        <Button
          icon="shield-checkmark-outline"
          title={`Fund & Post Task — ${holdText}`}
          busy={form.busy}
          onPress={form.submit}
        />
      )}
      <Button
        icon="pencil-outline"
        title="Edit details"
        variant="secondary"
        onPress={onEdit}
        style={styles.edit}
      />
    </>
  );
}

/**
 * The rule is as thin as the device can draw, and sets the hold apart from the amounts that add up
 * to it.
 */
const styles = StyleSheet.create({
  rule: { height: StyleSheet.hairlineWidth, marginVertical: 6, backgroundColor: colors.border },
  box: { gap: 6 },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.5, color: colors.text3 },
  text: mintType.body,
  terms: { alignItems: 'flex-start', gap: 10, marginBottom: 16 },
  grow: { flex: 1 },
  edit: { marginTop: 10 },
});
