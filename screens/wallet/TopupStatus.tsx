/*
 * Follows one top-up until it is paid, has failed or can't be confirmed in time. `usePayment` does
 * the checking and yields a phase, and the screen picks one of three layouts from it: success, an
 * ending with a resend button, or waiting. Resending first reminds of the existing payment and
 * creates another only after a check shows that the old one has ended unpaid. The amount and phone
 * come from the pending top-up if there is one, and otherwise from the route.
 */
import { StyleSheet, Text, View } from 'react-native';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import {
  remindOfTopup,
  type Sum,
  topupOnce,
  topupSteps,
  usePendingTopup,
} from '@/member-frame/data/topups';
import { Button, LoadingState } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NewPayment } from '@/member-frame/kit/payment/NewPayment';
import { ALREADY_PAID } from '@/member-frame/kit/payment/paymentState';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { useAction } from '@/member-frame/kit/useAction';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { ksh } from '@/utils/currency';
import { number, text, toSentId } from '@/utils/json';
import { Refused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';

const PAUSE_MS = 3000;
/**
 * About half a minute. Counts checks instead of time, because the app is paused while M-Pesa asks
 * for the PIN.
 */
const MAX_CHECKS = 10;
/**
 * Long enough to read the message, as the success page has no button and leaves by itself.
 */
const SUCCESS_SHOWN_MS = 2000;

const RESEND_FAILED = 'Could not resend';
const NO_PHONE = 'No phone number available for retry';

interface Props extends Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward'> {
  /** Shows the payment form again, if this component replaced it. */
  onNewPayment?: () => void;
}

