/*
 * Shows one order as a card in the staff list, with a shortcut for its next action. The upper part
 * is a single pressable area that opens the order; the button below it starts the action through
 * `useOrderAction`. That hook also supplies the sheet the card draws, and it calls `onChange` when
 * the order has changed, so the list can load again.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { OrderStatePill } from '@/member-frame/cards/order/OrderStatePill';
import { Button, Card } from '@/member-frame/kit';
import { dayAndTime } from '@/member-frame/kit/portal';
import type { AdminOrderRecord } from '@/screens/staff/calls';
import { c, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { orderActionOf } from './actions';
import { useOrderAction } from './useOrderAction';

interface OrderCardProps {
  order: AdminOrderRecord;
  onOpen: () => void;
  onChange: () => void;
}

export function OrderCard({ order, onOpen, onChange }: OrderCardProps) {
  // Each card has its own hook, so `busy` disables the button of this card only. `onChange` takes
  // no arguments: the card keeps no copy of the order and relies on its parent for new data.
  const { startAction, busy, sheet } = useOrderAction(order, onChange);
  const { number, merchant, member, lines, amounts, fulfilment, payment, refund } = order;
  // The first action that isn't `cancel` is offered: `cancel, ready` gives `ready`, and `cancel`
  // alone gives no button. Cancelling is left to the order's own screen.
  const nextAction = order.actions.find((action) => action !== 'cancel');
  // The button and the sheet are outside the `Pressable`, so using them doesn't open the order as
  // well. The time shown is that of the payment, or of the order's creation while `paidAt` is
  // empty.
  return (
    <Card>
      <Pressable
        role="button"
        aria-label={`Order ${number}, ${merchant.name}, ${order.stateLabel}`}
        onPress={onOpen}
        style={({ pressed }) => [styles.words, pressed && styles.pressed]}
      >
        <View style={styles.line}>
          <Text style={type.h3}>{number}</Text>
          <Text style={type.small}>{dayAndTime(payment.paidAt || order.createdAt)}</Text>
        </View>
        <Text style={styles.who}>{`${merchant.name} · ${member.name}`}</Text>
        <Text numberOfLines={2} style={type.small}>
          {lines.map(({ qty, name }) => `${qty}\u00d7 ${name}`).join(', ')}
        </Text>
        <View style={styles.line}>
          <OrderStatePill order={order} />
          <Text style={styles.total}>{ksh(amounts.total)}</Text>
        </View>
        {fulfilment.label !== '' && (
          <Text style={type.small}>{fulfilment.summary || `Pickup ${fulfilment.label}`}</Text>
        )}
        {refund?.state === 'due' && <Text style={styles.due}>Refund due</Text>}
      </Pressable>
      {nextAction !== undefined && (
        <Button
          title={orderActionOf(nextAction).label}
          accessibilityLabel={`${orderActionOf(nextAction).label}: ${number}`}
          variant="secondary"
          disabled={busy}
          onPress={() => startAction(nextAction)}
          style={styles.next}
        />
      )}
      {sheet}
    </Card>
  );
}

const styles = StyleSheet.create({
  words: { gap: 6 },
  pressed: { opacity: 0.75 },
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 6,
  },
  who: { fontSize: 14, fontWeight: '600', color: c.text },
  total: { fontSize: 15, fontWeight: '800', color: c.text },
  due: { fontSize: 13, fontWeight: '700', color: c.red },
  next: { marginTop: 12 },
});
