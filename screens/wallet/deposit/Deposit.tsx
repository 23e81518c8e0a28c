/*
 * Leads the member from an amount and a method to a paid top-up, and keeps following a payment
 * while the panel is closed. The step state picks what is drawn, while usePayment runs the payment
 * and reports its phase. A paid phase closes the panel after a short delay; an overdue one moves
 * on to the status page if the request was made here. A pending payment from an earlier visit
 * takes the place of the steps until its status is hidden or a new request is sent.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CHARGE, topupOnce, topupSteps, usePendingTopup } from '@/member-frame/data/topups';
import { Card, Chip, Heading } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ListRow } from '@/member-frame/kit/ListRow';
import { ALREADY_PAID, type Phase } from '@/member-frame/kit/payment/paymentState';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useNewHeading } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { inShillings, ksh } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { CardStep } from './CardStep';
import { MobileStep, UnderWay } from './MobileStep';

/** In US dollars. */
const AMOUNTS = [5, 10, 20, 50, 100, 200];
/**
 * With the pause of 3000 ms between checks, 30 checks come to about 90 seconds before the payment
 * counts as overdue.
 */
const MAX_CHECKS = 30;
/**
 * Leaves the success message on screen for a moment before the panel closes.
 */
const CLOSING_MS = 2000;

interface DepositProps {
  /** The number of presses on "Deposit". The panel opens when it changes. */
  presses: number;
  onOpen: () => void;
  onPaid: () => void;
  onNavigate: Navigate;
}

/**
 * Adds money to the wallet. A payment that has started is still checked while the panel is closed.
 */
export function Deposit({ presses, onOpen, onPaid, onNavigate: go }: DepositProps) {
  // Starts equal to presses, so mounting alone doesn't open the panel.
  const [previousPresses, setPreviousPresses] = useState(presses);
  const [step, setStep] = useState<'closed' | 'method' | 'mobile' | 'card'>('closed');
  const [amount, setAmount] = useState(0);
  const [phone, setPhone] = useState('');
  /** Going back hides the status of the payment. */
  const [isStatusHidden, setStatusHidden] = useState(false);
  // Zero dollars means that nothing has been sent since this component mounted; hasRequest below
  // relies on it.
  const [lastRequest, setLastRequest] = useState({ dollars: 0, phone: '' });
  // Updating state during render lets React start again before it draws, so the old step never
  // flashes up. The comparison is what stops this from looping. The phone is kept on purpose of
  // reuse: only the amount and the step are reset.
  if (presses !== previousPresses) {
    setPreviousPresses(presses);
    setAmount(0);
    setStep('method');
  }
  // Told in an effect, because a parent's state must not change while this component renders.
  useEffectWhen(presses, onOpen);

  const pendingTopup = usePendingTopup();
  const payment = usePayment({
    ...topupSteps,
    pending: pendingTopup,
    once: topupOnce(go, ALREADY_PAID),
    // Compares the sum with the last one sent from here: after a request for 20 dollars, only {
    // dollars: 20 } matches.
    isForPage: (sum) => sameContent(sum, { dollars: lastRequest.dollars }),
    alert: 'Failed',
    failure: 'Top-up failed',
    pause: 3000,
    giveUp: ({ checkCount }) => checkCount >= MAX_CHECKS,
  });
  const { phase } = payment;
  // Hiding the status matters as much as closing: the phase can still be paid when the panel opens
  // again, and the old success would show and block the button.
  const finish = () => {
    setStep('closed');
    setStatusHidden(true);
    onPaid();
  };
  useEffectWhen(phase === 'paid', finish, CLOSING_MS);
  const hasRequest = lastRequest.dollars > 0;
  // Limited to requests made here, because the status page needs their amount and phone. An
  // overdue payment from an earlier visit is shown by UnderWay instead.
  useEffectWhen(hasRequest && phase === 'overdue', () => {
    setStep('closed');
    const { dollars, phone: sentPhone } = lastRequest;
    const { paymentId } = payment;
    go('topup-status', { paymentId, amount: inShillings(dollars), phone: sentPhone });
  });

  const send = () => {
    // Only the length is checked, so "712345678" with its 9 characters passes and anything shorter
    // stops before a request is made.
    if (phone.length < 9) {
      bvAlert('Error', 'Enter valid phone number');
      return;
    }
    setStatusHidden(false);
    setLastRequest({ dollars: amount, phone });
    void payment.start({ dollars: amount }, phone);
  };
  // Leaves the payment running; it only takes its status out of view.
  const goBack = () => {
    setStep('method');
    setStatusHidden(true);
  };

  // Comes before the check for a closed panel, so an unfinished payment shows up without a press
  // on "Deposit". All hooks stand above these returns, since React needs them to run in the same
  // order on every render.
  if (pendingTopup.payment && !hasRequest && !isStatusHidden && UNDER_WAY_PHASES.includes(phase)) {
    const payAgain = () => payment.startOver(() => setStep('method'));
    return <UnderWay topup={pendingTopup.payment} phase={phase} onNewPayment={payAgain} />;
  }
  if (step === 'closed') return null;
  if (step === 'card') return <CardStep amount={amount} onBack={goBack} />;
  if (step === 'mobile') {
    return (
      <MobileStep
        amount={amount}
        phone={phone}
        onPhone={setPhone}
        phase={phase}
        problem={payment.problem}
        isStatusHidden={isStatusHidden}
        onSend={send}
        onNewPayment={() => payment.startOver()}
        onBack={goBack}
      />
    );
  }
  return (
    <Method
      amount={amount}
      onAmount={setAmount}
      onMethod={setStep}
      onCancel={() => setStep('closed')}
    />
  );
}