/** Waits until a top-up has arrived, and can send the prompt again. */
export default function TopupStatusScreen(props: Props) {
  // When opened as a page of its own there is no form to uncover, so a new payment navigates to
  // one.
  const { onNavigate: go, onForward, onNewPayment = () => go('topup') } = props;
  const pendingTopup = usePendingTopup();
  // The stored payment wins over the route, whose parameters may belong to an earlier request.
  const params = pendingTopup.payment ?? props.params;
  const amount = number(params.amount) || 200;
  const phone = text(params.phone);
  const amountText = ksh(amount);

  const once = topupOnce(go, ALREADY_PAID);
  // Built anew on each render, which is why `isForPage` compares content and not identity.
  const sum = { shillings: amount };
  const payment = usePayment({
    ...topupSteps,
    pending: pendingTopup,
    promptedPaymentId: toSentId(params.paymentId) || undefined,
    once,
    isForPage: (lastSum) => sameContent(lastSum, sum),
    alert: 'Failed',
    failure: RESEND_FAILED,
    // Returns a top-up only if a new payment was started. `undefined` means that the known payment
    // stands, either reminded of or already paid.
    resend: async (paymentId) => {
      // Read before the first `await`, while this call's key is the current one. `start` runs
      // later, after other requests, and gets the key back through `withIdempotencyKey`.
      const key = currentIdempotencyKey();
      try {
        await remindOfTopup({ paymentId, amount, total: amount, phone });
        return undefined;
      } catch (error) {
        // Any other error, such as a lost connection, doesn't tell whether the reminder went out.
        // Going on from there could lead to a second payment, so it is passed on.
        if (!(error instanceof Refused)) throw error;
        // The server also refuses this if the top-up has been paid since.
        const outcome = topupSteps.outcomeOf(await topupSteps.check(paymentId));
        // Nothing is left to send, and starting again would charge the member twice.
        if (outcome === 'paid') return undefined;
        // The last prompt is still open. Only "Start a new payment" may create a second one.
        if (!outcome) throw error;
        // Checked this late because only a new payment needs the number here; a paid or still open
        // one is dealt with above.
        if (!phone) throw new Error(NO_PHONE);
        return await withIdempotencyKey(key, () => topupSteps.start(sum, phone));
      }
    },
    firstPause: 0,
    pause: PAUSE_MS,
    // A count of 10 still goes on waiting, and 11 is the first to give up.
    giveUp: ({ checkCount }) => checkCount > MAX_CHECKS,
  });
  const { phase, problem } = payment;

  // Turns whatever isn't "sent" into `ALREADY_PAID`, the same marker that `topupOnce` was given
  // above. The alert about a new prompt is then shown for "sent" alone.
  const resending = useAction(
    async (_: Sum) => ((await payment.resend()) === 'sent' ? 'sent' : ALREADY_PAID),
    {
      alert: 'Failed',
      failure: RESEND_FAILED,
      // Includes the list of transactions. Without it, the other pages that add money would take an
      // earlier top-up for the result of this request.
      once: { ...once, awayButton: undefined },
      onDone: (result) => {
        if (result === 'sent')
          bvAlert('Resent', 'Check your phone for the new Mobile Money prompt.');
      },
    },
  );
  // With a payment id, the existing payment is resent. Without one there is nothing to remind of,
  // so a payment is started for the phone, and lacking that too, the member is told why nothing
  // happens.
  const resend = () => {
    if (payment.paymentId !== undefined) void resending.run(sum);
    else if (phone) void payment.start(sum, phone);
    else bvAlert('Failed', NO_PHONE);
  };

  // Offered while waiting and when overdue, as a deliberate step apart from "Resend". `startOver`
  // receives the way to the form instead of the button calling it directly.
  const newPayment = <NewPayment onPress={() => payment.startOver(onNewPayment)} />;

  // Stands above the returns below because hooks must run on every render, whatever the phase.
  useEffectWhen(phase === 'paid', () => onForward('wallet'), SUCCESS_SHOWN_MS);

  if (phase === 'paid') {
    return (
      <MintPage step={phase} centred>
        <Headline
          symbol={<ResultSign isSuccess />}
          title="Top up successful!"
          text={`${amountText} has been added to your wallet.`}
        />
      </MintPage>
    );
  }
  if (phase === 'failed' || phase === 'overdue' || phase === 'unsure') {
    // A `problem` reported by the payment takes precedence over the standard words for the phase.
    const [title, words] = ENDINGS[phase];
    return (
      <MintPage
        step={phase}
        centred
        footer={
          <>
            <View style={styles.buttons}>
              <Button
                title="Resend"
                variant="secondary"
                busy={resending.busy}
                onPress={resend}
                style={styles.button}
              />
              <Button title="Back to wallet" onPress={() => go('wallet')} style={styles.button} />
            </View>
            {phase === 'overdue' && newPayment}
          </>
        }
      >
        <Headline
          symbol={phase === 'failed' ? <ResultSign /> : '⏳'}
          title={title}
          text={problem ?? words}
        />
      </MintPage>
    );
  }
  // Reached in the phases not handled above. The phone is shown in part: "254712345678" becomes
  // "2547 ***678".
  return (
    <MintPage
      step={phase}
      centred
      footer={
        <>
          <TextLink
            title={`Didn't get a prompt? ${resending.busy ? 'Sending...' : 'Resend'}`}
            disabled={resending.busy}
            onPress={resend}
          />
          {newPayment}
        </>
      }
    >
      <LoadingState height={110} />
      <Headline
        title="Waiting for Mobile Money..."
        text={`Check your phone and enter your Mobile Money PIN to complete the ${amountText} top up.`}
      />
      {phone !== '' && (
        <Text style={styles.sent}>
          {'Request sent to '}
          <Text style={styles.phone}>{`${phone.slice(0, 4)} ***${phone.slice(-3)}`}</Text>
        </Text>
      )}
    </MintPage>
  );
}

/**
 * The keys must match the phases tested before the lookup. `unsure` has no words of its own and
 * depends on `problem` for its text.
 */
const ENDINGS = {
  failed: ['Payment failed', 'The payment was cancelled or failed.'],
  overdue: [
    'Not confirmed yet',
    'If you have paid, the money will still reach your wallet, so don’t pay again.',
  ],
  unsure: ['Not confirmed yet', ''],
} as const;

/**
 * Without `isSuccess` it is the red cross. Hidden from screen readers, since the title beside it
 * says the same.
 */
const ResultSign = ({ isSuccess }: { isSuccess?: boolean }) => (
  <Text
    aria-hidden
    allowFontScaling={false}
    style={[styles.sign, { backgroundColor: isSuccess ? colors.greenVal : colors.red }]}
  >
    {isSuccess ? '✓' : '✗'}
  </Text>
);

/**
 * `sign` is a circle because its radius is half of 76, and `lineHeight` must follow the height to
 * keep the mark centred.
 */
const styles = StyleSheet.create({
  sign: {
    width: 76,
    height: 76,
    borderRadius: 38,
    overflow: 'hidden',
    fontSize: 36,
    fontWeight: '800',
    lineHeight: 76,
    textAlign: 'center',
    color: colors.btnInk,
  },
  sent: { fontSize: 15, textAlign: 'center', color: colors.text2 },
  phone: { fontWeight: '700', color: colors.text1 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  button: { flexGrow: 1, flexBasis: 130 },
});
