/*
 * Sums up one order of the shop as a card that opens it when pressed. The state colours the left
 * edge and the pill, and the first action other than declining picks the button at the foot. The
 * lines about items and timing come from two helpers, used both for what is seen and for the label
 * that is read out. Nothing is changed from here, as every press only navigates.
 */
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { Button, Card } from '@/member-frame/kit';
import { dayAndTime } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import type { MerchantOrderRow, ShopOrderState } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';
import { hasEnded } from '@/utils/orderStates';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { inkOf, OrderStatePill } from './OrderStatePill';

/** The title of the button for an order, by the first action that is possible. */
const BUTTON_TITLES: Readonly<Record<string, string | undefined>> = {
  accept: 'Review order',
  preparing: 'Update status',
  ready: 'Update status',
  handover: 'Handover',
};

/**
 * In these states, the order may never have been paid, as customers can also cancel before paying.
 */
const MAYBE_UNPAID: readonly ShopOrderState[] = ['pending_payment', 'cancelled'];

interface OrderCardProps {
  order: MerchantOrderRow;
  onNavigate: Navigate;
}

export function OrderCard({ order, onNavigate }: OrderCardProps) {
  const { id: orderId, number, state, label, customer, total, actions } = order;
  // The width limit below grows with the system's text size, so the wrapping stays alike: 84 at a
  // scale of 1, and 126 at 1.5.
  const { fontScale } = useWindowDimensions();
  // Wraps to two lines, to leave room for what was ordered.
  const paidWidth = 84 * fontScale;
  // cant_fulfil is passed over because it can stand beside a step forward: with cant_fulfil and
  // accept, the action is accept and the title 'Review order'. If nothing else is listed, the
  // lookup finds no title and the card has no button.
  const action = actions.find((one) => one !== 'cant_fulfil') ?? '';
  const buttonTitle = lookUp(BUTTON_TITLES, action);
  const open = () => onNavigate('merchant-order', { orderId });
  // The inner card is what can be pressed, and its label reads out the whole order at once. The
  // foot lies outside it, so that the button isn't nested in another pressable. The timing text
  // there opens the order by touch, but is hidden from screen readers and the Tab key, as the
  // label already has it. For accept the button opens the order, where accepting is done; other
  // actions go to the update screen.
  return (
    <Card style={[styles.card, { borderLeftColor: inkOf(state) }]}>
      <Card
        onPress={open}
        accessibilityLabel={[
          `Order ${number}`,
          label,
          customer,
          itemsLine(order),
          shillings(total),
          timingText(order),
        ].join(', ')}
        style={styles.body}
      >
        <View style={styles.head}>
          <Text style={styles.number}>{number}</Text>
          <OrderStatePill state={state} label={label} />
          <Text style={[type.small, styles.at]}>{dayAndTime(order.at)}</Text>
        </View>
        <View style={styles.row}>
          <Initials name={customer} />
          <View style={styles.words}>
            <Text numberOfLines={1} style={styles.name}>
              {customer}
            </Text>
            <Text numberOfLines={1} style={type.small}>
              {itemsLine(order)}
            </Text>
            <StatusPill dot={false} label={order.mode === 'delivery' ? 'Delivery' : 'Pickup'} />
          </View>
          <View style={styles.sum}>
            <Text style={styles.total}>{shillings(total)}</Text>
            {!MAYBE_UNPAID.includes(state) && (
              <Text style={[type.tiny, styles.paid, { maxWidth: paidWidth }]}>
                Customer paid · M-Pesa
              </Text>
            )}
          </View>
        </View>
      </Card>
      <View style={styles.foot}>
        <Pressable
          aria-hidden
          accessible={false}
          tabIndex={-1}
          onPress={open}
          style={styles.timing}
        >
          <Text style={[type.small, styles.soft]}>{timingText(order)}</Text>
        </Pressable>
        {buttonTitle && (
          <Button
            title={`${buttonTitle} ›`}
            accessibilityLabel={`${buttonTitle} for order ${number}`}
            onPress={
              action === 'accept' ? open : () => onNavigate('merchant-order-update', { orderId })
            }
          />
        )}
      </View>
    </Card>
  );
}

function itemsLine({ items, itemCount }: MerchantOrderRow): string {
  // A single entry shows its own quantity, as in '2 × Bread'. Several show itemCount, which comes
  // with the order and isn't added up here, then the names, as in 'Bread + Milk'. An empty list
  // also takes the second path, with no names after the dot.
  const [first, ...others] = items;
  if (first && others.length === 0) return `${first.qty} × ${first.name}`;
  return `${pluralize(itemCount, 'item')} · ${items.map(({ name }) => name).join(' + ')}`;
}

/**
 * An order that is ready needs a code rather than a time, so that case comes first and returns
 * before the estimate is looked at.
 */
function timingText(order: MerchantOrderRow): string {
  if (order.state === 'ready') {
    return order.mode === 'delivery' ? 'Code required on delivery' : 'Pickup code required';
  }
  // 'Today · 14:30' loses its first part and gives 'Ready by 14:30', while a text for another day
  // keeps its day. An order that has ended gets an empty time, so its old estimate is not shown
  // and order.when is used; the same happens when the formatted time is empty.
  const readyAt = hasEnded(order.state) ? '' : dayAndTime(order.readyEta).replace(/^Today · /, '');
  return readyAt ? `Ready by ${readyAt}` : order.when;
}

/**
 * The outer card has no padding, and the inner one no border or background, so the two look like
 * one card while only the inner part reacts as a card. The timing area grows and stretches to the
 * height of its row, which gives the finger more than the text to hit.
 */
const styles = StyleSheet.create({
  card: { padding: 0, borderLeftWidth: 4 },
  body: { gap: 12, marginBottom: 0, borderWidth: 0, backgroundColor: 'transparent' },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  number: { fontSize: 16, fontWeight: '800', color: c.text },
  at: { marginLeft: 'auto' },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 110, gap: 3 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  sum: { flexShrink: 1, alignItems: 'flex-end', marginLeft: 'auto' },
  total: { fontSize: 19, fontWeight: '800', color: c.text },
  paid: { textAlign: 'right' },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    paddingBottom: 12,
  },
  timing: {
    flexGrow: 1,
    flexBasis: 120,
    alignSelf: 'stretch',
    justifyContent: 'center',
    minHeight: 30,
  },
  soft: { color: c.textSoft },
});
