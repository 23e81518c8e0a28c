/*
 * Follows a started purchase until it is active, then moves on to the enrolled page. `usePayment`
 * drives the repeated checks and yields a phase, which selects the wording, while the manual check
 * and the resend feed back into the same payment. Three separate signals can end the wait: an
 * order covered by earnings, a purchase found to be already bought, or a check that reports an
 * active membership. Notices are stored together with a phase, so they give way to the standard
 * text when the phase moves on.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { Id } from '@/api/methods/route';
import {
  buyMembership,
  isBought,
  MEMBERSHIP_IS_ACTIVE,
  type PurchaseState,
  purchaseOnce,
  readPurchaseState,
  usePendingPurchase,
} from '@/member-frame/data/memberships';
import { Button, Card, LoadingState, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { outcomeReader, type Phase } from '@/member-frame/kit/payment/paymentState';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c, space, type } from '@/theme/tokens';
import { kshCents, useMoney } from '@/utils/currency';
import { twoDigits } from '@/utils/dates';
import { messageOf } from '@/utils/failure';
import { text, toSentId } from '@/utils/json';
import { localPhone } from '@/utils/phone';
import type { ScreenProps } from '@/utils/routes';
import { orderIn, rateInWords } from './join/sums';

interface Props extends Pick<ScreenProps, 'params' | 'onForward' | 'onBack'> {
  /** Shows the payment form again, if this component replaced it. */
  onNewPayment?: () => void;
}

const PAUSE_MS = 3_000;
/**
 * Thirty checks with a 3-second pause come to roughly 90 seconds, plus the time the requests take.
 */
const MAX_CHECKS = 30;
/**
 * Has to stay under a minute, because the countdown label has a fixed "00:" in front of the
 * seconds.
 */
const RESEND_MS = 45_000;

const paymentOutcomeOf = outcomeReader([], ['failed', 'cancelled']);

/**
 * An active membership counts as paid whatever its payment record says, so it is tested first. The
 * payment's own status matters only while the membership isn't active.
 */
const outcomeOf = ({ state, payment }: PurchaseState) =>
  state === 'active' ? 'paid' : paymentOutcomeOf(payment);

/**
 * The reason is used for a failed payment only; an overdue one has a fixed text and the other
 * phases have none.
 */
function messageFor(phase: Phase, reason = ''): string {
  if (phase === 'failed') return reason || 'The payment was not completed.';
  if (phase !== 'overdue') return '';
  return 'We have not seen a confirmation yet. You can check again or resend the prompt.';
}

