/*
 * Asks how much to withdraw and says at once if the amount is too small or too large. The amount
 * lives in the caller, so each keystroke goes up through onChange and comes back as a prop, from
 * which the problem is worked out again. Sending only calls onSend; the earnings screen asks for
 * confirmation there.
 */
import { StyleSheet } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Field } from '@/member-frame/kit/portal';
import { shillings } from '@/screens/merchant/texts';
import { type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { toAmountText } from '@/utils/typed';

interface WithdrawFormProps {
  /** The number that gets the money. */
  phone: string;
  min: number;
  max: number;
  amount: string;
  onChange: (amount: string) => void;
  /**
   * Separate from onChange because the filled-in maximum is already plain digits and needs no
   * tidying.
   */
  onFill: (amount: string) => void;
  busy: boolean;
  onCancel: () => void;
  onSend: () => void;
}

export function WithdrawForm(props: WithdrawFormProps) {
  const { phone, min, max, amount, onChange, onFill, busy, onCancel, onSend } = props;
  // Worked out on each render, so it also follows a changed max.
  const problem = problemWith(amount, min, max);
  return (
    <Card>
      <Heading level={1} style={[type.h3, styles.title]}>{`Withdraw to M-Pesa ${phone}`}</Heading>
      <Field
        label="Amount (KSh)"
        aria-label="Amount to withdraw in shillings"
        keyboardType="number-pad"
        autoFocus
        editable={!busy}
        placeholder={`${min} – ${formatWhole(max)}`}
        value={amount}
        onChangeText={(typed) => onChange(toAmountText(typed))}
        error={problem}
      />
      <TextLink
        title={`Withdraw all ${shillings(max)}`}
        disabled={busy}
        onPress={() => onFill(String(max))}
      />
      <Row style={styles.pair}>
        <Button
          title="Cancel"
          variant="secondary"
          disabled={busy}
          onPress={onCancel}
          style={styles.half}
        />
        <Button
          title={busy ? 'Sending…' : 'Withdraw'}
          busy={busy}
          disabled={!amount || Boolean(problem)}
          onPress={onSend}
          style={styles.half}
        />
      </Row>
    </Card>
  );
}

/**
 * Both limits are allowed: with 100 and 902, 99 and 903 are refused while 100 and 902 pass. An
 * empty amount is no error, so the form doesn't open with a complaint; the button checks for it
 * separately.
 */
function problemWith(amount: string, min: number, max: number): string | undefined {
  if (!amount) return undefined;
  if (Number(amount) < min) return `The smallest M-Pesa payout is ${shillings(min)}.`;
  return Number(amount) > max ? `You can withdraw up to ${shillings(max)}.` : undefined;
}

const styles = StyleSheet.create({
  title: { marginBottom: 10 },
  pair: { gap: 10 },
  half: { flex: 1 },
});
