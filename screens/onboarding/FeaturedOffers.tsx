/*
 * Shows the featured offers as full-size cards, with an invitation to join below them for visitors
 * who can still do so. The offers and the number of starter Diamonds come from the same load,
 * which also serves pull-to-refresh.
 */
import { StyleSheet, Text } from 'react-native';
import { OfferCard } from '@/member-frame/cards';
import { useFeatured } from '@/member-frame/data/featured';
import { Async, Button, Screen } from '@/member-frame/kit';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { type } from '@/theme/tokens';

interface FeaturedOffersProps {
  onBack: () => void;
  /**
   * Left out, both the invitation and the button disappear.
   */
  onGetStarted?: () => void;
}

export default function V1FeaturedOffers({ onBack, onGetStarted }: FeaturedOffersProps) {
  const featured = useFeatured();
  // One offer has its own wording because two words change with the number; 0 and 3 both take the
  // plural. With 0 starter Diamonds the promise is dropped but the "Join free" button stays.
  return (
    <Screen title="Featured Offers" onBack={onBack} refresh={pullToRefresh(featured)}>
      <Async load={featured}>
        {({ offers, starterDiamonds }) => (
          <>
            <Text style={styles.lead}>
              {offers.length === 1
                ? '1 offer from a local business'
                : `${offers.length} offers from local businesses`}
            </Text>
            {offers.map((offer) => (
              <OfferCard key={offer.id} offer={offer} variant="full" />
            ))}
            {onGetStarted && (
              <>
                {starterDiamonds > 0 && (
                  <Text style={styles.invitation}>
                    Join free and get {starterDiamonds} starter Diamonds to spend on these.
                  </Text>
                )}
                <Button title="Join free" onPress={onGetStarted} />
              </>
            )}
          </>
        )}
      </Async>
    </Screen>
  );
}

const styles = StyleSheet.create({
  lead: { ...type.small, marginBottom: 12 },
  invitation: { ...type.small, marginTop: 12, marginBottom: 14, textAlign: 'center' },
});
