/*
 * Draws one listing as a pressable card for staff: a thumbnail beside its name, merchant, price,
 * state and stock. The card holds no state and loads nothing, so what it shows follows from the
 * row passed in. The price line depends on whether the row has an offer price, while listingLook
 * turns the status into the pill's props and StockText words the stock.
 */
import { StyleSheet, Text, View } from 'react-native';
import { listingLook } from '@/member-frame/cards/shopStates';
import { Card } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import type { ListingRow } from '@/screens/staff/calls';
import { Thumb } from '@/screens/staff/kit/Thumb';
import { c, type } from '@/theme/tokens';
import { formatCount, kes } from '@/utils/currency';
import { StockText } from './StockText';

interface ListingCardProps {
  listing: ListingRow;
  onPress: () => void;
}

/**
 * With an offer price, that price leads and the regular one follows struck through, with the
 * diamond cost beside it: price 1500 and offerPrice 1200 show 1200, then 1500 crossed out. Without
 * one, the regular price stands alone. Both tests look for a missing value, so an offer price of 0
 * still counts as an offer.
 */
export function ListingCard({ listing, onPress }: ListingCardProps) {
  const { name, merchantName, price, offer, photoUrl, status } = listing;
  return (
    <Card onPress={onPress} style={styles.card}>
      <Thumb photoUrl={photoUrl} icon="cube-outline" />
      <View style={styles.words}>
        <Text numberOfLines={1} style={type.h3}>
          {name}
        </Text>
        <Text numberOfLines={1} style={type.small}>
          {merchantName}
        </Text>
        <View style={styles.line}>
          <Text style={styles.price}>{kes(offer?.offerPrice ?? price)}</Text>
          {offer?.offerPrice !== undefined && (
            <>
              <Text style={styles.before}>{kes(price)}</Text>
              <View style={styles.diamonds}>
                <Gem size={13} />
                <Text style={type.small}>{formatCount(offer.diamondCost)}</Text>
              </View>
            </>
          )}
        </View>
        <View style={styles.line}>
          <StatusPill {...listingLook(status)} />
          <StockText listing={listing} />
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 4 },
  price: { fontSize: 15, fontWeight: '800', color: c.green },
  before: { ...type.small, textDecorationLine: 'line-through' },
  diamonds: { flexDirection: 'row', alignItems: 'center', gap: 3 },
});
