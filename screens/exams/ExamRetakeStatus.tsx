/*
 * Follows one M-Pesa top-up and shows a screen for each stage that `usePayment` reports. The
 * payment's details come from the route's params, overlaid with the pending top-up, and
 * `topupSteps` supplies the steps for checking it. The `phase` then picks the heading and the
 * screen: waiting, paid, overdue, or a last one for whatever else ends the payment. Both ways to
 * pay again go through `openForm`, so that `startOver` is involved before the form returns.
 */
import { StyleSheet } from 'react-native';
import { topupSteps, usePendingTopup } from '@/member-frame/data/topups';
import { Button, LoadingState, Screen } from '@/member-frame/kit';
import { NewPayment } from '@/member-frame/kit/payment/NewPayment';
import type { Phase } from '@/member-frame/kit/payment/paymentState';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useNewHeading } from '@/platform/tapRule';
import { space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { firstFilled, number, text, toSentId } from '@/utils/json';
import { localPhone } from '@/utils/phone';
import type { ScreenProps } from '@/utils/routes';
import { courseIdIn, examIdIn } from './params';
import { TextCard } from './TextCard';

interface Props extends Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack' | 'onBalanceChange'> {
  /** Set by the payment form when it shows this page instead of itself. */
  onNewPayment?: () => void;
}

/**
 * Three minutes. `giveUp` compares with `>`, so a wait of exactly this length still goes on.
 */
const PATIENCE_MS = 180_000;

/** Waits for the member to confirm the M-Pesa prompt. */
export default function V1ExamRetakeStatus(props: Props) {
  const { onNavigate: go, onBack, onBalanceChange } = props;
  const certId = examIdIn(props.params);
  const courseId = courseIdIn(props.params);
  // The default navigates to the form's route. When the form renders this page in its own place,
  // it passes a callback instead, because the route is already the right one.
  const { onNewPayment = () => go('community-exam-retake', { certId, courseId }) } = props;
  const pendingTopup = usePendingTopup();
  // The pending top-up is spread last, so it wins over the params, which may describe an earlier
  // payment. Without one, spreading undefined adds nothing and the params stand.
  const params: ScreenProps['params'] = { ...props.params, ...pendingTopup.payment };
  const { phase, answer, startOver } = usePayment({
    pending: pendingTopup,
    promptedPaymentId: toSentId(params.paymentId) || undefined,
    ...topupSteps,
    firstPause: 1500,
    pause: 4000,
    giveUp: ({ ms }) => ms > PATIENCE_MS,
  });
  const isPaid = phase === 'paid';
  // Reported from an effect rather than during the render, because the callback belongs to the
  // parent.
  useEffectWhen(isPaid, onBalanceChange);
  // A phase without an entry in `HEADINGS` counts as failed, like the last return below. A new
  // phase needs both an entry and a branch, or members will read that nothing was taken.
  const heading = HEADINGS[phase] ?? 'That payment did not go through';
  useNewHeading(heading);
  const openExam = () => go('community-exam-intro', { certificationId: certId, courseId });
  const openForm = () => startOver(onNewPayment);

  // This is the one screen here without `onBack`; `NewPayment` is the way out it offers.
  if (phase === 'waiting') {
    // `total` goes first and `amount` fills in for it if it is empty. The paid screen names
    // `amount`, which is what reaches the balance.
    const total = ksh(number(firstFilled(params.total, params.amount)));
    return (
      <Screen title="M-Pesa payment">
        <LoadingState height={120} />
        <TextCard
          title={heading}
          text={[
            `A prompt for ${total} has gone to ${localPhone(text(params.phone))}. Enter your M-Pesa PIN to confirm it.`,
            'Keep this screen open — it updates on its own.',
          ]}
        />
        <NewPayment onPress={openForm} />
      </Screen>
    );
  }
  if (isPaid) {
    // Not every answer has to carry a balance. Without a number the sentence is left out, rather
    // than showing a wrong sum.
    const balance =
      typeof answer?.balance === 'number' ? ` Your balance is now ${ksh(answer.balance)}.` : '';
    return (
      <Screen title="M-Pesa payment" onBack={onBack}>
        <TextCard
          tone="good"
          title={heading}
          text={[
            `${ksh(number(params.amount))} is in your balance.${balance}`,
            `The ${params.isRetake === false ? 'exam' : 'retake'} fee is taken when you start the exam, not now.`,
          ]}
        />
        <Button title="Go to the exam" onPress={openExam} />
      </Screen>
    );
  }
  // Overdue isn't failed: the money may still come, so this text asks the member to look at the
  // balance before paying again.
  if (phase === 'overdue') {
    return (
      <Screen title="M-Pesa payment" onBack={onBack}>
        <TextCard
          title={heading}
          text="We have stopped checking, but the payment may still arrive. If you entered your PIN, give it a minute and look at your balance before paying again."
        />
        <Button title="Check the exam screen" onPress={openExam} />
        <NewPayment onPress={openForm} />
      </Screen>
    );
  }
  return (
    <Screen title="M-Pesa payment" onBack={onBack}>
      <TextCard
        tone="warn"
        title={heading}
        text="Nothing was taken. You can try again, or use a different M-Pesa number."
      />
      <Button title="Try again" onPress={openForm} />
      <Button
        title="Back to the exam"
        variant="secondary"
        onPress={openExam}
        style={styles.second}
      />
    </Screen>
  );
}

const HEADINGS: Partial<Record<Phase, string>> = {
  waiting: 'Check your phone',
  paid: '✓ Payment received',
  overdue: 'Still waiting',
};

const styles = StyleSheet.create({ second: { marginTop: space.sm } });
