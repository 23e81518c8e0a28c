/*
 * Fills the wait between sending a payment prompt and the member approving it, with ways to check,
 * resend or stop. Checks and cancellation go through `liveOrder`, while what is drawn comes from
 * the `order` prop, so the parent has to pass the updated order down. Resend reports a refused
 * prompt through `setRefusal`, and that stored message replaces the whole waiting view with a
 * warning. It also decides which callback ends the wait.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { DiamondPanel } from '@/member-frame/cards/order/DiamondPanel';
import { type Order, orderApi } from '@/member-frame/data/orders';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { useAction } from '@/member-frame/kit/useAction';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { Icon } from '@/platform/Icon';
import { NumberedSteps } from '@/screens/orders/NumberedSteps';
import type { LiveOrder } from '@/screens/orders/useOrder';
import { bvAlert } from '@/services/alert';
import { c, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { PaymentResult } from './PaymentResult';
import { Resend } from './Resend';

interface WaitingProps {
  order: Order;
  liveOrder: LiveOrder;
  /** Checks the payment now. */
  checkNow: () => Promise<Order | undefined>;
  /**
   * Called when the payment was stopped, the order is a draft again and no prompt had been
   * refused.
   */
  onStopped: () => void;
  /**
   * Takes the place of `onStopped` when a refusal was showing.
   */
  onCart: () => void;
}

export function Waiting({ order, liveOrder, checkNow, onStopped, onCart }: WaitingProps) {
  const { id, amounts, payment } = order;
  // Stored, so that members who leave the page and come back are still told not to approve the
  // prompt.
  const [refusal, setRefusal] = useKeptState<string | undefined>('refusal', undefined);
  const checking = useAction(
    async () => {
      // The result is dropped on purpose: this component shows nothing from it and relies on
      // `order` changing.
      await liveOrder.read(() => orderApi.status(id, true));
    },
    { alert: 'Could not check' },
  );
  // Shared by the "Stop waiting" choice and the "Back to the cart" button. The second function
  // passed to `change` holds for an order that has left `pending_payment`. A draft result then
  // leads to exactly one callback, chosen by `refusal`; any other state calls neither.
  const stopping = useAction(
    () =>
      liveOrder.change(
        () => orderApi.cancelPayment(id),
        ({ state }) => state !== 'pending_payment',
      ),
    {
      alert: 'Not changed',
      // If the payment arrived first, the order is no longer a draft.
      onDone: ({ state }) => state === 'draft' && (refusal === undefined ? onStopped() : onCart()),
    },
  );
  // Asks first because cancelling can't recall a PIN that was already entered. Only the
  // destructive choice runs `stopping`; the refusal view runs it without this question.
  const askToStop = () =>
    bvAlert(
      'Stop waiting for this payment?',
      'Your cart is kept. If you have already entered your PIN, the payment may still go through; if it does, the order goes ahead and you can cancel it for a full refund.',
      [
        { text: 'Keep waiting', style: 'cancel' },
        { text: 'Stop waiting', style: 'destructive', onPress: stopping.run },
      ],
    );
  // Built once for both views below. It is the primary action while waiting, but steps back to
  // secondary after a refusal, where returning to the cart comes first.
  const checkButton = (
    <Button
      title={checking.busy ? 'Checking…' : 'Check payment status'}
      variant={refusal === undefined ? 'primary' : 'secondary'}
      busy={checking.busy}
      onPress={checking.run}
    />
  );
  // Compared with undefined, not tested for truth, so that even an empty server message counts as
  // a refusal. This view leaves out Resend, so no further prompt can be sent from it.
  if (refusal !== undefined) {
    return (
      <PaymentResult
        icon="alert-circle-outline"
        color={c.goldDark}
        title="Don’t approve the first prompt"
        text={refusal}
      >
        <Button title="Back to the cart" busy={stopping.busy} onPress={stopping.run} />
        {checkButton}
      </PaymentResult>
    );
  }
  // The three progress marks are constants and don't advance with the order, so this view fits
  // only an order that still awaits approval. An empty or missing masked number falls back to
  // "your phone".
  return (
    <>
      <View style={styles.head}>
        <Disc size={62}>
          <Icon name="phone-portrait-outline" size={30} color={c.green} />
        </Disc>
        <Heading style={type.h2}>Waiting for payment</Heading>
        <Text style={styles.amount}>{ksh(amounts.total)}</Text>
        <Text style={type.small}>{`Prompt sent to ${payment.phoneMasked || 'your phone'}`}</Text>
      </View>
      <NumberedSteps
        steps={[
          'Unlock your phone.',
          'Check the M-Pesa prompt from Brivano.',
          'Enter your M-Pesa PIN to approve.',
        ]}
        note="Brivano never asks for your PIN."
      />
      <Card style={styles.progress}>
        <Status label="Prompt sent" mark="done" />
        <Status label="Waiting for your approval" mark="now" />
        <Status label="Order confirmation" />
      </Card>
      <DiamondPanel order={order} />
      <View style={styles.actions}>
        {checkButton}
        <Resend
          key={payment.sentAt}
          order={order}
          liveOrder={liveOrder}
          checkNow={checkNow}
          onRefused={setRefusal}
        />
        <Button title="Cancel" variant="secondary" busy={stopping.busy} onPress={askToStop} />
      </View>
    </>
  );
}

/**
 * One row of the progress card. "now" is handled first with a spinner, so in the icon branch a set
 * `mark` can only mean "done": green tick, normal label. Without a mark, the row gets an empty
 * circle and muted text.
 */
function Status({ label, mark }: { label: string; mark?: 'done' | 'now' }) {
  return (
    <View style={styles.status}>
      <View style={styles.mark}>
        {mark === 'now' ? (
          <ActivityIndicator size="small" color={c.green} />
        ) : (
          <Icon
            name={mark ? 'checkmark-circle' : 'ellipse-outline'}
            size={22}
            color={mark ? c.green : c.muted}
          />
        )}
      </View>
      <Text style={[type.body, styles.words, !mark && styles.muted]}>{label}</Text>
    </View>
  );
}

/**
 * `mark` has a fixed width so that the labels line up whether a row holds the spinner or a
 * 22-point icon.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: 4, marginBottom: space.md },
  amount: { fontSize: 32, fontWeight: '800', color: c.text },
  progress: { gap: 12 },
  status: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  mark: { width: 24, alignItems: 'center' },
  words: { flex: 1 },
  muted: { color: c.muted },
  actions: { gap: space.sm },
});
