/*
 * Tells the member how much money is coming back, whether it has been sent, and which masked
 * number had paid.
 */
import { StyleSheet, Text } from 'react-native';
import type { Order } from '@/member-frame/data/orders';
import { Card } from '@/member-frame/kit';
import { type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

interface RefundBoxProps {
  refund: NonNullable<Order['refund']>;
  /** The money goes back to the phone that paid, which may be somebody else's. */
  payment: Order['payment'];
}

export function RefundBox({ refund, payment: { phoneMasked } }: RefundBoxProps) {
  // Only `refunded` counts as sent. Any other refund state gets the future wording, so a refund of
  // 500 reads as money that "will be sent back" until the state changes.
  const isSent = refund.state === 'refunded';
  const destination = isSent
    ? 'was sent back to your M-Pesa.'
    : 'will be sent back to the M-Pesa number you paid from.';
  return (
    <Card tone="warn" style={styles.box}>
      <Text style={type.h3}>{isSent ? 'Refund sent' : 'Refund on its way'}</Text>
      <Text style={type.body}>{`${ksh(refund.amount)} ${destination}`}</Text>
      {phoneMasked !== '' && (
        <Text style={type.body}>{`The payment came from ${phoneMasked}.`}</Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({ box: { gap: 4 } });
