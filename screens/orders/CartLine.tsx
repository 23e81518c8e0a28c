import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { forThisAccount } from '@/api/account';
import { LineRow } from '@/member-frame/cards/order/LineRow';
import { type Order, type OrderLine, orderApi } from '@/member-frame/data/orders';
import { Toggle } from '@/member-frame/kit';
import { Stepper } from '@/member-frame/kit/forms/Stepper';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { tapSeries } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { c, space, type } from '@/theme/tokens';
import { pause } from '@/utils/pause';
import type { OrderChange } from './useOrder';

/** Taps on the stepper are saved together, after a pause of this length. */
const GATHER_MS = 350;

interface CartLineProps {
  line: OrderLine;
  /** The cart is being changed. Only one change can run at a time. */
  busy: boolean;
  change: (...change: OrderChange) => Promise<void>;
  /** For the last line: the empty cart to show if the server returns no cart once it is removed. */
  emptyCart?: Order | undefined;
}

export function CartLine({ line, busy, change, emptyCart }: CartLineProps) {
  const { id, name, qty, useOffer } = line;
  /** The quantity that the stepper shows until it is saved. */
  const [newQty, setNewQty] = useState<number>();
  const latestTap = useRef<QuantityTap>({ quantity: qty });
  const isSaving = useRef(false);
  const findLine = (order: Order) => order.lines.find((one) => one.id === id);

  async function changeQuantity(quantity: number) {
    latestTap.current = { quantity, series: tapSeries() };
    setNewQty(quantity);
    if (isSaving.current) return;
    isSaving.current = true;
    await change(
      () => saveLatest(id, latestTap),
      (order) => findLine(order)?.qty === latestTap.current.quantity,
    );
    isSaving.current = false;
    setNewQty(undefined);
  }

  const askToRemove = () =>
    bvAlert(`Remove ${name}?`, '', [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Remove',
        style: 'destructive',
        onPress: () =>
          change(
            async () => (await orderApi.remove(id)) ?? emptyCart,
            (order) => !findLine(order),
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
          onPress={askToRemove}
        >
          <Icon name="trash-outline" size={20} color={busy ? c.muted : c.red} />
        </Touch>
      }
    >
      <View style={styles.controls}>
        <Stepper
          value={newQty ?? qty}
          max={line.stockLeft}
          lessLabel={`One less ${name}`}
          moreLabel={`One more ${name}`}
          disabled={busy && newQty === undefined}
          onChange={changeQuantity}
        />
        {(line.offerId || line.offerNote === 'declined') && (
          <View style={styles.offer}>
            <Text aria-hidden style={[type.small, styles.words]}>
              Use member price
            </Text>
            <Toggle
              value={useOffer}
              disabled={busy}
              accessibilityLabel={`Use member price on ${name}`}
              onChange={(isOn) =>
                change(
                  () => orderApi.setUseOffer(id, isOn),
                  (order) => findLine(order)?.useOffer === isOn,
                )
              }
            />
          </View>
        )}
      </View>
    </LineRow>
  );
}

interface QuantityTap {
  quantity: number;
  /** The series of quick taps that it belongs to. */
  series?: number;
}

/** Saves the latest quantity, including taps that come while it is saving. */
async function saveLatest(
  id: number,
  latestTap: { readonly current: QuantityTap },
): Promise<Order | undefined> {
  const { quantity, series } = latestTap.current;
  await forThisAccount(pause(GATHER_MS));
  // `change` would ignore the next tap of this series, and a slow finger may be down already.
  const isTapping = series !== undefined && series === tapSeries();
  const isLatest = () => quantity === latestTap.current.quantity && !isTapping;
  const newOrder = isLatest() ? await orderApi.setQty(id, quantity) : undefined;
  return isLatest() ? newOrder : saveLatest(id, latestTap);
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
