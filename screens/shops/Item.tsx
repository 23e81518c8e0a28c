/*
 * Loads one item with its shop and shows its price, seller, offer and details. The loaded product
 * keeps its offer as it came, even if the member has used it. The footer and the body each derive
 * a version with only an open offer, and the body compares the two to choose its message. Share,
 * save and footer appear once there is data, since they need the loaded ids.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { SaveButton } from '@/member-frame/cards/SaveButton';
import {
  merchantRepository,
  type Product,
  storeUrl,
  USED_OFFER,
  unusedOffer,
} from '@/member-frame/data/merchants';
import { Async, Card, Heading, Screen } from '@/member-frame/kit';
import { LARGE_PHONE, useIsLow } from '@/member-frame/kit/metrics';
import { askHowToShare } from '@/member-frame/kit/share';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { c, radius, space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { withoutGaps } from '@/utils/gaps';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { Footer } from './item/Footer';
import { OfferCard } from './item/OfferCard';
import { ItemPhoto } from './parts/ItemPhoto';
import { Price } from './parts/Price';
import { RoundButton } from './parts/RoundButton';
import { SellerRow } from './parts/SellerRow';
import { idIn, orGone } from './parts/shop';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shown if the shop has removed or paused the item. */
const ITEM_GONE = {
  title: 'This item is no longer available',
  text: 'The shop may bring it back later.',
};

/** Shows one item of a shop. */
export default function V1Item({ params, onNavigate: go, onBack }: Props) {
  // Links made in the app and those from shared cards may spell the parameters differently, so two
  // names are tried.
  const itemId = idIn(params, 'itemId', 'item_id');
  const merchantId = idIn(params, 'merchantId', 'merchant_id');
  // Both ids are part of the key, so a change of either loads again. A failure reaches the page as
  // load.error, where item_not_found selects the text of ITEM_GONE.
  const load = useCached('item', () => orGone(readItem(itemId, merchantId)), [itemId, merchantId]);
  return (
    <Screen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      right={load.data && <ShareAndSave product={load.data} go={go} />}
      footer={load.data && <Footer product={withOpenOffer(load.data)} go={go} />}
    >
      <Async load={load} failure={load.error === 'item_not_found' ? ITEM_GONE : undefined}>
        {(product) => <Body product={product} go={go} />}
      </Async>
    </Screen>
  );
}

/**
 * The view is counted only after the product was read, with the ids from the result and not those
 * from the route. A failed read therefore counts nothing, while a repeated read counts again.
 */
async function readItem(itemId?: number, merchantId?: number): Promise<Product> {
  const product = await merchantRepository.product(itemId, merchantId);
  // Counts the view for the shop. The page doesn't wait for it.
  api.communityView(product.merchant.id, product.item.id).catch(() => undefined);
  return product;
}

/**
 * Returns a copy, so the loaded product still tells a used offer from no offer at all.
 */
const withOpenOffer = (product: Product): Product => ({
  ...product,
  offer: unusedOffer(product.offer),
});

/**
 * `product` is the product as loaded, so a part that shows prices must pass it through
 * withOpenOffer first.
 */
interface PartProps {
  product: Product;
  go: Navigate;
}

/**
 * Offers two ways to share: a chat in the app, which gets the ids of item and shop, or a message
 * outside it, whose link leads to the shop.
 */
function ShareAndSave({ product: { merchant, item }, go }: PartProps) {
  const { id, name, isSaved } = item;
  const share = () =>
    askHowToShare(
      `Share ${name}`,
      () => go('community-share-to-chat', { itemId: id, merchantId: merchant.id }),
      {
        title: name,
        message: `${name} at ${merchant.name} on Brivano.`,
        url: storeUrl(merchant.id),
      },
    );
  return (
    <View style={styles.corner}>
      <RoundButton icon="share-social-outline" label={`Share ${name}`} onPress={share} />
      <SaveButton kind="item" id={id} isSaved={isSaved} label={name} hasBorder />
    </View>
  );
}

function Body({ product, go }: PartProps) {
  // Three cases follow from this. An open offer shows the OfferCard and the reduced price. If
  // `offer` is empty but product.offer is set, the member has used it and sees USED_OFFER. If both
  // are empty, the page says that there is no offer.
  const { merchant, item, offer } = withOpenOffer(product);
  const { name, photoUrl, priceKes, vatInclusive, description } = item;
  // Small phones also have to show the name.
  const photoHeight = useIsLow() ? 220 : 280;
  // The open offer is put over the item's own fields for Price, so that the price agrees with the
  // badges. With 50 off a price of 300, both badges say KSh 50 and the note still names 300 as the
  // regular price.
  return (
    <>
      <View style={styles.photo}>
        <ItemPhoto photoUrl={photoUrl} height={photoHeight} label={name} />
        {offer && <Text style={styles.off}>KSh {offer.discountAmountKes} off</Text>}
      </View>
      <Heading level={1} style={[type.h1, styles.name]}>
        {name}
      </Heading>
      <View style={styles.price}>
        <Price item={{ ...item, offer }} large />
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
          prefix="Sold by "
          showsAddress
          label={`Sold by ${merchant.name}. Open the shop`}
          onPress={() => go('community-merchant', { merchantId: merchant.id })}
        />
      </View>
      {offer ? (
        <OfferCard
          offer={offer}
          hasCounter={!merchant.isOnlineOnly}
          onPress={() => go('community-offer', { offerId: offer.id, merchantId: merchant.id })}
        />
      ) : (
        <Card>
          {product.offer ? (
            <Text style={type.body}>{USED_OFFER}</Text>
          ) : (
            <>
              <Text style={type.h3}>No member offer on this item right now.</Text>
              <Text style={type.small}>The price shown is the shop's regular price.</Text>
            </>
          )}
        </Card>
      )}
      <Card>
        <Text style={type.h3}>Item details</Text>
        <Text style={styles.details}>
          {withoutGaps(description) || 'The shop has not added details for this item.'}
        </Text>
      </Card>
    </>
  );
}

/**
 * The discount badge is placed absolutely within the photo's box, so it takes no room in the
 * layout. Both badges are Text with rounded corners, which iOS clips only with overflow set to
 * hidden.
 */
const styles = StyleSheet.create({
  corner: { flexDirection: 'row', gap: space.sm },
  photo: { width: '100%', maxWidth: LARGE_PHONE, alignSelf: 'center' },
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
  details: { marginTop: 6, fontSize: 14, lineHeight: 20, color: c.textSoft },
});
