/*
 * Shows the money details of an order and its history, as two separate cards of label and value
 * rows. Both only format what the order record holds, with a dash where there is nothing to show
 * yet.
 */
import { Text } from 'react-native';
import { hasPaidSaving } from '@/member-frame/data/orders';
import { Card } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { dayAndTime } from '@/member-frame/kit/portal';
import type { AdminOrderRecord } from '@/screens/staff/calls';
import { type } from '@/theme/tokens';
import { kshCents } from '@/utils/currency';
import { localPhone } from '@/utils/phone';

/** Who gets which part of the money, as the server has calculated it. */
export function OrderFacts({ order }: { order: AdminOrderRecord }) {
  const { amounts, payment, platformFee, merchantNet, settled } = order;
  // An empty `paidAt` means unpaid, and then both shares show a dash instead of an amount nobody
  // has received. The note about the discount is held back for the same reason, and the payer's
  // number also needs `paidAt`.
  const shareText = (amount: number) => (payment.paidAt ? kshCents(amount) : '—');
  return (
    <Card>
      <ValueRow label="Diamonds" value={amounts.diamonds} />
      <ValueRow selectable label="M-Pesa receipt" value={payment.receipt || '—'} />
      <ValueRow
        selectable
        label="Paid from"
        value={(payment.paidAt && localPhone(payment.phone)) || '—'}
      />
      <ValueRow label="Brivano fee (5%)" value={shareText(platformFee)} />
      <ValueRow label="To the merchant" value={shareText(merchantNet)} />
      {payment.paidAt !== '' &&
        hasPaidSaving({ total: amounts.total, fee: platformFee, net: merchantNet }) && (
          <Text style={type.small}>
            This includes the part of the discount that the shop’s offer balance pays.
          </Text>
        )}
      <ValueRow label="Merchant credited" value={settled ? 'Yes, on collection' : 'Not yet'} />
    </Card>
  );
}

/**
 * Steps keep the order of `timeline`, and one whose time formats to nothing still has its row,
 * with a dash. The cancel row appears only if a reason was recorded.
 */
export function OrderSteps({ order }: { order: AdminOrderRecord }) {
  const { timeline, cancelReason, cancelledBy } = order;
  return (
    <Card>
      {timeline.map(({ key, label, at }) => (
        <ValueRow key={key} label={label} value={dayAndTime(at) || '—'} />
      ))}
      {cancelReason !== '' && (
        <ValueRow label="Cancel reason" value={`${cancelReason} (${cancelledBy})`} />
      )}
    </Card>
  );
}
