import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { LineRow } from '../../member-frame/cards/order/LineRow';
import { type Order, type OrderLine, orderApi } from '../../member-frame/data/orders';
import { Toggle } from '../../member-frame/kit';
import { Stepper } from '../../member-frame/kit/forms/Stepper';
import { Icon } from '../../platform/Icon';
import { Touch } from '../../platform/Touch';
import { bvAlert } from '../../services/alert';
import { c, space, type } from '../../theme/tokens';
import type { OrderChange } from './useOrder';

interface CartLineProps {
  line: OrderLine;
  /** Some change of the cart is under way: one at a time. */
  busy: boolean;
  change: (...change: OrderChange) => Promise<void>;
}

export function CartLine({ line, busy, change }: CartLineProps) {
  const { id, name, qty, useOffer } = line;
  const [changing, setChanging] = useState(false);
  const now = (order: Order) => order.lines.find((known) => known.id === id);

  async function apply(...step: OrderChange) {
    setChanging(true);
    await change(...step);
    setChanging(false);
  }

  const remove = () =>
    bvAlert(`Remove ${name}?`, '', [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Remove',
        style: 'destructive',
        onPress: () =>
          apply(
            () => orderApi.remove(id),
            (order) => !now(order),
          ),
      },
    ]);

  return (
    <LineRow
      line={line}
      right={
        <Touch
          role="button"
          aria-label={`Remove ${name}`}
          disabled={busy}
          hitSlop={12}
          onPress={remove}
        >
          <Icon name="trash-outline" size={20} color={busy ? c.muted : c.red} />
        </Touch>
      }
    >
      <View style={styles.controls}>
        <Stepper
          value={qty}
          max={line.stockLeft}
          less={`One less ${name}`}
          more={`One more ${name}`}
          disabled={busy}
          busy={changing}
          onChange={(wanted) =>
            apply(
              () => orderApi.setQty(id, wanted),
              (order) => now(order)?.qty === wanted,
            )
          }
        />
        {(line.offerId !== undefined || line.offerNote === 'declined') && (
          <View style={styles.offer}>
            <Text style={[type.small, styles.words]}>Use member price</Text>
            <Toggle
              value={useOffer}
              disabled={busy}
              accessibilityLabel={`Use member price on ${name}`}
              onChange={(wanted) =>
                apply(
                  () => orderApi.setUseOffer(id, wanted),
                  (order) => now(order)?.useOffer === wanted,
                )
              }
            />
          </View>
        )}
      </View>
    </LineRow>
  );
}

const styles = StyleSheet.create({
  controls: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
    marginTop: space.sm,
  },
  offer: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  words: { flexShrink: 1 },
});
