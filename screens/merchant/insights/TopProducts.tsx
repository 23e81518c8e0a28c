/*
 * Ranks products by their place in the given list and draws a bar for the sales of each. It does
 * not sort, so the list must arrive with the best product first for the numbers and the highlight
 * to be right.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Progress } from '@/member-frame/kit';
import type { StoreInsights } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

export function TopProducts({ products }: { products: StoreInsights['topProducts'] }) {
  // The longest bar belongs to the highest sales, wherever that product stands in the list. With
  // sales of 500 and 200, the bars get 100 and 40 percent. The 1 keeps the divisor above zero if
  // no product has sales, so those bars get 0 instead of NaN. It also covers an empty list, for
  // which Math.max alone gives -Infinity.
  const maxSales = Math.max(1, ...products.map(({ sales }) => sales));
  return (
    <Card>
      <Heading>Top products</Heading>
      {products.length === 0 && (
        <Text style={[type.body, styles.none]}>No completed orders in this period yet.</Text>
      )}
      {products.map(({ itemId, name, sales, orders }, index) => (
        <View key={itemId} style={styles.row}>
          <View style={[styles.place, index === 0 && styles.first]}>
            <Text style={[styles.figure, index === 0 && styles.firstFigure]}>{index + 1}</Text>
          </View>
          <View style={styles.words}>
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <Text style={type.small}>{pluralize(orders, 'order')}</Text>
            <Progress pct={(100 * sales) / maxSales} />
          </View>
          <Text style={[styles.name, styles.sales]}>{shillings(sales)}</Text>
        </View>
      ))}
    </Card>
  );
}

/**
 * `place` is a circle because its radius is half its width and height. `first` and `firstFigure`
 * must change together, or the number would lose its contrast with the green.
 */
const styles = StyleSheet.create({
  none: { marginTop: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingTop: 14 },
  place: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 15,
    backgroundColor: c.greenSoft,
  },
  first: { backgroundColor: c.green },
  figure: { fontSize: 14, fontWeight: '800', color: c.greenDark },
  firstFigure: { color: c.white },
  words: { flex: 1, gap: 3 },
  // The same width in every row, so that the bars can be compared.
  sales: { minWidth: 84, textAlign: 'right' },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
});
