/*
 * Puts the price of an item next to a single action. The action is chosen in a fixed order: a
 * sold-out item gets plain text instead of a button, then a shop with a counter gets "Add to
 * cart", then an online-only shop leads to the offer if there is one, and otherwise to the shop's
 * own page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { memberPrice, type Product } from '@/member-frame/data/merchants';
import { Button } from '@/member-frame/kit';
import { useAddItem } from '@/screens/shops/parts/useAddItem';
import { space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';

/**
 * Shows the price, and a button to order the item. Online-only shops take no orders here, so their
 * button opens the shop.
 */
export function Footer({ product, go }: { product: Product; go: Navigate }) {
  // Without an offer, the line with the diamonds is left out as well.
  const { merchant, item, offer } = product;
  const merchantId = merchant.id;
  // A hook, so it is called even when the branch below has no cart button.
  const addItem = useAddItem(go);
  return (
    <View style={styles.foot}>
      <View style={styles.sum}>
        <Text style={type.h2}>{kes(memberPrice(product))}</Text>
        {offer && <Text style={type.small}>+ {offer.diamondCost} diamonds</Text>}
      </View>
      {item.isSoldOut ? (
        <Text style={[type.h3, styles.button]}>Sold out</Text>
      ) : !merchant.isOnlineOnly ? (
        <Button
          title="Add to cart"
          icon="cart-outline"
          onPress={() => void addItem(item.id, item.name)}
          style={styles.button}
        />
      ) : offer ? (
        <Button
          title="Use offer"
          icon="pricetag-outline"
          onPress={() => go('community-offer', { offerId: offer.id, merchantId })}
          style={styles.button}
        />
      ) : (
        <Button
          title="Visit the shop"
          icon="storefront-outline"
          variant="secondary"
          onPress={() => go('community-merchant', { merchantId })}
          style={styles.button}
        />
      )}
    </View>
  );
}

/**
 * The sum and the action share the width 1 to 1.4: of 240 points left after the gap, they get 100
 * and 140. "Sold out" uses the same style, so the price doesn't shift.
 */
const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  sum: { flex: 1 },
  button: { flex: 1.4 },
});
