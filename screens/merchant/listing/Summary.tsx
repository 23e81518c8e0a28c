/*
 * Shows the head of a listing's page: photo, name, price, status and the figures for views, orders
 * and sales. Everything comes from the one `listing` object, so the card changes when the parent
 * passes a newly loaded one.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Row, Stat } from '../../../member-frame/kit';
import { when } from '../../../member-frame/kit/portal';
import { type } from '../../../theme/tokens';
import { ListingStatusPill } from '../kit';
import { ListingPhoto } from '../listings/ListingPhoto';
import type { ListingDetail } from '../records';
import { kes, priceText } from '../texts';

export function Summary({ listing }: { listing: ListingDetail }) {
  const { name, category, price, status, photoUrl, publishedAt } = listing;
  // Keeps only the part before the first " · ", so "3 May · 10:15" would become "3 May". The line
  // that uses it appears only if there is a publishing date.
  const [day] = when(publishedAt).split(' · ');
  return (
    <Card>
      <Row style={styles.head}>
        <ListingPhoto uri={photoUrl} size={84} />
        <View style={styles.words}>
          <Text role="heading" style={type.h2}>
            {name}
          </Text>
          {category && <Text style={type.small}>{category}</Text>}
          <Row style={styles.price}>
            <Text style={type.h3}>{priceText(price)}</Text>
            <ListingStatusPill status={status} />
          </Row>
          {publishedAt && <Text style={type.small}>{`Live since ${day}`}</Text>}
          <Text style={type.small}>{`Listing ID: ${listing.code}`}</Text>
        </View>
      </Row>
      <Row style={styles.metrics}>
        <Stat label="Views" value={listing.views} />
        <Stat label="Orders" value={listing.orders} />
        <Stat label="Sales" value={kes(listing.sales)} />
      </Row>
      <Text style={styles.window}>{`Last ${listing.windowDays} days`}</Text>
    </Card>
  );
}

/**
 * The words take all the width beside the photo, and the price row wraps, so a long price pushes
 * the pill to a new line instead of squeezing it.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'flex-start', gap: 12 },
  words: { flex: 1, gap: 3 },
  price: { flexWrap: 'wrap', gap: 8 },
  metrics: { gap: 8, marginTop: 14, justifyContent: 'space-around' },
  window: { ...type.small, marginTop: 8, textAlign: 'center' },
});
