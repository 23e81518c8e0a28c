/*
 * Draws a compact summary of one listing: photo, name, category, price, status and code. It loads
 * nothing and keeps no state, so the caller must pass a ListingDetail that has already arrived.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Heading, Row } from '@/member-frame/kit';
import type { ListingDetail } from '@/screens/merchant/calls';
import { ListingPhoto, ListingStatusPill } from '@/screens/merchant/kit';
import { dayOf, priceText } from '@/screens/merchant/texts';
import { type } from '@/theme/tokens';

interface ListingHeadProps {
  listing: ListingDetail;
  /** Also says since when customers have seen the listing. */
  hasDate?: boolean;
}

/** Shows which listing a page is about. */
export function ListingHead({ listing, hasDate }: ListingHeadProps) {
  const { name, category, publishedAt } = listing;
  // The "Live since" text needs both hasDate and a day. If dayOf gives nothing to show, the text
  // is left out even when the caller asked for it.
  const day = dayOf(publishedAt);
  return (
    <Row style={styles.head}>
      <ListingPhoto uri={listing.photoUrl} size={84} />
      <View style={styles.words}>
        <Heading style={type.h2}>{name}</Heading>
        {category && <Text style={type.small}>{category}</Text>}
        <Row style={styles.price}>
          <Text style={type.h3}>{priceText(listing.price)}</Text>
          <ListingStatusPill status={listing.status} />
        </Row>
        {hasDate && day && <Text style={type.small}>{`Live since ${day}`}</Text>}
        <Text style={type.small}>{`Listing ID: ${listing.code}`}</Text>
      </View>
    </Row>
  );
}

/**
 * The words take the width left beside the photo, and the price row wraps, so a long price pushes
 * the status pill to a new line.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'flex-start', gap: 12 },
  words: { flex: 1, gap: 3 },
  price: { flexWrap: 'wrap', gap: 8 },
});
