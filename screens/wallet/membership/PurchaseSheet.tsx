/*
 * Takes a membership purchase from the form to its result, with the `phase` from `usePayment`
 * choosing what is drawn. `Form` collects the phone number, `send` starts the request, and
 * repeated checks with `WAIT_OPTIONS` lead to an `Ending`. If earnings cover the whole price,
 * there is no payment to wait for. An open payment is looked up by plan code through
 * `usePendingPurchase`, so it can be followed by `Purchase` or, while the sheet is closed, by a
 * `PaymentWatcher` for each plan. Both report success through `onPaid`.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { LockedRest } from '@/member-frame/cards/LockedRest';
import {
  billOf,
  buyMembership,
  isBought,
  MEMBERSHIP_IS_ACTIVE,
  type MembershipTier,
  type Plans,
  type PurchaseState,
  purchaseOnce,
  readPurchaseState,
  renewalText,
  usePendingPurchase,
} from '@/member-frame/data/memberships';
import { Button, Heading, LoadingState, Sheet } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { Notice } from '@/member-frame/kit/Notice';
import { NewPayment } from '@/member-frame/kit/payment/NewPayment';
import { ALREADY_PAID, outcomeReader } from '@/member-frame/kit/payment/paymentState';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { shillingsFor, usd, usdCents } from './plans';

const PAUSE_MS = 3_000;
/**
 * With pauses of 3 seconds, 30 checks take about 90 seconds plus the time of the requests. After
 * that the payment is overdue, not failed.
 */
const MAX_CHECKS = 30;
/**
 * Compared with the trimmed text, and only when there is something left to pay.
 */
const MIN_PHONE_LENGTH = 9;

const outcomeOf = outcomeReader([], ['failed', 'cancel', 'cancelled']);

/**
 * Shared by `Purchase` and `PaymentWatcher`, so that a payment is judged by the same rules whether
 * the sheet is open or closed.
 */
const WAIT_OPTIONS = {
  check: readPurchaseState,
  // An active membership settles the matter whatever the payment says. The payment's own status
  // counts only while the membership isn't active.
  outcomeOf: ({ state, payment }: PurchaseState) =>
    state === 'active' ? 'paid' : outcomeOf(payment),
  giveUp: ({ checkCount }: { checkCount: number }) => checkCount >= MAX_CHECKS,
  pause: PAUSE_MS,
};

export interface Choice {
  tier: MembershipTier;
  plans: Plans;
}

interface PurchaseSheetProps {
  tiers: readonly MembershipTier[];
  /**
   * Undefined closes the sheet and starts the watchers.
   */
  choice: Choice | undefined;
  onNavigate: Navigate;
  onClose: () => void;
  onPaid: () => void;
}

/**
 * Sells the chosen plan. While the sheet is closed, still calls `onPaid` when an open payment is
 * confirmed.
 */
export function PurchaseSheet({ tiers, choice, ...handlers }: PurchaseSheetProps) {
  // Keeps the name of the last plan for the title after `choice` is cleared. It is empty until a
  // plan is first chosen.
  const name = useLastDefined(choice)?.tier.name ?? '';
  return (
    <>
      <Sheet
        open={choice !== undefined}
        onClose={handlers.onClose}
        title={`${name} membership`}
        untitled
        maxHeight="90%"
        scroll
      >
        {choice && <Purchase {...choice} {...handlers} />}
      </Sheet>
      {!choice &&
        tiers.map(({ code }) => <PaymentWatcher key={code} code={code} onPaid={handlers.onPaid} />)}
    </>
  );
}

/**
 * A component rather than a loop of hooks, because the number of plans may change between renders.
 * It is mounted only while no plan is chosen, so a payment isn't followed here and in `Purchase`
 * at once. It has no `start` and can only follow a payment that is already open.
 */
function PaymentWatcher({ code, onPaid }: { code: string; onPaid: () => void }) {
  const { phase } = usePayment({ ...WAIT_OPTIONS, pending: usePendingPurchase(code) });
  useEffectWhen(phase === 'paid', onPaid);
  return null;
}

interface PurchaseProps extends Choice {
  onNavigate: Navigate;
  onClose: () => void;
  onPaid: () => void;
}

/**
 * Closing the sheet unmounts this component, so the typed number and the result flag start afresh
 * next time. An open payment is picked up again through `usePendingPurchase`.
 */
