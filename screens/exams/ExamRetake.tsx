/*
 * Works out how much cash a member lacks for an exam's fee and asks for that amount through
 * M-Pesa. `readPricedExam` loads the exam, and the loaded fee and balance then decide between the
 * waiting page for a pending top-up, a card saying the balance is enough, and the `TopUp` form.
 * The form keeps the typed amount and number, while the page owns the `sending` action and decides
 * where its result leads. A top-up that has already arrived reloads the exam; another one opens
 * the status route. The exam fee itself isn't charged here.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import {
  agentRepository,
  type ExamInfo,
  FEE_NOT_LOADED,
  feeText,
} from '@/member-frame/data/agents';
import {
  ARRIVED_TOPUP,
  askForTopup,
  chargeFor,
  topupOnce,
  usePendingTopup,
} from '@/member-frame/data/topups';
import { Async, Button, Screen } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { Field } from '@/member-frame/kit/forms/Field';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { type Action, useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c, space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import ExamRetakeStatus from './ExamRetakeStatus';
import { timeUntil } from './intro/timeUntil';
import { courseIdIn, examIdIn } from './params';
import { Note, TextCard } from './TextCard';

export { ExamRetakeStatus };

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack' | 'onBalanceChange'>;

/** Tops up the member's cash by the amount that is missing for an exam's fee. */
export default function V1ExamRetake(props: Props) {
  const { params, onNavigate: go, onBack } = props;
  const certId = examIdIn(params);
  const courseId = courseIdIn(params);
  const load = useAsync(() => readPricedExam(certId), [certId]);
  // The intro route takes the exam's id as `certificationId`, while the retake routes take it as
  // `certId`. Mixing up the two names would send the wrong param.
  const openExam = () => go('community-exam-intro', { certificationId: certId, courseId });
  const { payment: pendingPayment, forget } = usePendingTopup();
  // Stays undefined until the exam has loaded. The texts that can show before then compare with
  // `=== false`, so an unknown value reads as a retake.
  const isRetake = load.data?.isRetake;
  const sending = useAction(askForTopup, {
    failure: NOT_SENT,
    // `ARRIVED_TOPUP` marks money that is already there, so there is nothing to wait for: the
    // refresh reads the new balance and may replace the form with the "enough" card. Otherwise the
    // payment's own fields are spread last and win over params with the same name.
    onDone(payment) {
      if (payment === ARRIVED_TOPUP) load.refresh();
      else go('community-exam-retake-status', { certId, courseId, isRetake, ...payment });
    },
    once: topupOnce(go, ARRIVED_TOPUP),
  });

  // A pending payment takes the form's place, so the member isn't invited to pay twice for one
  // gap. While `sending` is busy the form stays mounted and keeps its typed values. `forget`
  // replaces the status page's default way back, which would navigate.
  if (pendingPayment && !sending.busy && load.data && missingAmountOf(load.data) > 0) {
    return (
      <ExamRetakeStatus
        {...props}
        params={{ certId, courseId, isRetake, ...pendingPayment }}
        onNewPayment={forget}
      />
    );
  }
  return (
    <Screen
      title={load.data?.isRetake === false ? 'Pay for the exam' : 'Pay for a retake'}
      onBack={onBack}
    >
      <Async load={load}>
        {(exam) =>
          missingAmountOf(exam) <= 0 ? (
            <TextCard
              tone="good"
              title="You already have enough"
              text={`Your cash balance is ${ksh(exam.cashBalance)} and the ${exam.isRetake ? 'retake' : 'exam'} costs ${ksh(exam.nextFeeLocal)}. Nothing to pay here — the fee is taken when you start the exam.`}
            >
              <Button title="Go to the exam" onPress={openExam} style={styles.button} />
            </TextCard>
          ) : (
            <TopUp
              exam={exam}
              sending={sending}
              onReview={() => (courseId ? go('community-course', { courseId }) : openExam())}
            />
          )
        }
      </Async>
    </Screen>
  );
}

/**
 * With the fee as a plain number, the subtraction in `missingAmountOf` can't give NaN because of a
 * missing fee.
 */
type PricedExam = ExamInfo & { nextFeeLocal: number };

/** Throws if the fee is unknown, because the missing amount is then unknown too. */
async function readPricedExam(certId: number): Promise<PricedExam> {
  const exam = await agentRepository.examInfo(certId);
  const { nextFeeLocal } = exam;
  // A fee of 0 passes, as it is known. The check narrows the local constant but not `exam`, which
  // is why the return puts the checked value back in.
  if (nextFeeLocal === undefined) throw new Error(FEE_NOT_LOADED);
  return { ...exam, nextFeeLocal };
}

