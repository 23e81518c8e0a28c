import { StyleSheet, Text, View } from 'react-native';
import { type Item, memberPrice } from '@/member-frame/data/merchants';
import { c } from '@/theme/tokens';
import { kes } from '@/utils/currency';

export interface PricedItem extends Pick<Item, 'priceKes'> {
  vatInclusive?: boolean;
  /** The offer that sets the member price. */
  offer?: { memberPriceKes: number; discountAmountKes: number; diamondCost: number };
}

/** Shows the member price, and the regular price if it is different. */
export function Price({ item, large }: { item: PricedItem; large?: boolean }) {
  // The price is unknown if the shop doesn't list the item.
  if (item.priceKes <= 0) return null;
  return (
    <View style={styles.row}>
      <Text style={[styles.price, large && styles.large]}>
        {kes(memberPrice({ item, offer: item.offer }))}
      </Text>
      {item.offer && <Text style={styles.regular}>{kes(item.priceKes)}</Text>}
      {item.vatInclusive === false && <Text style={styles.vat}>+ VAT</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 6 },
  price: { fontSize: 15, fontWeight: '800', color: c.text },
  large: { fontSize: 26 },
  regular: { fontSize: 12, color: c.muted, textDecorationLine: 'line-through' },
  vat: { fontSize: 12, color: c.muted },
});
