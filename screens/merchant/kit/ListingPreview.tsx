/*
 * Shows a listing as a card with its photo on the left and its name, price, stock and delivery on
 * the right. The wording comes from the helpers in `texts`, and the status pill gets its tone from
 * `listingLook`. Optional parts are left out when their data is missing.
 */
import { StyleSheet, Text, View } from 'react-native';
import { listingLook } from '@/member-frame/cards/shopStates';
import { Card } from '@/member-frame/kit/Card';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import type { Listing } from '@/screens/merchant/calls';
import { fulfilLine, isSoldOut, priceText, shillings, stockLine } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { ListingPhoto } from './ListingPhoto';

/**
 * "active" is worded as "Live" here, whatever label `listingLook` gives. A status without a label
 * is shown as its raw text.
 */
export function ListingStatusPill({ status }: { status: string }) {
  const { tone, label } = listingLook(status);
  return <StatusPill tone={tone} label={status === 'active' ? 'Live' : (label ?? status)} />;
}

interface ListingPreviewProps {
  listing: Listing;
  /**
   * Passed apart from the listing, so the caller decides which picture is shown.
   */
  photoUri?: string;
  status?: string;
}

/** The listing as a customer sees it. */
export function ListingPreview({ listing, photoUri, status }: ListingPreviewProps) {
  return (
    <Card style={styles.card}>
      <ListingPhoto
        uri={photoUri}
        size={96}
        label={`Photo of ${listing.name}`}
        style={styles.photo}
      />
      <View style={styles.words}>
        <View style={styles.head}>
          <Text numberOfLines={2} style={styles.name}>
            {listing.name || 'Untitled listing'}
          </Text>
          {status && <ListingStatusPill status={status} />}
        </View>
        {listing.category && <Text style={type.small}>{listing.category}</Text>}
        <View style={styles.prices}>
          <Text style={styles.price}>{priceText(listing.price)}</Text>
          {!!listing.compareAtPrice && (
            <Text style={styles.before}>{shillings(listing.compareAtPrice)}</Text>
          )}
        </View>
        {!listing.vatInclusive && <Text style={type.tiny}>+ VAT at checkout</Text>}
        <Text style={[styles.stock, isSoldOut(listing) && styles.out]}>{stockLine(listing)}</Text>
        <Text style={type.small}>{fulfilLine(listing.fulfilPickup, listing.fulfilDelivery)}</Text>
      </View>
    </Card>
  );
}

/**
 * The name starts from a width of 90 and grows into the free space; the pill wraps below it when
 * both don't fit on one line.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12 },
  photo: { backgroundColor: c.chip },
  words: { flex: 1, gap: 3 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 8 },
  name: {
    flexGrow: 1,
    flexBasis: 90,
    fontSize: 15,
    fontWeight: '700',
    color: c.text,
  },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: 8 },
  price: { fontSize: 20, fontWeight: '800', color: c.text },
  before: { fontSize: 14, textDecorationLine: 'line-through', color: c.muted },
  stock: { fontSize: 13, fontWeight: '600', color: c.green },
  out: { color: c.red },
});