/** In these phases, a payment from an earlier visit is shown instead of the form. */
const UNDER_WAY_PHASES: readonly Phase[] = ['waiting', 'overdue', 'paid'];

const TITLE = 'Add money';

interface MethodProps {
  amount: number;
  onAmount: (amount: number) => void;
  onMethod: (method: 'mobile' | 'card') => void;
  onCancel: () => void;
}

/**
 * Lets the member pick an amount and a method. An amount of 0 means none is chosen yet, so the
 * mobile and card rows answer with an alert instead of moving on.
 */
function Method({ amount, onAmount, onMethod, onCancel }: MethodProps) {
  const chooseMethod = (method: 'mobile' | 'card') => () =>
    amount ? onMethod(method) : bvAlert('Amount', 'Select an amount first');
  const comingSoon = (name: string) => () =>
    bvAlert('Coming Soon', `${name} is not available yet.`);
  useNewHeading(TITLE);
  return (
    <Card>
      <Heading style={styles.title}>{TITLE}</Heading>
      <Text style={styles.text}>Choose an amount, then select a payment method.</Text>
      <Text style={styles.label}>AMOUNT</Text>
      <View style={styles.amounts}>
        {AMOUNTS.map((choice) => (
          <View key={choice} style={styles.amount}>
            <Chip
              label={`$${choice}`}
              selected={choice === amount}
              onPress={() => onAmount(choice)}
            />
          </View>
        ))}
      </View>
      <Text style={styles.label}>METHOD</Text>
      <MethodRow
        emoji="📱"
        name="Mobile money"
        note="Local operators, instant"
        fee={`M-Pesa charges ${ksh(CHARGE)}`}
        onPress={chooseMethod('mobile')}
      />
      <MethodRow
        isComingSoon
        emoji="💳"
        name="Card"
        note="Visa, Mastercard, Amex"
        fee="2.9% + $0.30"
        onPress={chooseMethod('card')}
      />
      <MethodRow
        isComingSoon
        emoji="🏦"
        name="Bank transfer"
        note="Clears in 1-2 working days"
        fee="No fee"
        onPress={comingSoon('Bank transfer')}
      />
      <MethodRow
        isComingSoon
        emoji="📲"
        name="Device pay"
        note="Apple Pay or Google Pay"
        fee="2.9% + $0.30"
        onPress={comingSoon('Device pay')}
      />
      <TextLink muted title="Cancel" onPress={onCancel} />
    </Card>
  );
}

interface MethodRowProps {
  emoji: string;
  name: string;
  note: string;
  fee: string;
  /**
   * Only adds the "SOON" pill. The row can still be pressed, which is how the card preview opens.
   */
  isComingSoon?: boolean;
  onPress: () => void;
}

function MethodRow({ emoji, name, note, fee, isComingSoon, onPress }: MethodRowProps) {
  return (
    <ListRow
      emoji={emoji}
      title={name}
      text={`${note} · ${fee}`}
      right={isComingSoon && <StatusPill dot={false} tone="warn" label="SOON" />}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 19, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 2 },
  label: {
    marginTop: space.md,
    marginBottom: 6,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 1,
    color: colors.text2,
  },
  // The chips have a margin on their right.
  amounts: { flexDirection: 'row', flexWrap: 'wrap', marginRight: -space.sm },
  // Wider if a large text needs it.
  amount: { minWidth: '33.3%' },
});
