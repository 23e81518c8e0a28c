/*
 * Draws one order as a card for a list: a photo, the shop, the items, the state and the total. The
 * card holds no state of its own; it turns the order into text and reports presses through the two
 * callbacks. `isActive` picks between two layouts: a bordered card that may carry a hand-over
 * text, or a plain card with the Reorder and View buttons.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { OrderStatePill } from '@/member-frame/cards/order/OrderStatePill';
import type { Order } from '@/member-frame/data/orders';
import { Button, Card } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { handoverText } from './checkout';

interface OrderCardProps {
  order: Order;
  /** The member hasn't received the order yet. */
  isActive: boolean;
  /**
   * Disables only the Reorder button. Opening the order stays possible while this is true.
   */
  busy: boolean;
  /**
   * Runs from two places: a press on the upper part of the card, and the View button of an order
   * that isn't active.
   */
  onOpen: () => void;
  onReorder: () => void;
}

export function OrderCard({ order, isActive, busy, onOpen, onReorder }: OrderCardProps) {
  const { number, merchant, lines, amounts, stateLabel } = order;
  // Two lines with quantities 2 and 1 become "2× Milk, 1× Bread". The result shares a single line
  // of text with the order number, so a long list is cut off at the end.
  const itemsText = lines.map(({ qty, name }) => `${qty}\u00d7 ${name}`).join(', ');
  // An order that isn't active gets an empty string, which the check further down turns into no
  // text at all. `handoverText` may therefore also return an empty string to show nothing.
  const handover = isActive ? handoverText(order) : '';
  return (
    <Card style={isActive && styles.active}>
      <Pressable
        role="button"
        aria-label={`Order ${number} at ${merchant.name}, ${stateLabel}`}
        onPress={onOpen}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <Picture
          source={mediaSource(lines[0]?.photoUrl)}
          fit="contain"
          style={styles.photo}
          fallback={<Icon name="storefront-outline" size={24} color={c.green} />}
        />
        <View style={styles.words}>
          <Text numberOfLines={1} style={styles.shop}>
            {merchant.name}
          </Text>
          <Text numberOfLines={1} style={type.small}>
            {`${number} · ${itemsText}`}
          </Text>
          <View style={styles.state}>
            <OrderStatePill order={order} />
            <Text style={styles.total}>{ksh(amounts.total)}</Text>
          </View>
          {handover !== '' && <Text style={type.small}>{handover}</Text>}
        </View>
        <Icon name="chevron-forward" size={18} color={c.muted} />
      </Pressable>
      {!isActive && (
        <View style={styles.actions}>
          <Button
            title="Reorder"
            icon="refresh"
            variant="secondary"
            disabled={busy}
            onPress={onReorder}
            style={styles.action}
          />
          <Button title="View" variant="secondary" onPress={onOpen} style={styles.action} />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  active: { borderWidth: 1, borderColor: c.green },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  pressed: { opacity: 0.75 },
  photo: { width: 52, height: 52, borderRadius: radius.sm, backgroundColor: c.greenSoft },
  words: { flex: 1, gap: 4 },
  shop: { fontSize: 15, fontWeight: '700', color: c.text },
  state: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 6,
  },
  total: { fontSize: 15, fontWeight: '700', color: c.text },
  actions: { flexDirection: 'row', gap: space.sm, marginTop: 12 },
  action: { flex: 1 },
});
