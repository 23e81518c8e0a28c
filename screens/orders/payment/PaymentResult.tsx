/*
 * Builds the screens a member sees when paying did not lead to a confirmed order. UnderReview and
 * FailedPayment choose the icon, colour, wording and buttons, then hand them to PaymentResult,
 * which lays them out in a live region with the status role so that screen readers can announce
 * the outcome. Nothing is stored here: the wording follows from the order passed in, and each
 * button only calls back to the parent.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { Order } from '@/member-frame/data/orders';
import { Button, Heading } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { unpaidText } from '@/screens/orders/checkout';
import { RefundBox } from '@/screens/orders/RefundBox';
import { c, space, type } from '@/theme/tokens';

/** Shown if staff have to check the payment, or if the app doesn't know the order's state. */
export function UnderReview({ onOrder }: { onOrder: () => void }) {
  return (
    <PaymentResult
      icon="hourglass-outline"
      color={c.goldDark}
      title="We are checking your payment"
      text="Your payment arrived, but something needs a person to confirm. Brivano support will sort it out; you do not need to pay again."
    >
      <Button title="View order" onPress={onOrder} />
    </PaymentResult>
  );
}

interface FailedPaymentProps {
  order: Order;
  onRetry: () => void;
  onShop: () => void;
}

export function FailedPayment({ order, onRetry, onShop }: FailedPaymentProps) {
  const { state, refund, payment } = order;
  // Any state other than draft is worded as a cancelled order, so render this only once the
  // payment has ended. A draft can still be paid, which is why it alone gets "Try again".
  const isCart = state === 'draft';
  // The shop may also have cancelled an order that was paid.
  const noChargeText = !refund && !payment.paidAt ? 'Nothing was taken.' : undefined;
  // For example, a cancelled order with neither a refund nor `paidAt` reads "Nothing was taken.";
  // once `paidAt` is set, the text is undefined and the paragraph is left out.
  return (
    <PaymentResult
      icon="close-circle-outline"
      color={c.red}
      title={isCart ? 'Payment not completed' : 'Order cancelled'}
      text={isCart ? unpaidText(order) : noChargeText}
    >
      {refund && <RefundBox refund={refund} payment={payment} />}
      {isCart && <Button title="Try again" onPress={onRetry} />}
      <Button title="Back to the shop" variant="secondary" onPress={onShop} />
    </PaymentResult>
  );
}

interface PaymentResultProps {
  icon: IconName;
  color: string;
  title: string;
  /**
   * Without it, the children follow the title directly.
   */
  text?: string;
  children: ReactNode;
}

/** Shows the result of a payment that has ended without an order. */
export function PaymentResult({ icon, color, title, text, children }: PaymentResultProps) {
  return (
    <LiveRegion role="status" style={styles.ending}>
      <Icon name={icon} size={64} color={color} style={styles.centred} />
      <Heading style={[type.h2, styles.centred]}>{title}</Heading>
      {text && <Text style={styles.text}>{text}</Text>}
      {children}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  ending: { gap: 12, paddingTop: space.lg },
  centred: { textAlign: 'center' },
  text: {
    ...type.body,
    marginBottom: space.sm,
    lineHeight: 21,
    textAlign: 'center',
    color: c.muted,
  },
});
