/*
 * A card that tells the member what an offer costs in diamonds, what it saves and what is still to
 * pay in money. It spends nothing itself: its only control is a link that calls `onPress`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type Offer, stillToPay } from '@/member-frame/data/merchants';
import { Card } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';

interface OfferCardProps {
  offer: Offer;
  /** Whether the shop has a counter. If not, the member sends the seller a reference. */
  hasCounter: boolean;
  /**
   * Called for both labels of the link. A caller that needs different targets must check for a
   * counter itself.
   */
  onPress: () => void;
}

export function OfferCard({ offer, hasCounter, onPress }: OfferCardProps) {
  return (
    <Card tone="good">
      <View style={styles.line}>
        <Gem size={20} />
        <Text style={type.h3}>Use {offer.diamondCost} diamonds</Text>
      </View>
      <Text style={styles.details}>
        Get this price and save KSh {offer.discountAmountKes}. You still pay {stillToPay(offer)}{' '}
        yourself.
      </Text>
      <Touch role="link" hitSlop={10} onPress={onPress} style={styles.link}>
        <Text style={styles.linkLabel}>
          {hasCounter ? 'Or use it at the counter' : 'How to use this offer'}
        </Text>
      </Touch>
    </Card>
  );
}

/**
 * `alignSelf` keeps the link as wide as its label. Otherwise it would stretch, and presses far to
 * the right of the words would count.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  details: { marginTop: 6, fontSize: 14, lineHeight: 20, color: c.textSoft },
  link: { alignSelf: 'flex-start', marginTop: space.sm },
  linkLabel: { fontSize: 14, fontWeight: '700', color: c.greenDark },
});