function Purchase({ tier, plans, onNavigate: go, onClose, onPaid }: PurchaseProps) {
  const { name } = tier;
  const [phone, setPhone] = useState('');
  /** Whether the result of the last request is shown instead of the form. */
  const [isResultShown, setResultShown] = useState(false);
  // Keeps these initial values when the payment was started before this component was mounted; the
  // texts below then fall back on other sources.
  const [lastPurchase, setLastPurchase] = useState({ covered: false, message: '' });
  const pendingPurchase = usePendingPurchase(tier.code);
  const payment = usePayment({
    ...WAIT_OPTIONS,
    pending: pendingPurchase,
    // Returns the id of the payment to wait for, or `ALREADY_PAID` if earnings covered the price,
    // since no M-Pesa prompt follows in that case.
    start: async (plan: MembershipTier, payerPhone: string) => {
      const { id, ...purchase } = await buyMembership(plan.code, payerPhone);
      setLastPurchase(purchase);
      return purchase.covered ? ALREADY_PAID : id;
    },
    once: {
      ...purchaseOnce,
      before: [plans.currentCode],
      // Uses the same marker as `start` does for a covered purchase, so a plan found to be bought
      // already needs no payment id.
      match: (newEntries, plan) => (isBought(newEntries, plan) ? ALREADY_PAID : undefined),
      extraText: (result) => (result === ALREADY_PAID ? MEMBERSHIP_IS_ACTIVE : ''),
      awayButton: { title: 'See your membership', openPage: () => go('membership') },
    },
    isForPage: ({ code }) => code === tier.code,
  });
  const { phase, answer, problem } = payment;
  useEffectWhen(phase === 'paid', onPaid);
  // Needed for a payment that was open before the sheet was, because `send` never ran for it.
  // Without this, a later failure would show the form instead of the result.
  useEffectWhen(phase === 'waiting', () => setResultShown(true));

  // Sets the flag first, so that a lost reply or failure of this request is shown as a result. The
  // promise isn't awaited, because the outcome arrives through `phase`.
  function send() {
    setResultShown(true);
    void payment.start(tier, phone.trim());
  }

  // The form is for a new purchase and for a second try. When an unsure or failed payment is found
  // on opening, the form also comes first, but only the unsure one passes its problem on as a
  // warning.
  if (phase === 'ready' || (!isResultShown && (phase === 'unsure' || phase === 'failed'))) {
    return (
      <Form
        tier={tier}
        plans={plans}
        phone={phone}
        problem={phase === 'unsure' ? problem : undefined}
        onPhone={setPhone}
        onSend={send}
        onClose={onClose}
      />
    );
  }
  // Prefers the message of the request just sent, then the one stored with an open payment. `||`
  // also skips empty messages.
  const promptText =
    lastPurchase.message ||
    pendingPurchase.payment?.message ||
    'Check your phone for the M-Pesa prompt.';
  switch (phase) {
    case 'paid':
      return (
        <Ending
          title="Membership active"
          color={c.greenDark}
          text={
            lastPurchase.covered ? coveredText(name, lastPurchase.message) : paidText(tier, answer)
          }
          button={{ title: 'Done', onPress: onClose }}
          onClose={onClose}
        />
      );
    // "Try again" only checks the same payment again, because the member may already have been
    // charged. Starting a new one takes the separate `onNewPayment` button.
    case 'overdue':
      return (
        <Ending
          title="Waiting for your approval"
          text="We did not hear back from M-Pesa. If you were charged, your membership will activate on its own — do not pay twice."
          button={{ title: 'Try again', onPress: payment.keepChecking }}
          onNewPayment={() => payment.startOver()}
          onClose={onClose}
        />
      );
    // Here "Try again" sends the request again with the same number, and the `once` options let a
    // plan that was bought in the meantime count as paid.
    case 'unsure':
      return (
        <Ending
          title="Not confirmed yet"
          text={problem ?? ''}
          button={{ title: 'Try again', onPress: send }}
          onClose={onClose}
        />
      );
    // Only the flag changes on "Try again", so the form returns with the typed number still in it.
    case 'failed':
      return (
        <Ending
          title="Payment not completed"
          color={c.red}
          text={problem ?? (answer?.message || 'The payment was not completed.')}
          button={{ title: 'Try again', onPress: () => setResultShown(false) }}
          onClose={onClose}
        />
      );
    // Covers the wait for approval and the time before it, when the request is still being sent
    // and there is no prompt to describe yet.
    default:
      return (
        <LiveRegion>
          <LoadingState height={90} />
          <Text style={styles.title}>
            {phase === 'waiting' ? 'Waiting for your approval' : 'Sending the request…'}
          </Text>
          {phase === 'waiting' && (
            <>
              <Text style={styles.text}>{promptText}</Text>
              <Text style={styles.quiet}>
                Keep this screen open. Enter your M-Pesa PIN on your phone.
              </Text>
              <NewPayment onPress={() => payment.startOver()} />
            </>
          )}
        </LiveRegion>
      );
  }
}

