/*
 * Loads one order by its id and lays out everything known about it, from the state and hand-over
 * code down to the prices, the receipt and the help section. `useOrder` holds the order. The first
 * load, the polling, the refresh button and the changes made in `Help` all go through it, so the
 * sections are drawn from the same current order. Which sections appear depends on the order's
 * state and on whether it has a refund or a receipt.
 */
import { useRef } from 'react';
import { type ScrollView, StyleSheet, Text, View } from 'react-native';
import { DiamondPanel } from '@/member-frame/cards/order/DiamondPanel';
import { LineRow } from '@/member-frame/cards/order/LineRow';
import { OrderStatePill } from '@/member-frame/cards/order/OrderStatePill';
import { PickupCard } from '@/member-frame/cards/order/PickupCard';
import { PriceSummary } from '@/member-frame/cards/order/PriceSummary';
import { type Order, orderApi } from '@/member-frame/data/orders';
import { Async, Button, Screen } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { usePolling } from '@/member-frame/kit/usePolling';
import { space, type } from '@/theme/tokens';
import { number } from '@/utils/json';
import { hasEnded } from '@/utils/orderStates';
import type { ScreenProps } from '@/utils/routes';
import { HandoverCode } from './order/HandoverCode';
import { Help } from './order/Help';
import { Hero } from './order/Hero';
import { Timeline } from './order/Timeline';
import { RefundBox } from './RefundBox';
import { useOrder } from './useOrder';

type OrderProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack' | 'onBalanceChange'>;

/**
 * The page polls only in these states. In any other state, and before the first order has arrived,
 * polling is off and new data comes from the refresh controls or from a change made in `Help`.
 */
const CHANGING_STATES: readonly Order['state'][] = [
  'paid',
  'preparing',
  'ready',
  'pending_payment',
];
/**
 * Decides `isPaid` for the diamond panel by state. The price summary decides its own `isPaid` by
 * `paidAt`, so the two can differ: an order in `review` that has a `paidAt` counts as paid there
 * but not in the diamond panel.
 */
const DIAMONDS_NOT_TAKEN: readonly Order['state'][] = ['draft', 'pending_payment', 'review'];

/** Shows one order, from its payment until the member has the goods. */
export default function OrderPage(props: OrderProps) {
  const { params, onNavigate, onBack, onBalanceChange } = props;
  // `orderId` wins when both parameters are present; `id` is used only when `orderId` is null or
  // undefined.
  const orderId = number(params.orderId ?? params.id);
  const loadOrder = () => orderApi.get(orderId);
  const { order, load, read, change } = useOrder(loadOrder);
  // Undefined until an order has loaded, so the code below has to work without a state.
  const state = order?.state;
  const scrollView = useRef<ScrollView>(null);
  // After a cancellation, the diamonds are returned.
  useEffectWhen(state === 'cancelled', onBalanceChange);
  usePolling(() => read(loadOrder), {
    isOn: !!state && CHANGING_STATES.includes(state),
    subject: state ?? '',
    pause: 20_000,
  });
  // The button asks `orderApi.status` instead of repeating `loadOrder` as the polling does. A
  // failure is reported under the alert title given here.
  const refreshing = useAction(
    async () => {
      // The second argument is true only while the payment is pending; in every other state the
      // status is requested with false.
      await read(() => orderApi.status(orderId, state === 'pending_payment'));
    },
    { alert: 'Could not refresh' },
  );
  return (
    <Screen
      title={order ? `Order ${order.number}` : 'Order'}
      onBack={onBack}
      refresh={pullToRefresh(load)}
      scrollRef={scrollView}
      footer={
        order &&
        !hasEnded(order.state) && (
          <Button
            title={refreshing.busy ? 'Refreshing…' : 'Refresh status'}
            icon="refresh"
            variant="secondary"
            busy={refreshing.busy}
            onPress={refreshing.run}
          />
        )
      }
    >
      <Async load={load}>
        {(current) => (
          <>
            <View style={styles.pill}>
              <OrderStatePill order={current} />
            </View>
            <Hero order={current} />
            <HandoverCode order={current} />
            {current.state !== 'pending_payment' && <Timeline steps={current.timeline} />}
            {current.refund && <RefundBox refund={current.refund} payment={current.payment} />}
            <PickupCard order={current} />
            {current.lines.map((line) => (
              <LineRow key={line.id} line={line} />
            ))}
            {current.state !== 'cancelled' && (
              <DiamondPanel order={current} isPaid={!DIAMONDS_NOT_TAKEN.includes(current.state)} />
            )}
            <PriceSummary order={current} isPaid={current.payment.paidAt !== ''} />
            {current.payment.receipt !== '' && (
              <Text selectable style={styles.receipt}>
                {`M-Pesa receipt ${current.payment.receipt}`}
              </Text>
            )}
            <Help
              order={current}
              change={change}
              // The refund is shown at the top of the page.
              onCancelled={() => scrollView.current?.scrollTo({ y: 0 })}
              onNavigate={onNavigate}
            />
          </>
        )}
      </Async>
    </Screen>
  );
}

const styles = StyleSheet.create({
  pill: { marginBottom: space.md },
  receipt: { ...type.small, marginBottom: space.md, textAlign: 'center' },
});
