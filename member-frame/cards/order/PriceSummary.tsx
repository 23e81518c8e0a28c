/*
 * Lists what makes up the price of an order and ends with the total. The amounts are shown as
 * given, and none is added up here. Saving and VAT disappear at 0, while a fee of 0 stays visible
 * as 'Free'.
 */
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/member-frame/data/orders';
import { Card } from '@/member-frame/kit/Card';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { c, space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

interface PriceSummaryProps {
  order: Pick<Order, 'state' | 'amounts' | 'fulfilment'>;
  /** The money has arrived. */
  isPaid?: boolean;
}

/**
 * `isPaid` decides the label of the total first, so a cancelled order reads 'Not paid' only when
 * no money has arrived.
 */
export function PriceSummary({ order, isPaid }: PriceSummaryProps) {
  const { regular, saving, vat, fee, total } = order.amounts;
  // Members don't pay for cancelled orders.
  const totalLabel = order.state === 'cancelled' ? 'Not paid' : 'You pay with M-Pesa';
  const feeLabel = order.fulfilment.mode === 'delivery' ? 'Delivery' : 'Pickup';
  return (
    <Card>
      <ValueRow label="Items at regular price" value={ksh(regular)} />
      {saving > 0 && (
        <ValueRow label="Member saving" value={`\u2212 ${ksh(saving)}`} color={c.green} />
      )}
      {vat > 0 && <ValueRow label="VAT (16%)" value={ksh(vat)} />}
      <ValueRow label={feeLabel} value={fee > 0 ? ksh(fee) : 'Free'} />
      <View style={styles.rule} />
      <ValueRow label={isPaid ? 'Paid with M-Pesa' : totalLabel} value={ksh(total)} strong />
    </Card>
  );
}

const styles = StyleSheet.create({
  rule: { height: 1, marginVertical: space.xs, backgroundColor: c.border },
});
