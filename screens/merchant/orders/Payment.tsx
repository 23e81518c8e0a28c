/*
 * Shows what the customer pays for an order and what the shop gets out of it. The rows run from
 * the subtotal to the total and leave out a saving or VAT of zero. The amounts arrive ready-made
 * in the order; nothing is added up here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { hasPaidSaving } from '@/member-frame/data/orders';
import { Card } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Icon } from '@/platform/Icon';
import type { MerchantOrderRecord } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { c, radius, type } from '@/theme/tokens';
import { kshCents } from '@/utils/currency';

export function Payment({ order }: { order: MerchantOrderRecord }) {
  const { state, amounts, payment, fulfilment } = order;
  // The saving is a positive amount, and its row puts the minus sign in front. A fee of zero reads
  // "Free", whereas the net can be undefined for staff who may not see earnings.
  const { regular, saving, vat, fee, total, platformFee, net } = amounts;
  // Earnings are left out for a cancelled order, which pays the shop nothing. The extra sentence
  // is for a net above the shop's share of the payment: with a total of 570 and a platform fee of
  // 28.5 the share is 541.5, so a net of 621 gets it and 541.5 doesn't.
  return (
    <Card>
      <ValueRow label="Subtotal" value={shillings(regular)} />
      {saving > 0 && (
        <ValueRow label="Offer saving" value={`\u2212 ${shillings(saving)}`} color={c.green} />
      )}
      {vat > 0 && <ValueRow label="VAT (16%)" value={shillings(vat)} />}
      <ValueRow
        label={fulfilment.mode === 'delivery' ? 'Delivery' : 'Pickup'}
        value={fee > 0 ? shillings(fee) : 'Free'}
      />
      <ValueRow strong label="Total" value={shillings(total)} />
      {payment.paid && (
        <View style={styles.paid}>
          <Icon name="checkmark-circle" size={18} color={c.green} />
          <Text style={styles.method}>{`Paid via ${payment.method}`}</Text>
          {payment.receipt !== '' && (
            <Text selectable style={type.small}>{`Ref: ${payment.receipt}`}</Text>
          )}
        </View>
      )}
      {net !== undefined && net > 0 && state !== 'cancelled' && (
        <Text style={[type.small, styles.net]}>
          {(state === 'collected'
            ? `You received ${kshCents(net)} for this order.`
            : `You receive ${kshCents(net)} when the order is complete.`) +
            (hasPaidSaving({ total, fee: platformFee, net })
              ? ' This includes the part of the discount that your offer balance pays.'
              : '')}
        </Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  paid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 8,
    marginTop: 8,
    padding: 10,
    borderRadius: radius.sm,
    backgroundColor: c.greenSoft,
  },
  method: { flexGrow: 1, fontSize: 14, fontWeight: '700', color: c.greenDark },
  net: { marginTop: 10 },
});
