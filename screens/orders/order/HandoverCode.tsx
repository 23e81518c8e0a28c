/*
 * Shows the code that the member gives to the rider or at the counter, with wording that depends
 * on the fulfilment mode. It renders nothing in other states or without a code.
 */
import { StyleSheet, Text } from 'react-native';
import type { Order } from '@/member-frame/data/orders';
import { Card } from '@/member-frame/kit';
import { c, type } from '@/theme/tokens';

/** Anyone with the code can get the goods, so it is only shown while they are ready. */
export function HandoverCode({ order: { state, pickupCode, fulfilment } }: { order: Order }) {
  if (state !== 'ready' || pickupCode === '') return null;
  const isDelivery = fulfilment.mode === 'delivery';
  const caption = isDelivery ? 'Delivery code' : 'Pickup code';
  // The code "123456" is displayed as "123 456", but labelled "Pickup code 1 2 3 4 5 6" so that a
  // screen reader can say single digits. A code without six digits in a row is displayed
  // unchanged.
  return (
    <Card tone="good" style={styles.box}>
      <Text style={type.small}>{caption}</Text>
      <Text
        selectable
        aria-label={`${caption} ${[...pickupCode].join(' ')}`}
        maxFontSizeMultiplier={1.2}
        style={styles.code}
      >
        {pickupCode.replace(/(\d{3})(\d{3})/, '$1 $2')}
      </Text>
      <Text style={styles.hint}>
        {isDelivery
          ? 'Give this to the rider when your order arrives. Do not share it with anyone else.'
          : 'Show this at the counter. Do not share it with anyone else.'}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', gap: 4 },
  code: { fontSize: 40, fontWeight: '800', letterSpacing: 5, color: c.text },
  hint: { ...type.small, textAlign: 'center' },
});
