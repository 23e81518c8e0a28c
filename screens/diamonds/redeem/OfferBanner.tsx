/*
 * Presents an offer at the top of a screen: the discount, the item's name and picture, the prices
 * and the cost in diamonds. The price pair is left out for an offer that doesn't count as priced,
 * and the rest of the banner stays the same. The labelled price is exported, because the receipt
 * shows its own pair of prices in the same form.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { Offer } from '@/member-frame/data/merchants';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { isPriced } from '@/screens/diamonds/price';
import { c, radius, space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

export function OfferBanner({ offer }: { offer: Offer }) {
  const { item, itemName, discountAmountKes, diamondCost, memberPriceKes } = offer;
  // The name is cut after two lines on screen, but the picture carries the full name as its
  // accessibility label. The pair of prices can wrap, so a long amount moves to the next row and
  // isn't squeezed.
  return (
    <View style={styles.banner}>
      <View style={styles.words}>
        <Text style={styles.pill}>{`KSh ${discountAmountKes} off`}</Text>
        <Text numberOfLines={2} style={styles.name}>
          {itemName}
        </Text>
        {isPriced(offer) && (
          <View style={styles.prices}>
            <Price label="Regular price" value={ksh(item.priceKes)} isOld />
            <Price label="Offer price" value={ksh(memberPriceKes)} />
          </View>
        )}
        <View style={styles.cost}>
          <Gem size={15} color={c.greenDark} />
          <Text style={styles.costText}>{`Use ${diamondCost} diamonds`}</Text>
        </View>
      </View>
      <Picture
        source={mediaSource(item.photoUrl)}
        fit="contain"
        accessibilityLabel={itemName}
        style={styles.photo}
        fallback={<Icon name="pricetag-outline" size={34} color={c.green} />}
      />
    </View>
  );
}

/** Shows a price with its label. An old price is crossed out. */
export function Price({ label, value, isOld }: { label: string; value: string; isOld?: boolean }) {
  // The strikethrough is purely visual. The spoken text consists of label and value, so the label
  // has to tell an old price from the current one, as "Regular price" and "Offer price" do.
  return (
    <View accessible aria-label={`${label}: ${value}`}>
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.price, isOld && styles.old]}>{value}</Text>
    </View>
  );
}

/**
 * The pill aligns itself to the start, as it would otherwise stretch across the column, and hides
 * its overflow because iOS doesn't round a Text's background without that. In a style array, old
 * must follow price to replace its weight and colour.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flex: 1, gap: 8 },
  pill: {
    alignSelf: 'flex-start',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '800',
    color: c.greenDark,
    backgroundColor: c.white,
  },
  name: { fontSize: 18, lineHeight: 23, fontWeight: '800', color: c.text },
  prices: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 18, rowGap: 4 },
  label: { fontSize: 12, color: c.muted },
  price: { fontSize: 16, fontWeight: '800', color: c.text },
  old: { fontWeight: '500', color: c.muted, textDecorationLine: 'line-through' },
  cost: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  costText: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  photo: { width: 92, height: 92, borderRadius: radius.sm, backgroundColor: c.white },
});
