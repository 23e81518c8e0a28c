/*
 * Lists the figures of a redemption in one card, from the merchant's name down to the diamonds
 * used. The saving and the diamond cost are shown for any offer, while the regular price and the
 * remaining payment depend on whether the offer counts as priced.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type Merchant, type Offer, stillToPay } from '@/member-frame/data/merchants';
import { Card } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { isPriced } from '@/screens/diamonds/price';
import { c, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

/** Shows what the member saves, what they still pay, and the cost in diamonds. */
export function Breakdown({ merchant, offer }: { merchant: Merchant; offer: Offer }) {
  const { item, discountAmountKes, diamondCost } = offer;
  // Guards both price rows, so they appear or disappear together and the card never shows a
  // remaining payment without the regular price it derives from.
  const hasPrice = isPriced(offer);
  // An online merchant has no counter, so the label names the seller instead.
  const payLabel = merchant.isOnlineOnly ? 'You pay the seller' : 'You pay at the counter';
  // stillToPay() already returns text for display, so unlike the other two amounts it doesn't go
  // through ksh().
  return (
    <Card>
      <Text style={styles.label}>MERCHANT</Text>
      <Text style={[type.h3, styles.name]}>{merchant.name}</Text>
      {hasPrice && (
        <View style={styles.line}>
          <ValueRow label="Regular price" value={ksh(item.priceKes)} />
        </View>
      )}
      <View style={styles.line}>
        <ValueRow label="You save" value={ksh(discountAmountKes)} color={c.green} />
      </View>
      {hasPrice && (
        <View style={styles.line}>
          <ValueRow label={payLabel} value={stillToPay(offer)} strong />
        </View>
      )}
      <ValueRow label="Diamonds used" value={diamondCost} strong />
    </Card>
  );
}

const styles = StyleSheet.create({
  label: { fontSize: 11, fontWeight: '700', letterSpacing: 0.6, color: c.muted },
  name: { marginTop: 2, marginBottom: 8 },
  line: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: c.border },
});
