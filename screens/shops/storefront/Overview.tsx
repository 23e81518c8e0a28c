/*
 * Lays out the main view of one shop: contact buttons, the best discount, a few offers the member
 * has not used yet, and the counter section last. The shop comes in whole as a prop, and this code
 * loads and stores nothing itself. Presses go back to the parent, on to another screen, or out of
 * the app through openOutside, for which two helpers below the component build the phone and map
 * links.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type Merchant, type MerchantDetail, unusedOffer } from '@/member-frame/data/merchants';
import { Button, Card, Section, SeeAll } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { openOutside } from '@/member-frame/kit/openOutside';
import { ItemTile } from '@/screens/shops/parts/ItemTile';
import { spacedPhone } from '@/screens/shops/parts/shop';
import { bvAlert } from '@/services/alert';
import { space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { AtCounter } from './AtCounter';
import { ContactButton } from './ContactButton';
import { bestDiscount } from './Header';

interface OverviewProps {
  shop: MerchantDetail;
  /**
   * True comes from See all beside the featured offers, false from the Browse items button.
   */
  onBrowse: (offersOnly: boolean) => void;
  go: Navigate;
}

export function Overview({ shop, onBrowse, go }: OverviewProps) {
  const { merchant } = shop;
  // The full filtered list decides between See all and the empty card, while the grid takes its
  // first four. With six unused offers, four tiles show.
  const offers = shop.offers.filter(unusedOffer);
  const { phone, hours, isOnlineOnly } = merchant;
  const discount = bestDiscount(shop);
  return (
    <>
      <View style={styles.actions}>
        <ContactButton
          icon="call-outline"
          title="Call"
          note={phone ? spacedPhone(phone) : 'Not listed'}
          onPress={() => callShop(merchant)}
        />
        {!isOnlineOnly && (
          <ContactButton
            icon="navigate-outline"
            title="Directions"
            note="Open in maps"
            onPress={() => void openMaps(merchant)}
          />
        )}
        <ContactButton icon="time-outline" title="Hours" note={hours ?? 'Not listed'} />
      </View>
      <Button title="Browse items" onPress={() => onBrowse(false)} />
      <Card tone="good" style={styles.savings}>
        <Gem size={26} />
        <View style={styles.words}>
          <Text style={type.h3}>Bazelo member savings</Text>
          <Text style={type.body}>
            {discount > 0
              ? `Save up to KSh ${discount} with diamonds here`
              : 'This merchant has no live offers right now'}
          </Text>
        </View>
      </Card>
      <Section
        title="Featured offers"
        action={offers.length > 0 && <SeeAll listName="offers" onPress={() => onBrowse(true)} />}
      >
        {offers.length === 0 && (
          <Card>
            <Text style={type.small}>No live offers right now.</Text>
          </Card>
        )}
        <View style={styles.offers}>
          {offers.slice(0, 4).map((offer) => (
            <View key={offer.id} style={styles.offer}>
              <ItemTile
                name={offer.itemName}
                photoUrl={offer.item.photoUrl}
                pricedItem={{ ...offer.item, offer }}
                label={offerLabel(offer)}
                onPress={() =>
                  go('community-offer', { offerId: offer.id, merchantId: merchant.id })
                }
              />
            </View>
          ))}
        </View>
      </Section>
      <AtCounter shop={shop} go={go} />
    </>
  );
}

/**
 * The pay part needs a price above zero. Sugar at KSh 500 with 100 off, a member price of 400 and
 * a cost of 20 diamonds gives “Sugar, KSh 100 off, pay KSh 400, 20 diamonds”; at price 0 the
 * middle part drops out.
 */
function offerLabel(offer: MerchantDetail['offers'][number]): string {
  const { itemName, discountAmountKes, item, memberPriceKes, diamondCost } = offer;
  const payText = item.priceKes > 0 ? `, pay KSh ${memberPriceKes}` : '';
  return `${itemName}, KSh ${discountAmountKes} off${payText}, ${diamondCost} diamonds`;
}

/**
 * Asks before dialling. The alert shows the spaced number, but the tel: link takes the stored one
 * unchanged.
 */
function callShop({ name, phone }: Merchant): void {
  if (!phone) {
    bvAlert('No phone number', 'This merchant has not listed a phone number.');
    return;
  }
  bvAlert(`Call ${name}?`, spacedPhone(phone), [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Call', onPress: () => openOutside(`tel:${phone}`) },
  ]);
}

/**
 * Coordinates win over the address: lat -1.5 and lng 36.8 give geo:-1.5,36.8?q=-1.5,36.8 with the
 * encoded name and address in brackets as the label. If either is undefined, that text becomes a
 * search instead.
 */
function openMaps({ name, addressText = '', lat, lng }: Merchant): Promise<boolean> {
  const query = encodeURIComponent(`${name} ${addressText}`.trim());
  const position = `${lat},${lng}`;
  // Compared with undefined, not tested for truthiness, because 0 is a valid coordinate: a shop on
  // the equator has lat 0.
  const isPlaced = lat !== undefined && lng !== undefined;
  return openOutside(isPlaced ? `geo:${position}?q=${position}(${query})` : `geo:0,0?q=${query}`, {
    title: 'Could not open maps',
    message: 'No map app is available on this device.',
  });
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', gap: space.sm, marginBottom: space.md },
  savings: { flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: space.md },
  words: { flex: 1 },
  offers: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  offer: { width: '48.3%' },
});
