/*
 * Loads one order and shows its receipt, but only once `isConfirmed` accepts it. An order that is
 * not confirmed gets a loading state here, while `useNextPage` is given the order page as the
 * target. `Receipt` is plain output from the loaded order, and the buttons below it lead to the
 * order or back to the shop.
 */
import { StyleSheet, Text, View } from 'react-native';
import { CheckoutSteps } from '@/member-frame/cards/order/CheckoutSteps';
import { DiamondPanel } from '@/member-frame/cards/order/DiamondPanel';
import { LineRow } from '@/member-frame/cards/order/LineRow';
import { PickupCard } from '@/member-frame/cards/order/PickupCard';
import { type Order, orderApi } from '@/member-frame/data/orders';
import { Async, Button, Card, Heading, LoadingState, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { firstStepName, isConfirmed, useNextPage } from './checkout';
import { useOrder } from './useOrder';

type ConfirmedProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBalanceChange'>;

/** Shows the receipt after the payment has arrived. */
export default function Confirmed(props: ConfirmedProps) {
  const { params, onNavigate, onForward, onBalanceChange } = props;
  // The page gets only an id and loads the order itself, so what it shows comes from the loaded
  // order and not from the page before.
  const orderId = number(params.orderId);
  const { order, load } = useOrder(() => orderApi.get(orderId));
  // The state is undefined until the order has loaded.
  useEffectWhen(order?.state, onBalanceChange);
  // The first argument has three outcomes: undefined while the order is loading, false once it is
  // confirmed, and the page name if it is loaded but not confirmed. Only the last one names a page
  // to go to.
  useNextPage(order && !isConfirmed(order) && 'community-order', orderId, onForward);
  // The confirmation is tested again here, so that a receipt is never drawn for an unconfirmed
  // order, not even for the moment before the page changes. The shop button takes its id from the
  // loaded order, as the parameters read here hold only the order's id.
  return (
    <Screen refresh={pullToRefresh(load)}>
      <Async load={load}>
        {(current) =>
          isConfirmed(current) ? (
            <>
              <Receipt order={current} />
              <View style={styles.actions}>
                <Button
                  title="Track order"
                  icon="navigate-outline"
                  onPress={() => onNavigate('community-order', { orderId })}
                />
                <Button
                  title="Continue shopping"
                  variant="secondary"
                  onPress={() =>
                    onNavigate('community-merchant', { merchantId: current.merchant.id })
                  }
                />
              </View>
            </>
          ) : (
            <LoadingState />
          )
        }
      </Async>
    </Screen>
  );
}

/**
 * Expects a confirmed order: the heading, the payment line and `isPaid` are fixed and are not
 * checked against the order's state.
 */
function Receipt({ order }: { order: Order }) {
  const { merchant, lines, amounts, payment, fulfilment } = order;
  // Any mode other than 'delivery' is worded as a pickup.
  const nextState = fulfilment.mode === 'delivery' ? 'on its way' : 'ready to collect';
  // The saving is shown only above zero, so an order at full price has no "You saved" line. The
  // M-Pesa receipt can be an empty string, and then its row is left out while the paid total
  // stays. The code is selectable so that the member can copy it.
  return (
    <>
      <CheckoutSteps step={4} firstLabel={firstStepName(order)} />
      <View style={styles.head}>
        <Disc size={76} background={c.green} style={styles.tick}>
          <Icon name="checkmark" size={44} color={c.white} />
        </Disc>
        <Heading level={1} style={type.h1}>
          Order confirmed
        </Heading>
        <Text style={type.h3}>{`Order ${order.number}`}</Text>
        <Text style={styles.text}>
          {`${merchant.name} has your order. We will tell you when it is ${nextState}.`}
        </Text>
      </View>
      <PickupCard order={order} />
      {lines.map((line) => (
        <LineRow key={line.id} line={line} />
      ))}
      {amounts.saving > 0 && (
        <View style={styles.saving}>
          <Icon name="pricetag-outline" size={18} color={c.greenDark} />
          <Text style={styles.saved}>{`You saved ${ksh(amounts.saving)}`}</Text>
        </View>
      )}
      <DiamondPanel order={order} isPaid />
      <Card>
        <ValueRow label="Paid with M-Pesa" value={ksh(amounts.total)} strong />
        {payment.receipt !== '' && (
          <View style={styles.receipt}>
            <Text style={type.small}>M-Pesa receipt</Text>
            <Text selectable style={styles.code}>
              {payment.receipt}
            </Text>
          </View>
        )}
      </Card>
    </>
  );
}

/**
 * `code` may shrink, so a long receipt code wraps inside the card and doesn't push past its edge.
 * `saved` takes the width beside its icon for the same reason.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: 6, marginBottom: space.lg },
  tick: { marginBottom: space.xs },
  text: { ...type.body, lineHeight: 21, textAlign: 'center', color: c.muted },
  saving: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    marginBottom: space.md,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  saved: { flex: 1, fontSize: 14, fontWeight: '700', color: c.greenDark },
  receipt: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.md,
  },
  code: { flexShrink: 1, fontSize: 14, fontWeight: '700', color: c.text },
  actions: { gap: space.sm },
});
