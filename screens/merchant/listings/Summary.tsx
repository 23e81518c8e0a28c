/*
 * Draws one card from a listing's detail: the head with its date, the figures in a row, and the
 * length of the period below them. The sales figure is checked against undefined, so a listing
 * without one shows two figures, while sales of zero still appear.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Row, Stat } from '@/member-frame/kit';
import type { ListingDetail } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { type } from '@/theme/tokens';
import { ListingHead } from './ListingHead';

export function Summary({ listing }: { listing: ListingDetail }) {
  return (
    <Card>
      <ListingHead listing={listing} hasDate />
      <Row style={styles.figures}>
        <Stat label="Views" value={listing.views} />
        <Stat label="Orders" value={listing.orders} />
        {listing.sales !== undefined && <Stat label="Sales" value={shillings(listing.sales)} />}
      </Row>
      <Text style={styles.window}>{`Last ${listing.windowDays} days`}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  figures: { justifyContent: 'space-around', gap: 8, marginTop: 14 },
  window: { ...type.small, marginTop: 8, textAlign: 'center' },
});
