/*
 * Shows the cart of one shop and lets the member change lines, clear it or go on to the checkout.
 * `useOrder` supplies the order and `change`, which `useAction` wraps as `changing`. Clearing and
 * the changes from each `CartLine` go through that one action, so its `busy` flag disables the
 * controls of the whole page together.
 */
import { useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { DiamondPanel } from '@/member-frame/cards/order/DiamondPanel';
import { IssueList } from '@/member-frame/cards/order/IssueList';
import { PriceSummary } from '@/member-frame/cards/order/PriceSummary';
import { TotalBar } from '@/member-frame/cards/order/TotalBar';
import { type Order, orderApi } from '@/member-frame/data/orders';
import { Async, Button, Card, EmptyState, Screen } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { bvAlert } from '@/services/alert';
import { c, type } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { CartLine } from './CartLine';
import { firstIssue } from './checkout';
import { useOrder } from './useOrder';

type CartProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shows the member's cart at one shop. */
export default function Cart({ params, onNavigate, onBack }: CartProps) {
  // The shop's id is accepted under either spelling of the parameter, and `merchantId` wins if
  // both are present.
  const merchantId = number(params.merchantId ?? params.merchant_id);
  const lastCart = useRef<Order>(undefined);
  const { order, load, change } = useOrder(async () => {
    const reply = await orderApi.cart(merchantId);
    // If the server returns no cart, the last one is kept with its lines removed. A cart with two
    // lines thus becomes the same cart with none. If no cart was ever loaded, the result stays
    // undefined.
    lastCart.current = reply ?? (lastCart.current && withoutLines(lastCart.current));
    return lastCart.current;
  });
  const issuesView = useRef<View>(null);
  const changing = useAction(change, { alert: 'Not changed' });
  // An order without lines counts as no cart, so the clear button, the footer and the list all
  // give way to the empty state at the same time.
  const cart = order?.lines.length ? order : undefined;
  const openShop = () => onNavigate('community-merchant', { merchantId });

  // Takes the cart as it was when the button was pressed, so the question, the request and the
  // emptied copy all refer to the same order.
  function askToClear(fullCart: Order) {
    const clearCart = async () => {
      await orderApi.clear(fullCart.id);
      return withoutLines(fullCart);
    };
    bvAlert('Clear your cart?', `Everything from ${fullCart.merchant.name} will be removed.`, [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Clear',
        style: 'destructive',
        // The second argument describes the wanted result: the change has worked if the order has
        // no lines left.
        onPress: () => changing.run(clearCart, ({ lines }) => lines.length === 0),
      },
    ]);
  }

  // Issues are held back from `missing` during a change, since they belong to the cart before it.
  // Continue goes straight to the review if a slot is already chosen, and to the pickup page
  // otherwise. `emptyCart` is passed only to a single remaining line, because removing that one
  // leaves nothing: with two lines both get undefined.
  return (
    <Screen
      title="Your cart"
      onBack={onBack}
      right={cart && <ClearButton disabled={changing.busy} onPress={() => askToClear(cart)} />}
      refresh={pullToRefresh(load)}
      missing={!changing.busy && firstIssue(cart?.issues ?? [], issuesView)}
      footer={
        cart && (
          <TotalBar order={cart}>
            <Button
              title="Continue"
              icon="arrow-forward"
              disabled={changing.busy || cart.issues.length > 0}
              onPress={() =>
                onNavigate(
                  cart.fulfilment.slot ? 'community-checkout-review' : 'community-checkout-pickup',
                  { orderId: cart.id },
                )
              }
            />
          </TotalBar>
        )
      }
    >
      <Async load={load}>
        {() =>
          cart ? (
            <>
              <Shop order={cart} />
              {cart.lines.map((line) => (
                <CartLine
                  key={line.id}
                  line={line}
                  busy={changing.busy}
                  change={changing.run}
                  emptyCart={cart.lines.length === 1 ? withoutLines(cart) : undefined}
                />
              ))}
              <Button
                title="Add more items"
                icon="add"
                variant="secondary"
                onPress={openShop}
                style={styles.more}
              />
              <DiamondPanel order={cart} />
              <PriceSummary order={cart} />
              <IssueList ref={issuesView} issues={cart.issues} />
              <Text style={styles.note}>Prices and stock are checked again before you pay.</Text>
            </>
          ) : (
            <EmptyState
              icon="cart-outline"
              title="Your cart is empty"
              hint="Add items from the shop to order them for pickup."
              action={<Button title="Back to the shop" variant="secondary" onPress={openShop} />}
            />
          )
        }
      </Async>
    </Screen>
  );
}

/** The server may delete an empty cart, so show the last one without its lines. */
const withoutLines = (cart: Order): Order => ({ ...cart, lines: [] });

/**
 * `hitSlop` widens the touch area of the small text by 12 on each side.
 */
function ClearButton({ disabled, onPress }: { disabled: boolean; onPress: () => void }) {
  return (
    <Touch
      role="button"
      aria-label="Clear cart"
      disabled={disabled}
      hitSlop={12}
      onPress={onPress}
      style={disabled && styles.off}
    >
      <Text style={styles.clear}>Clear</Text>
    </Touch>
  );
}

function Shop({ order: { merchant, fulfilment } }: { order: Order }) {
  // The options can be missing, and then both values are undefined and the card offers pickup
  // only. With `available` set, `pickupAvailable` decides whether the text names both ways or just
  // delivery. `pickupAvailable` alone changes nothing.
  const { available, pickupAvailable } = fulfilment.options ?? {};
  const deliveryText = pickupAvailable
    ? 'Pickup free, or delivery by the shop'
    : 'Delivered by the shop';
  return (
    <Card style={styles.shop}>
      <Icon name="storefront-outline" size={22} color={c.green} />
      <View style={styles.words}>
        <View style={styles.line}>
          <Text numberOfLines={1} style={styles.name}>
            {merchant.name}
          </Text>
          {merchant.verified && <Icon name="checkmark-circle" size={15} color={c.green} />}
        </View>
        <Text style={type.small}>{available ? deliveryText : 'Pickup from the shop · free'}</Text>
      </View>
    </Card>
  );
}

/**
 * `name` may shrink, so a long shop name is cut off and leaves room for the mark beside it.
 */
const styles = StyleSheet.create({
  clear: { fontSize: 15, fontWeight: '700', color: c.red },
  off: { opacity: 0.45 },
  shop: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flexShrink: 1, fontSize: 15, fontWeight: '700', color: c.text },
  more: { marginBottom: 14 },
  note: { ...type.small, textAlign: 'center' },
});
