/*
 * Draws the M-Pesa side of a deposit: the form for a new prompt, and a smaller card for one
 * already sent. Both get the payment's phase from their parent and hold no state, so the phase
 * alone decides which buttons work and which status appears. PushStatus turns that phase into
 * words and colours for both.
 */
import { StyleSheet, Text } from 'react-native';
import { CHARGE, type Topup } from '@/member-frame/data/topups';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { NewPayment } from '@/member-frame/kit/payment/NewPayment';
import type { Phase } from '@/member-frame/kit/payment/paymentState';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { LiveRegion } from '@/platform/LiveRegion';
import { useNewHeading } from '@/platform/tapRule';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { ksh, useMoney } from '@/utils/currency';
import { localPhone } from '@/utils/phone';

const TITLE = 'Pay via M-Pesa';

interface MobileStepProps {
  /** In US dollars. */
  amount: number;
  phone: string;
  onPhone: (phone: string) => void;
  phase: Phase;
  /** Why no prompt was sent. */
  problem: string | undefined;
  /**
   * Also lifts the block after a paid phase, so a member who went back can start another deposit.
   */
  isStatusHidden: boolean;
  /**
   * Called by the button and by the keyboard's done key; both respect isDisabled, so neither can
   * send a second prompt while one is starting or waiting.
   */
  onSend: () => void;
  /** Starts another payment while one is open, for example after a wrong number. */
  onNewPayment: () => void;
  onBack: () => void;
}

/** Pays with an M-Pesa prompt on the member's phone. */
export function MobileStep(props: MobileStepProps) {
  const { amount, phone, onPhone, phase, problem, isStatusHidden, onSend, onNewPayment, onBack } =
    props;
  const { fmtWalletUSD, inShillings } = useMoney();
  // Undefined when there is no shilling figure, in which case the "You pay" row is left out.
  // Otherwise the charge is added to it: 650 due with a charge of 10 would show 660.
  const dueKes = inShillings(amount);
  const amountText = fmtWalletUSD(amount);
  // Covers the time from the press until the payment leaves the waiting phase, and also drives the
  // button's spinner and title.
  const busy = phase === 'starting' || phase === 'waiting';
  // The panel closes soon after a payment. Until then, another tap must not start a second one.
  const isDisabled = busy || (phase === 'paid' && !isStatusHidden);
  useNewHeading(TITLE);
  return (
    <Card>
      <Heading style={styles.title}>{TITLE}</Heading>
      <Text style={styles.text}>{`You'll deposit ${amountText} into your wallet`}</Text>
      <Field
        label="Mobile Number"
        value={phone}
        onChangeText={onPhone}
        inputMode="tel"
        autoComplete="tel"
        placeholder="0712 345 678"
        returnKeyType="done"
        onSubmitEditing={() => isDisabled || onSend()}
      />
      {!isStatusHidden && <PushStatus phase={phase} problem={problem} />}
      <ValueRow label="Deposit" value={amountText} />
      <ValueRow label="M-Pesa charge" value={ksh(CHARGE)} />
      {dueKes !== undefined && <ValueRow label="You pay by M-Pesa" value={ksh(dueKes + CHARGE)} />}
      <ValueRow label="Credited to My Deposits" value={amountText} color={colors.greenVal} />
      <Button
        title={busy ? 'Sending STK push...' : 'Continue to payment'}
        busy={busy}
        disabled={isDisabled}
        onPress={onSend}
        style={styles.button}
      />
      {phase === 'waiting' && <NewPayment onPress={onNewPayment} />}
      <Text style={styles.text}>
        Deposits land in My Deposits and can be used for entries straight away.
      </Text>
      <TextLink title="← Back" onPress={onBack} />
    </Card>
  );
}

interface UnderWayProps {
  topup: Topup;
  phase: Phase;
  onNewPayment: () => void;
}

/** Shows a prompt that the member hasn't approved yet. */
export function UnderWay({ topup, phase, onNewPayment }: UnderWayProps) {
  // The reminder fits only while the prompt is waiting for approval; an overdue or paid one goes
  // without it.
  const hint = phase === 'waiting' ? ' Check your phone.' : '';
  return (
    <Card>
      <Heading style={styles.title}>{TITLE}</Heading>
      <Text style={styles.text}>
        {`A prompt for ${ksh(topup.total)} has gone to ${localPhone(topup.phone)}.${hint}`}
      </Text>
      <PushStatus phase={phase} />
      {phase !== 'paid' && <NewPayment onPress={onNewPayment} />}
    </Card>
  );
}

/**
 * The entries are optional, so a phase without one shows no status at all. Each holds the label,
 * the text and the tone. The text for `unsure` is empty to make room for the problem that the
 * caller passes in.
 */
const STATES: { [State in Phase]?: readonly [string, string, 'good' | 'warn' | 'bad' | 'quiet'] } =
  {
    starting: ['Pending', 'Check your phone for the M-Pesa prompt...', 'warn'],
    waiting: ['Processing', 'Payment is being confirmed...', 'quiet'],
    paid: ['Complete', 'Payment received successfully!', 'good'],
    failed: ['Failed', 'Payment failed. Please try again.', 'bad'],
    overdue: [
      'Not confirmed yet',
      'If you have paid, the money will still reach your wallet.',
      'warn',
    ],
    unsure: ['Not confirmed yet', '', 'warn'],
  };

/**
 * Shows the current phase, with its text in a live region so that screen readers announce changes
 * without the member moving to it.
 */
function PushStatus({
  phase,
  problem,
}: Pick<MobileStepProps, 'phase'> & { problem?: string | undefined }) {
  const push = STATES[phase];
  if (!push) return null;
  const [label, text, tone] = push;
  // The card has no quiet look here, so `waiting` gives it the good tone while the pill below
  // stays quiet. Other tones are the same for both.
  const cardTone = tone === 'quiet' ? 'good' : tone;
  return (
    <Card tone={cardTone} style={styles.push}>
      <LiveRegion role="status">
        <Text style={styles.state}>{`M-Pesa STK Push: ${label}`}</Text>
        <Text style={styles.text}>{text || problem}</Text>
      </LiveRegion>
      <StatusPill dot={false} tone={tone} label={label.toUpperCase()} />
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 19, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginVertical: 4 },
  push: { marginTop: space.sm },
  state: mintType.label,
  button: { marginVertical: space.sm },
});