/** Waits until the member has approved the payment on their phone, then opens the next page. */
export default function V1CoursePayStatus(props: Props) {
  // When the page was opened by navigation, the form lies behind it, so going back serves as the
  // way to a new payment.
  const { params, onForward, onBack, onNewPayment = onBack } = props;
  const order = orderIn(params);
  const tierCode = text(params.tierCode);
  const pendingPurchase = usePendingPurchase(tierCode);
  // The pending purchase takes precedence, so a resend goes to the number it was started with.
  const phone = pendingPurchase.payment?.phone ?? text(params.phone);
  // The params use 0 for "no id", which becomes `undefined` here so that it is never checked as a
  // payment.
  const membershipId = toSentId(params.membershipId) || undefined;
  // State without a setter keeps the id from the first render. After a resend the payment has a
  // new id, and this one still identifies the earlier prompt.
  const [firstId] = useState(pendingPurchase.payment?.paymentId ?? membershipId);
  // A covered order passes no payment id, as no prompt was sent and there is nothing to wait for.
  const payment = usePayment({
    pending: pendingPurchase,
    promptedPaymentId: order.covered ? undefined : membershipId,
    async check(id: Id) {
      const latest = await readPurchaseState(id);
      // Say the first id is 41 and a resend produced 42. If 42 is active, or if 41 is itself the
      // id being checked, one read is enough. Otherwise 41 is read too, and it is returned only if
      // it is active; if not, the state of 42 stands.
      if (firstId === undefined || firstId === id || latest.state === 'active') return latest;
      // The earlier prompt may still be on the phone, and the member may approve that one.
      const earlierPurchase = await readPurchaseState(firstId);
      return earlierPurchase.state === 'active' ? earlierPurchase : latest;
    },
    resend: async () => {
      const purchase = await buyMembership(tierCode, phone);
      // Tied to 'waiting' and not to the phase at the time of the press: a notice stored under
      // 'overdue' would disappear as soon as the phase changed. `showNotice` is declared further
      // down, which works because this callback runs after the render.
      showNotice(purchase.message || 'Prompt sent again — check your phone.', 'waiting');
      return purchase.id || undefined;
    },
    outcomeOf,
    giveUp: ({ checkCount }) => checkCount >= MAX_CHECKS,
    pause: PAUSE_MS,
  });
  const { phase, answer, promptedAt } = payment;
  const [isPaid, setPaid] = useState(params.isPaid === true);
  const isDone = order.covered || isPaid || phase === 'paid';
  const hasFailed = phase === 'failed';

  // Shown until the status of the payment changes.
  const [notice, setNotice] = useState({ message: text(params.message), phase });
  // By default a notice belongs to the phase of the render in which the callback was created.
  const showNotice = (newMessage: string, noticePhase = phase) =>
    setNotice({ message: newMessage, phase: noticePhase });
  // A notice stored under 'waiting' is shown during that phase only; once the phase is 'overdue',
  // the text comes from `messageFor`.
  const message = notice.phase === phase ? notice.message : messageFor(phase, answer?.message);

  const [isChecking, setChecking] = useState(false);
  const plan = { code: tierCode, name: order.tierName };
  // `resend` needs no plan, but the argument is kept with the run, so `match` and `onDone` can
  // compare against the plan it was started for.
  const resending = useAction((_: typeof plan) => payment.resend(), {
    onFailure(error) {
      showNotice(messageOf(error) || 'Could not resend the prompt.');
      return true;
    },
    once: {
      ...purchaseOnce,
      match: (newEntries, boughtPlan) => (isBought(newEntries, boughtPlan) ? 'paid' : undefined),
      extraText: (result) => (result === 'paid' ? MEMBERSHIP_IS_ACTIVE : ''),
    },
    // A result for another tier must not complete this page, hence the comparison of codes.
    onDone: (result, [boughtPlan]) => setPaid(result === 'paid' && boughtPlan.code === tierCode),
  });
  const busy = isChecking || resending.busy;
  const left = useCountdown(promptedAt + RESEND_MS);

  // Navigation happens in an effect, not during the render. The receipt is empty when no check has
  // answered, as with a covered order.
  useEffectWhen(isDone, () =>
    onForward('community-course-enrolled', { ...order, receipt: answer?.receipt ?? '' }),
  );

  async function checkStatus(): Promise<void> {
    if (busy) return;
    setChecking(true);
    // Without a payment id there is nothing to ask, so the result is "No confirmation yet." Any
    // definite outcome, paid or failed, adds no notice, because the phase brings its own text. A
    // rejected check becomes a message too, so the checking flag is still cleared below.
    const problem = await (payment.paymentId ? payment.check() : Promise.resolve(undefined)).then(
      (status) => (status && outcomeOf(status) ? undefined : 'No confirmation yet.'),
      () => 'Could not reach the server.',
    );
    if (problem) showNotice(problem);
    setChecking(false);
  }

  const resendPrompt = () => {
    // Does nothing without a tier code and a phone, or while a check or another resend is running.
    if (!busy && tierCode && phone) void resending.run(plan);
  };

  // Fills the moment between completion and navigation, so that the steps and the resend link
  // aren't offered for a finished payment.
  if (isDone) {
    return (
      <Screen title="Payment complete" onBack={onBack}>
        <Card>
          <LoadingState label="Confirming…" />
        </Card>
      </Screen>
    );
  }
  // The number is shown after "+254", so a leading 0 is dropped: a local "0712345678" appears as
  // "+254 712345678".
  return (
    <Screen title={hasFailed ? 'Payment not completed' : 'Check your phone'} onBack={onBack}>
      <StatusPill
        tone={hasFailed ? 'bad' : 'warn'}
        label={hasFailed ? 'PAYMENT NOT COMPLETED' : 'PAYMENT PENDING'}
      />
      {!hasFailed && (
        <>
          <Text style={styles.sent}>We sent an M-Pesa payment prompt to</Text>
          <Text style={type.h2}>{`+254 ${localPhone(phone).replace(/^0/, '')}`}</Text>
        </>
      )}
      <Amount {...order} />
      {!hasFailed && <Steps />}
      <Card>
        <View style={styles.line}>
          {!hasFailed && <ActivityIndicator aria-hidden color={c.green} />}
          <Text style={type.h3}>{hasFailed ? 'Not completed' : 'Waiting for confirmation'}</Text>
        </View>
        <LiveRegionText style={styles.message}>{message}</LiveRegionText>
        <Button title={isChecking ? 'Checking…' : 'Check status now'} onPress={checkStatus} />
        <TextLink
          title={left > 0 ? `Resend prompt in 00:${twoDigits(left)}` : 'Resend prompt'}
          disabled={left > 0 || busy}
          onPress={resendPrompt}
        />
        <TextLink title="Use a different number" onPress={() => payment.startOver(onNewPayment)} />
        <Text style={styles.quiet}>
          Leaving this screen does not cancel the prompt — it expires on your phone by itself.
        </Text>
      </Card>
      <Text style={styles.quiet}>Never share your M-Pesa PIN. Brivano will never ask for it.</Text>
    </Screen>
  );
}

function Amount({ dueUsd, dueKes, rate }: ReturnType<typeof orderIn>) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Card tone="good" style={styles.amount}>
      <Text style={type.small}>Amount to confirm</Text>
      <Text style={styles.figure}>{fmtWalletUSD(dueUsd)}</Text>
      <Text style={type.h3}>{kshCents(dueKes)}</Text>
      <Text style={type.small}>{`Temporary rate · ${rateInWords(rate)}`}</Text>
    </Card>
  );
}

const STEPS = [
  'Open the M-Pesa prompt on your phone',
  'Confirm the amount and enter your M-Pesa PIN',
  'Stay here — we check for the payment automatically',
];

/**
 * The numbers come from the position in `STEPS`, so reordering the texts renumbers them. Font
 * scaling is off for the digit because its circle has a fixed size of 24 and clips whatever
 * overflows.
 */
function Steps() {
  return (
    <Card>
      <Text style={type.h3}>Complete payment</Text>
      {STEPS.map((step, index) => (
        <View key={step} style={styles.step}>
          <Text allowFontScaling={false} style={styles.number}>
            {index + 1}
          </Text>
          <Text style={styles.words}>{step}</Text>
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  sent: { ...type.body, marginTop: space.md },
  amount: { marginTop: space.md },
  figure: { fontSize: 28, fontWeight: '800', color: c.greenDark },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  message: { ...type.body, marginVertical: space.sm },
  quiet: { ...type.small, textAlign: 'center' },
  step: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginTop: space.sm },
  number: {
    width: 24,
    height: 24,
    borderRadius: 12,
    overflow: 'hidden',
    lineHeight: 24,
    fontSize: 13,
    fontWeight: '800',
    textAlign: 'center',
    color: c.white,
    backgroundColor: c.green,
  },
  words: { ...type.body, flex: 1 },
});
