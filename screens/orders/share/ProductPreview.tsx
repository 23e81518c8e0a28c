/*
 * Shows the product about to be shared as a card with its picture, shop, name and price. An offer
 * adds the regular price crossed out, the saving and the cost in diamonds. The card keeps no
 * state, and its close button only calls `onClose`, so the caller decides whether sharing really
 * stops.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { Product } from '@/member-frame/data/merchants';
import { Badge, Card } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { priceOf } from './product';

/** Shows the item that will be shared. */
export function ProductPreview({ product, onClose }: { product: Product; onClose: () => void }) {
  // `offer` may be absent, and then just one price is shown. With a regular price of 450, a
  // discount of 50 and a cost of 7 diamonds, the card shows the member price of 400, the
  // crossed-out 450, "Save KSh 50" and "7 diamonds unlock the offer". The main price comes from
  // priceOf, which also fills the shared card's label, so the two match.
  const { merchant, item, offer } = product;
  return (
    <Card style={styles.card}>
      <Picture
        source={mediaSource(item.photoUrl)}
        fit="contain"
        style={styles.photo}
        fallback={<Icon name="cube-outline" size={30} color={c.muted} />}
      />
      <View style={styles.words}>
        <Text numberOfLines={1} style={[type.small, styles.shop]}>
          {merchant.name}
        </Text>
        <Text numberOfLines={2} style={styles.name}>
          {item.name}
        </Text>
        <View style={styles.prices}>
          <Text style={styles.price}>{priceOf(product)}</Text>
          {offer && <Text style={styles.regular}>{ksh(item.priceKes)}</Text>}
        </View>
        {offer && (
          <>
            <Badge label={`Save KSh ${offer.discountAmountKes}`} />
            <View style={styles.diamonds}>
              <Gem size={15} />
              <Text style={[type.small, styles.cost]}>
                {`${offer.diamondCost} diamonds unlock the offer`}
              </Text>
            </View>
          </>
        )}
      </View>
      <Pressable role="button" aria-label="Stop sharing" onPress={onClose} style={styles.close}>
        <Icon name="close" size={18} color={c.textSoft} />
      </Pressable>
    </Card>
  );
}

/**
 * The close button is positioned absolutely, so it takes no width from the row. `words` and `cost`
 * flex to the width that is left, which lets long text wrap or be cut instead of pushing past the
 * card.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12 },
  photo: { width: 88, height: 104, borderRadius: radius.sm },
  words: { flex: 1, gap: 3 },
  // Leaves room for the "Stop sharing" button.
  shop: { marginRight: 32 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.sm },
  price: { fontSize: 20, fontWeight: '800', color: c.text },
  regular: { fontSize: 14, textDecorationLine: 'line-through', color: c.muted },
  diamonds: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  cost: { flex: 1 },
  close: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