const coveredText = (name: string, message: string) =>
  message || `Your earnings covered ${name} in full — nothing to pay.`;

/**
 * With 4 dollars drawn from earnings on an invoice of 10, it adds that earnings covered 4 of 10.
 * Without an invoice total, or with one of 0, the plan's price stands in. If nothing was drawn the
 * sentence is left out, and a missing receipt number reads "Receipt confirmed."
 */
function paidText({ name, priceUsd }: MembershipTier, answer: PurchaseState | undefined): string {
  const { receipt, earningsDrawn = 0, invoiceTotal } = answer ?? {};
  const intro = `You are on ${name}. Receipt ${receipt || 'confirmed'}.`;
  if (earningsDrawn <= 0) return intro;
  const total = usdCents(invoiceTotal || priceUsd);
  return `${intro} Your earnings covered ${usdCents(earningsDrawn)} of ${total}.`;
}

interface FormProps extends Choice {
  phone: string;
  /** Set if the reply to an earlier request was lost. */
  problem: string | undefined;
  onPhone: (typed: string) => void;
  onSend: () => void;
  onClose: () => void;
}

function Form({ tier, plans, phone, problem, onPhone, onSend, onClose }: FormProps) {
  const { name, priceUsd } = tier;
  const { coveredUsd, wallets, dueUsd } = billOf(plans, tier);
  // If earnings cover 4 of 10 dollars, 6 are due and the price line shows the shillings for those
  // 6. If nothing is due, the phone field is hidden and the button works without a number, so
  // `send` passes on an empty one.
  const isCovered = dueUsd === 0;
  const restText = isCovered
    ? ' — no M-Pesa prompt will be sent.'
    : `, so M-Pesa will ask for the remaining ${usdCents(dueUsd)}.`;
  return (
    <>
      <Heading style={type.h2}>{`${name} membership`}</Heading>
      <Text style={styles.price}>
        {isCovered ? 'Nothing to pay' : ksh(shillingsFor(tier, dueUsd))}
        <Text style={type.small}>{`  · ${usd(priceUsd)}/month`}</Text>
      </Text>
      {coveredUsd > 0 && (
        <Text style={styles.covered}>
          {`${usdCents(coveredUsd)} of it is covered by your earnings${restText}`}
        </Text>
      )}
      <LockedRest dollars={coveredUsd} wallets={wallets} />
      <Text style={styles.covered}>{renewalText(usd(priceUsd))}</Text>
      {!isCovered && (
        <Field
          label="M-Pesa number"
          placeholder="07XX XXX XXX"
          value={phone}
          onChangeText={onPhone}
          keyboardType="phone-pad"
          autoComplete="tel"
          autoCorrect={false}
          autoFocus
        />
      )}
      <View style={styles.buttons}>
        {problem && <Notice tone="orange" title="Not confirmed yet" text={problem} />}
        <Button
          title={isCovered ? `Activate ${name}` : 'Send M-Pesa prompt'}
          disabled={!isCovered && phone.trim().length < MIN_PHONE_LENGTH}
          onPress={onSend}
        />
        <Button title="Close" variant="secondary" onPress={onClose} />
      </View>
    </>
  );
}

interface EndingProps {
  title: string;
  color?: string;
  text: string;
  button: { title: string; onPress: () => void };
  /**
   * Given only for an overdue payment, the one ending from which the member may abandon the open
   * payment.
   */
  onNewPayment?: () => void;
  onClose: () => void;
}

/**
 * Shared by the phases in which nothing is running any more. The live region lets a screen reader
 * announce the result, which replaces the loading state without any action by the member.
 */
function Ending({ title, color = c.text, text, button, onNewPayment, onClose }: EndingProps) {
  return (
    <LiveRegion>
      <Text style={[styles.title, { color }]}>{title}</Text>
      <Text style={styles.text}>{text}</Text>
      <View style={styles.buttons}>
        <Button {...button} />
        <Button title="Close" variant="secondary" onPress={onClose} />
        {onNewPayment && <NewPayment onPress={onNewPayment} />}
      </View>
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  price: { marginVertical: space.sm, fontSize: 24, fontWeight: '800', color: c.greenDark },
  covered: { ...type.body, marginBottom: space.md, lineHeight: 20 },
  title: { ...type.h2, marginTop: space.sm, textAlign: 'center' },
  text: { ...type.body, marginTop: space.sm, lineHeight: 21, textAlign: 'center' },
  quiet: { ...type.small, marginVertical: space.md, textAlign: 'center' },
  buttons: { gap: space.sm, marginTop: space.lg },
});
