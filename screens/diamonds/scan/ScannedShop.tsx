/*
 * Turns the result of a scan into a list of offers that can be tapped. `useScan` stores a result
 * only if the route named no offer; otherwise it goes straight to the redemption, so this is the
 * path for members who scan first and choose afterwards. Tapping an offer opens the same
 * redemption route with the same three parameters.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Offer, ScanResult } from '@/member-frame/data/merchants';
import { Badge, Button, Card, Diamonds, Heading } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { isPriced } from '@/screens/diamonds/price';
import { c, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';

interface ScannedShopProps {
  result: ScanResult;
  go: Navigate;
  onAgain: () => void;
}

/** Shows the merchant whose code was scanned, and its offers. */
export function ScannedShop({ result, go, onAgain }: ScannedShopProps) {
  // `scanToken` comes from the scan and must travel with the chosen offer, because the redemption
  // screen gets it through the route parameters.
  const { merchant, offers, scanToken } = result;
  return (
    <>
      <Notice icon="checkmark-circle" title={`You are at ${merchant.name}`} />
      <Heading style={[type.h2, styles.heading]}>Offers here</Heading>
      {offers.length === 0 && (
        <Card>
          <Text style={type.body}>This merchant has no live offers right now.</Text>
        </Card>
      )}
      {offers.map((offer) => (
        <OfferCard
          key={offer.id}
          offer={offer}
          onPress={() =>
            go('community-redeem', { offerId: offer.id, merchantId: merchant.id, scanToken })
          }
        />
      ))}
      <Button title="Scan another" icon="qr-code-outline" variant="secondary" onPress={onAgain} />
    </>
  );
}

function OfferCard({ offer, onPress }: { offer: Offer; onPress: () => void }) {
  // `affordable` only adds a hint: a card the member can't pay for yet still opens the redemption.
  // The line with both prices depends on `isPriced`, while the discount and the cost in diamonds
  // are shown for offers without a price too.
  const { item, itemName, memberPriceKes, discountAmountKes, diamondCost, affordable } = offer;
  return (
    <Card onPress={onPress} style={styles.offer}>
      <View style={styles.words}>
        <Text style={type.h3}>{itemName}</Text>
        {isPriced(offer) && (
          <Text style={type.small}>{`${ksh(item.priceKes)} → ${ksh(memberPriceKes)}`}</Text>
        )}
      </View>
      <View style={styles.right}>
        <Badge label={`KSh ${discountAmountKes} off`} />
        <Diamonds amount={diamondCost} size="sm" />
        {!affordable && <Text style={styles.short}>Not enough yet</Text>}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  heading: { marginBottom: 10 },
  offer: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 4 },
  right: { alignItems: 'flex-end', gap: 5 },
  short: { fontSize: 12, color: c.goldDark },
});
