import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Diamonds } from '@/member-frame/kit';
import { c, radius } from '@/theme/tokens';
import { ItemPhoto } from './ItemPhoto';
import { Price, type PricedItem } from './Price';

const PHOTO_HEIGHT = 120;

interface ItemTileProps {
  name: string;
  photoUrl?: string;
  pricedItem: PricedItem;
  /** The shop's name, for lists with items of several shops. */
  shop?: string;
  /** The text for screen readers. */
  label: string;
  onPress: () => void;
  /** Shown on the corner of the photo. */
  corner?: ReactNode;
  /** Shown at the bottom of the tile. */
  children?: ReactNode;
}

/** Shows an item of a shop, in a grid with two columns. */
export function ItemTile(props: ItemTileProps) {
  const { name, photoUrl, pricedItem, shop, label, onPress, corner, children } = props;
  const { offer } = pricedItem;
  return (
    <View style={styles.tile}>
      <Pressable
        role="button"
        aria-label={label}
        onPress={onPress}
        style={({ pressed }) => [styles.inner, pressed && styles.pressed]}
      >
        <ItemPhoto photoUrl={photoUrl} height={PHOTO_HEIGHT} />
        {offer && <Text style={styles.saving}>KSh {offer.discountAmountKes} off</Text>}
        <Text numberOfLines={shop ? 1 : 2} style={styles.name}>
          {name}
        </Text>
        {shop && (
          <Text numberOfLines={1} style={styles.shop}>
            {shop}
          </Text>
        )}
        <Price item={pricedItem} />
        {offer && <Diamonds amount={offer.diamondCost} size="sm" />}
      </Pressable>
      {corner && <View style={styles.corner}>{corner}</View>}
      {children && <View style={styles.action}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    flex: 1,
    marginBottom: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  inner: { flexGrow: 1, gap: 4, padding: 8 },
  pressed: { opacity: 0.7 },
  saving: {
    position: 'absolute',
    // In the lower corner of the photo, because the upper one may have a button.
    top: PHOTO_HEIGHT - 18,
    left: 12,
    paddingHorizontal: 7,
    paddingVertical: 3,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '700',
    color: c.white,
    backgroundColor: c.green,
  },
  name: { marginTop: 2, fontSize: 14, lineHeight: 18, fontWeight: '600', color: c.text },
  shop: { fontSize: 12, color: c.muted },
  corner: {
    position: 'absolute',
    top: 10,
    right: 10,
    borderRadius: 22,
    backgroundColor: '#FFFFFFD9',
  },
  action: { padding: 8, paddingTop: 0 },
});
