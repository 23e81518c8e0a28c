/*
 * Draws a listing as a card that can be pressed, with its photo, price terms and status. Callers
 * can add a detail after the price or replace the status text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { listingLook } from '@/member-frame/cards/shopStates';
import { Card } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import type { ListingRow } from '@/screens/staff/calls';
import { Thumb } from '@/screens/staff/kit/Thumb';
import { type } from '@/theme/tokens';
import { kes } from '@/utils/currency';

interface ListingLineProps {
  listing: ListingRow;
  /** Shown after the price. */
  detail?: string;
  /** Shown instead of the name of the status. */
  label?: string;
  onPress: () => void;
}

/** One of a merchant's listings, with what members pay for it. */
export function ListingLine({ listing, detail, label, onPress }: ListingLineProps) {
  const { name, photoUrl, price, offer, status } = listing;
  // An offer price replaces the normal price and brings its diamond cost along. With a price of
  // 500 and an offer of 450 for 20 diamonds, the terms are 450 and “20 diamonds”, without the 500.
  // An offer price of 0 would still count, as the tests are for a missing value.
  const terms = [
    kes(offer?.offerPrice ?? price),
    offer?.offerPrice !== undefined && `${offer.diamondCost} diamonds`,
    detail,
  ].filter(Boolean);
  // The tone comes from the status even when `label` replaces the words.
  const state = listingLook(status);
  return (
    <Card onPress={onPress} style={styles.line}>
      <Thumb photoUrl={photoUrl} icon="cube-outline" size={48} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={type.h3}>
          {name}
        </Text>
        <Text style={type.small}>{terms.join(' · ')}</Text>
        <StatusPill tone={state.tone} label={label ?? state.label} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 12, marginBottom: 10, padding: 12 },
  words: { flex: 1, gap: 4 },
});
