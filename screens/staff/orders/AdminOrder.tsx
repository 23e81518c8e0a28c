/*
 * Shows one order to staff, with the actions they can take on it in the footer. The order is
 * loaded by its id into a local copy, and both the body and the footer are drawn from that copy. A
 * footer button hands the name of its action to `useOrderAction`, and the order that comes back
 * replaces the copy, so the state, the details and the next actions change together without
 * another load. The sheet from that hook is drawn beside the screen, not inside its scrolled
 * content.
 */
import { StyleSheet, Text, View } from 'react-native';
import { LineRow } from '@/member-frame/cards/order/LineRow';
import { OrderStatePill } from '@/member-frame/cards/order/OrderStatePill';
import { PickupCard } from '@/member-frame/cards/order/PickupCard';
import { PriceSummary } from '@/member-frame/cards/order/PriceSummary';
import { Async, Button, Card, Screen } from '@/member-frame/kit';
import { AdminHead, dayAndTime } from '@/member-frame/kit/portal';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { type AdminOrderRecord, adminApi } from '@/screens/staff/calls';
import { c, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { number } from '@/utils/json';
import { hasEnded } from '@/utils/orderStates';
import type { ScreenProps } from '@/utils/routes';
import { orderActionOf } from './actions';
import { OrderFacts, OrderSteps } from './OrderFacts';
import { useOrderAction } from './useOrderAction';

/** Used until the order has loaded. */
const NO_ORDER = { id: 0, number: '', state: 'draft', reviewReason: '' } as const;

export default function AdminOrder({ params, onBack }: Pick<ScreenProps, 'params' | 'onBack'>) {
  // The order list passes `orderId`; `id` is read only if that is null or undefined.
  const orderId = number(params.orderId ?? params.id);
  const load = useAsync(() => adminApi.order(orderId), [orderId]);
  // This copy, not `load.data`, must feed everything below, or the result of an action would not
  // appear until the next load.
  const [order, change] = useLocalCopy(load.data);
  // Hooks have to run on every render, even before there is an order, so `NO_ORDER` fills in. Its
  // id of 0 is not acted on, because the footer that calls `startAction` needs a loaded order.
  const { startAction, busy, sheet } = useOrderAction(order ?? NO_ORDER, (newOrder) =>
    change(() => newOrder),
  );
  // An order can still be held while a load is running or after one has failed. The actions are
  // hidden then, as the list of what is allowed may be out of date.
  const isLoaded = order && !load.loading && !load.error;
  return (
    <>
      <Screen
        onBack={onBack}
        refresh={pullToRefresh(load)}
        footer={
          isLoaded &&
          order.actions.length > 0 && <Actions order={order} busy={busy} onAction={startAction} />
        }
      >
        <AdminHead
          title={order ? `Order ${order.number}` : 'Order'}
          sub={order && `${order.member.name} · ${dayAndTime(order.createdAt)}`}
        />
        <Async load={{ ...load, data: order }}>{(current) => <Body order={current} />}</Async>
      </Screen>
      {sheet}
    </>
  );
}

function Body({ order }: { order: AdminOrderRecord }) {
  // Empty strings mean "none" for `reviewReason` and `staffPickupCode`, so they are compared with
  // ''. The pickup code also disappears once the order has ended. A refund in any state other than
  // `due` is shown as paid back, with its reference.
  const { state, refund, reviewReason, staffPickupCode } = order;
  return (
    <>
      <View style={styles.state}>
        <OrderStatePill order={order} />
        {refund && (
          <Text style={refund.state === 'due' ? styles.due : styles.refunded}>
            {refund.state === 'due'
              ? `Refund due: ${ksh(refund.amount)}`
              : `Refunded (${order.refundReference})`}
          </Text>
        )}
      </View>
      {reviewReason !== '' && (
        <Card tone="warn" style={styles.box}>
          <Text style={type.h3}>Needs checking</Text>
          <Text style={type.body}>{reviewReason}</Text>
        </Card>
      )}
      {staffPickupCode !== '' && !hasEnded(state) && (
        <Card tone="good" style={styles.box}>
          <Text style={type.small}>
            Pickup code (the member shows this). Don't tell the shop: with this code, it gets the
            money.
          </Text>
          <Text selectable maxFontSizeMultiplier={1.2} style={styles.code}>
            {staffPickupCode}
          </Text>
        </Card>
      )}
      <PickupCard order={order} />
      {order.lines.map((line) => (
        <LineRow key={line.id} line={line} />
      ))}
      <PriceSummary order={order} isPaid={order.payment.paidAt !== ''} />
      <OrderFacts order={order} />
      <OrderSteps order={order} />
    </>
  );
}

interface ActionsProps {
  order: AdminOrderRecord;
  busy: boolean;
  onAction: (action: string) => void;
}

/** The actions that staff can do now, in the server's order. */
function Actions({ order, busy, onAction }: ActionsProps) {
  // Cancel is red wherever it stands, and only the first action can be primary. So `ready, cancel`
  // gives a primary and a red button, while `cancel, ready` gives a red and a secondary one. While
  // one action is busy, all the buttons are disabled.
  return (
    <View style={styles.actions}>
      {order.actions.map((action, index) => (
        <Button
          key={action}
          title={orderActionOf(action).label}
          variant={action === 'cancel' ? 'danger' : index === 0 ? 'primary' : 'secondary'}
          disabled={busy}
          onPress={() => onAction(action)}
          style={styles.action}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  state: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.sm,
    marginBottom: space.md,
  },
  due: { fontSize: 14, fontWeight: '700', color: c.red },
  refunded: { flexShrink: 1, fontSize: 14, fontWeight: '700', color: c.green },
  box: { gap: 4 },
  code: { fontSize: 32, fontWeight: '800', letterSpacing: 5, color: c.text },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  action: { flexGrow: 1 },
});
