/*
 * Offers the ways out of a problem with an order: cancelling it, going back to its payment,
 * calling the shop or contacting support. Which buttons appear depends on the order's state,
 * `canCancel` and the shop's phone number, while support is offered in each state. Cancelling
 * first asks the member and then goes through `change`, and the question and the later description
 * share the words of `refundText`.
 */
import { StyleSheet, Text } from 'react-native';
import { type Order, orderApi } from '@/member-frame/data/orders';
import { Button, Card, Heading } from '@/member-frame/kit';
import { openOutside } from '@/member-frame/kit/openOutside';
import { useAction } from '@/member-frame/kit/useAction';
import type { LiveOrder } from '@/screens/orders/useOrder';
import { bvAlert } from '@/services/alert';
import { space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';

interface HelpProps {
  order: Order;
  change: LiveOrder['change'];
  /**
   * Called once the cancelling has succeeded, not when the member confirms the question.
   */
  onCancelled: () => void;
  onNavigate: Navigate;
}

export function Help({ order, change, onCancelled, onNavigate }: HelpProps) {
  const { id: orderId, state, merchant, cancelNote } = order;
  // The second function recognises a cancelled order, so the result is judged by the order's state
  // and not just by the fact that a reply came.
  const cancelling = useAction(
    () =>
      change(
        () => orderApi.cancel(orderId),
        (latest) => latest.state === 'cancelled',
      ),
    {
      alert: 'Not cancelled',
      onDone: onCancelled,
      once: {
        name: `cancelling order ${orderId}`,
        // The three parts are what was acted on, what happened to it, and what follows for the
        // member.
        describe: () => [`your order from ${merchant.name}`, 'cancelled', refundText(order)],
        isHarmless: true,
      },
    },
  );
  // Sends nothing by itself. Only the "Cancel order" button in the alert starts the request.
  const cancel = () =>
    bvAlert('Cancel this order?', refundText(order), [
      { text: 'Keep order', style: 'cancel' },
      { text: 'Cancel order', style: 'destructive', onPress: cancelling.run },
    ]);
  // The two "Back to payment" buttons exclude each other: a pending payment leads to its status
  // page, a draft to the page that sends a prompt.
  return (
    <Card style={styles.help}>
      <Heading>Need help?</Heading>
      {cancelNote !== '' && <Text style={type.small}>{cancelNote}</Text>}
      {order.canCancel && (
        <Button title="Cancel order" variant="danger" busy={cancelling.busy} onPress={cancel} />
      )}
      {state === 'pending_payment' && (
        <Button
          title="Back to payment"
          onPress={() => onNavigate('community-payment-status', { orderId })}
        />
      )}
      {state === 'draft' && (
        <Button
          title="Back to payment"
          onPress={() => onNavigate('community-checkout-pay', { orderId })}
        />
      )}
      {merchant.phone !== '' && (
        <Button
          title={`Call ${merchant.name}`}
          icon="call-outline"
          variant="secondary"
          onPress={() => openOutside(`tel:${merchant.phone}`)}
        />
      )}
      <Button
        title="Contact Brivano support"
        icon="help-circle-outline"
        variant="secondary"
        onPress={() => onNavigate('support')}
      />
    </Card>
  );
}

/** Returns what the member gets back if they cancel the order now. */
function refundText({ state, amounts: { total, diamonds } }: Order): string {
  if (state === 'pending_payment') return 'Nothing has been taken yet.';
  // Zero diamonds leave this part out. A paid order with a total of 500 and 15 diamonds gives "You
  // get KSh 500 back to your M-Pesa and your 15 diamonds back."
  const gems = diamonds ? ` and your ${diamonds} diamonds back` : '';
  return `You get ${ksh(total)} back to your M-Pesa${gems}.`;
}

const styles = StyleSheet.create({ help: { gap: space.sm } });
