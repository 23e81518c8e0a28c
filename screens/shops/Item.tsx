import { StyleSheet, Text, View } from 'react-native';
import { api } from '../../api/backend';
import { SaveButton } from '../../member-frame/cards/SaveButton';
import {
  type Item,
  type Merchant,
  merchantRepository,
  type Offer,
} from '../../member-frame/data/merchants';
import { addToCart } from '../../member-frame/data/orders';
import { Async, Button, Card, Screen } from '../../member-frame/kit';
import { Gem } from '../../member-frame/kit/Gem';
import { shareMenu } from '../../member-frame/kit/ShareMenu';
import { pulling } from '../../member-frame/kit/useAsync';
import { useKept } from '../../member-frame/kit/useKept';
import { Touch } from '../../platform/Touch';
import { c, radius, space, type } from '../../theme/tokens';
import { kes } from '../../utils/currency';
import type { Navigate, ScreenProps } from '../../utils/routes';
import { ItemPhoto } from './parts/ItemPhoto';
import { memberPrice, Price } from './parts/Price';
import { RoundButton } from './parts/RoundButton';
import { SellerRow } from './parts/SellerRow';
import { idIn, shopLink } from './parts/shop';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

interface ItemPage {
  merchant: Merchant;
  item: Item;
  offer?: Offer;
}

/** One item of a shop. */
export default function V1Item({ params, onNavigate: go, onBack }: Props) {
  const itemId = idIn(params, 'itemId', 'item_id');
  const merchantId = idIn(params, 'merchantId', 'merchant_id');
  const page = useKept('item', () => read(itemId, merchantId), [itemId, merchantId]);
  return (
    <Screen
      onBack={onBack}
      refresh={pulling(page)}
      right={page.data && <Corner page={page.data} go={go} />}
      footer={page.data && <Footer page={page.data} go={go} />}
    >
      <Async state={page}>{(loaded) => <Body page={loaded} go={go} />}</Async>
    </Screen>
  );
}

async function read(itemId?: number, merchantId?: number): Promise<ItemPage> {
  if (!itemId || !merchantId) throw new Error('item_not_found');
  const { merchant, items, offers } = await merchantRepository.get(merchantId);
  const item = items.find(({ id }) => id === itemId);
  if (!item) throw new Error('item_not_found');
  // The shop counts who looks at its items; the page doesn't wait for that.
  api.communityView(merchantId, itemId).catch(() => undefined);
  return { merchant, item, offer: offers.find((offer) => offer.item.id === itemId) };
}

interface PartProps {
  page: ItemPage;
  go: Navigate;
}

function Corner({ page: { merchant, item }, go }: PartProps) {
  const { id, name, isSaved } = item;
  const share = () =>
    shareMenu(
      `Share ${name}`,
      () => go('community-share-to-chat', { itemId: id, merchantId: merchant.id }),
      { title: name, message: `${name} at ${merchant.name} on Brivano.`, url: shopLink(merchant) },
    );
  return (
    <View style={styles.corner}>
      <RoundButton icon="share-social-outline" label={`Share ${name}`} onPress={share} />
      <SaveButton kind="item" id={id} saved={isSaved} label={name} bordered />
    </View>
  );
}

function Body({ page: { merchant, item, offer }, go }: PartProps) {
  const { name, photoUrl, priceKes, vatInclusive, description } = item;
  return (
    <>
      <View>
        <ItemPhoto photoUrl={photoUrl} height={280} label={name} />
        {offer && <Text style={styles.off}>KSh {offer.discountAmountKes} off</Text>}
      </View>
      <Text role="heading" style={[type.h1, styles.name]}>
        {name}
      </Text>
      <View style={styles.price}>
        <Price of={{ ...item, offer }} large />
        {offer && <Text style={styles.save}>Save KSh {offer.discountAmountKes}</Text>}
      </View>
      {offer && (
        <Text style={styles.note}>
          Member price with {offer.diamondCost} diamonds. The regular price is {kes(priceKes)}.
        </Text>
      )}
      {!vatInclusive && (
        <Text style={styles.note}>Price before VAT. 16% VAT is added at checkout.</Text>
      )}
      <View style={styles.seller}>
        <SellerRow
          merchant={merchant}
          before="Sold by "
          withAddress
          label={`Sold by ${merchant.name}. Open the shop`}
          onPress={() => go('community-merchant', { merchantId: merchant.id })}
        />
      </View>
      {offer ? (
        <OfferCard
          offer={offer}
          onPress={() => go('community-offer', { offerId: offer.id, merchantId: merchant.id })}
        />
      ) : (
        <Card>
          <Text style={type.h3}>No member offer on this item right now.</Text>
          <Text style={type.small}>The price shown is the shop's regular price.</Text>
        </Card>
      )}
      <Card>
        <Text style={type.h3}>Item details</Text>
        <Text style={styles.details}>
          {description ?? 'The shop has not added details for this item.'}
        </Text>
      </Card>
    </>
  );
}

function OfferCard({ offer, onPress }: { offer: Offer; onPress: () => void }) {
  return (
    <Card tone="good">
      <View style={styles.line}>
        <Gem size={20} />
        <Text style={type.h3}>Use {offer.diamondCost} diamonds</Text>
      </View>
      <Text style={styles.details}>
        Get this price and save KSh {offer.discountAmountKes}. You still pay{' '}
        {kes(offer.memberPriceKes)} yourself.
      </Text>
      <Touch role="link" hitSlop={10} onPress={onPress} style={styles.link}>
        <Text style={styles.linkLabel}>Or use it at the counter</Text>
      </Touch>
    </Card>
  );
}

function Footer({ page: { merchant, item, offer }, go }: PartProps) {
  const merchantId = merchant.id;
  return (
    <View style={styles.foot}>
      <View style={styles.sum}>
        <Text style={type.h2}>{kes(memberPrice({ ...item, offer }))}</Text>
        {offer && <Text style={type.small}>+ {offer.diamondCost} diamonds</Text>}
      </View>
      {!merchant.isOnlineOnly ? (
        <Button
          title="Add to cart"
          icon="cart-outline"
          onPress={() => void addToCart(item.id, item.name, go)}
          style={styles.button}
        />
      ) : offer ? (
        <Button
          title="Use offer"
          icon="pricetag-outline"
          onPress={() => go('community-offer', { offerId: offer.id, merchantId })}
          style={styles.button}
        />
      ) : (
        <Button
          title="Visit the shop"
          icon="storefront-outline"
          variant="secondary"
          onPress={() => go('community-merchant', { merchantId })}
          style={styles.button}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  corner: { flexDirection: 'row', gap: space.sm },
  off: {
    position: 'absolute',
    top: 12,
    left: 12,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: c.white,
    backgroundColor: c.green,
  },
  name: { marginTop: space.md },
  price: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  save: {
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
    color: c.greenDark,
    backgroundColor: c.greenSoft,
  },
  note: { marginTop: 4, fontSize: 13, lineHeight: 18, color: c.muted },
  seller: { marginTop: space.md },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  details: { marginTop: 6, fontSize: 14, lineHeight: 20, color: c.textSoft },
  link: { alignSelf: 'flex-start', marginTop: space.sm },
  linkLabel: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  foot: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  sum: { flex: 1 },
  button: { flex: 1.4 },
});