/** In shillings. */
const missingAmountOf = ({ nextFeeLocal, cashBalance }: PricedExam): number =>
  nextFeeLocal - cashBalance;

/**
 * In shillings. An amount below this gets a warning and also keeps the send button off, while an
 * amount that merely falls short of the fee gets the warning alone.
 */
const MIN_TOPUP = 10;
const NOT_SENT = 'That top-up could not be started.';

interface TopUpProps {
  exam: PricedExam;
  sending: Action<Parameters<typeof askForTopup>>;
  onReview: () => void;
}

function TopUp({ exam, sending, onReview }: TopUpProps) {
  const missingAmount = missingAmountOf(exam);
  // Undefined means "not edited yet", so the field follows the missing amount, even after a
  // reload. A field the member has emptied holds '' and stays empty, because `??` replaces only
  // null and undefined.
  const [typedAmount, setTypedAmount] = useState<string>();
  const [phone, setPhone] = useState('');
  // Rounded up, since whole shillings rounded down would leave a gap: 4,290 − 1,234.6 = 3,055.4
  // becomes 3,056.
  const amountText = typedAmount ?? String(Math.ceil(missingAmount));
  const amount = number(amountText);
  // Added to the total on the button, but not to the request, which carries `amount` alone. With
  // 3,056 and a charge of 5, the button says 3,061.
  const charge = chargeFor(amount);
  const warning = warningFor(amount, exam);
  // Nine digits fit a number without its leading 0. Spaces, dashes and a plus don't count here,
  // but the number is sent as typed, apart from the trimmed ends.
  const isReady = amount >= MIN_TOPUP && phone.replace(/\D/g, '').length >= 9;

  return (
    <>
      <TextCard title="What you need">
        <ValueRow
          label={exam.isRetake ? 'Retake fee' : 'Fee for this sitting'}
          value={feeText(exam)}
        />
        <ValueRow label="Your cash balance" value={ksh(exam.cashBalance)} />
        <ValueRow strong label="Short by" value={ksh(missingAmount)} />
        <Note text="This adds money to your own balance. The fee is only taken when you start the exam, and anything left over stays yours." />
      </TextCard>
      {exam.cooldownActive && (
        <TextCard
          tone="warn"
          title={`Your next attempt opens ${exam.cooldownEnd ? timeUntil(exam.cooldownEnd) : `in ${exam.cooldownDays} days`}.`}
          text="You can add the money now, but it does not shorten the wait."
        />
      )}
      <TextCard title="Pay with M-Pesa">
        <AmountField
          label="Amount (KES)"
          aria-label="Amount in shillings"
          value={amountText}
          onChangeText={setTypedAmount}
        />
        <Field
          label="M-Pesa number"
          aria-label="Your M-Pesa number"
          value={phone}
          inputMode="tel"
          autoComplete="tel"
          placeholder="07XX XXX XXX"
          onChangeText={(next) => {
            setPhone(next);
            // The last problem may have been about the old number, so it goes when the number
            // changes.
            sending.clear();
          }}
        />
        <ValueRow label="You send" value={ksh(amount)} />
        <ValueRow label="M-Pesa charge" value={charge ? ksh(charge) : 'None'} />
        {[warning, sending.problem].map(
          (message) =>
            message && (
              <LiveRegionText key={message} urgent style={styles.warning}>
                {message}
              </LiveRegionText>
            ),
        )}
        <Button
          title={sending.busy ? 'Sending…' : `Send M-Pesa request for ${ksh(amount + charge)}`}
          disabled={sending.busy || !isReady}
          onPress={() => void sending.run({ shillings: amount }, phone.trim())}
          style={styles.button}
        />
        <Note text="A prompt goes to your phone. Enter your M-Pesa PIN to confirm." />
      </TextCard>
      <Button
        title="Review the course first"
        variant="secondary"
        disabled={sending.busy}
        onPress={onReview}
      />
    </>
  );
}

/**
 * The minimum comes first, so a tiny amount gets that message even if it would cover the gap. With
 * a balance of 1,234.6 and a fee of 4,290, 3,055 gives the second warning and 3,056 gives none.
 */
function warningFor(amount: number, { cashBalance, nextFeeLocal }: PricedExam): string | undefined {
  if (amount < MIN_TOPUP) return `The smallest top-up is ${ksh(MIN_TOPUP)}.`;
  if (cashBalance + amount >= nextFeeLocal) return undefined;
  return `${ksh(amount)} still leaves you short of the ${ksh(nextFeeLocal)} fee. You can send it, but you will need to top up again before sitting.`;
}

const styles = StyleSheet.create({
  button: { marginTop: space.sm },
  warning: { marginTop: space.xs, fontSize: 14, lineHeight: 20, color: c.goldDark },
});
