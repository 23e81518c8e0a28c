/*
 * Loads an offer, its merchant, the wallet and the rate as one OfferInfo, then hands that same
 * object to the corner buttons, the body and the footer. These parts are rendered once the data is
 * there, so they need no loading states of their own. A used offer turns the screen into a pointer
 * to its receipt, and an open one leads to the redeem screen. The missing diamonds are worked out
 * twice from the same data: for the notice of Screen and for the button in the footer.
 */
import { type RefObject, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SaveButton } from '@/member-frame/cards/SaveButton';
import { diamondRepository } from '@/member-frame/data/diamonds';
import {
  endsLabel,
  merchantRepository,
  stillToPay,
  storeUrl,
  USED_OFFER,
} from '@/member-frame/data/merchants';
import { Async, Button, Card, Screen } from '@/member-frame/kit';
import { askHowToShare } from '@/member-frame/kit/share';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { DiamondCost } from './offer/DiamondCost';
import { type OfferInfo, placesLeft, shortfallOf } from './offer/info';
import { OfferBanner, Prices } from './offer/OfferBanner';
import { HowToUse, Terms } from './offer/Terms';
import { RoundButton } from './parts/RoundButton';
import { SellerRow } from './parts/SellerRow';
import { idIn, orGone } from './parts/shop';
import { useAddItem } from './parts/useAddItem';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shows an offer: the discount on one item, and its cost in diamonds. */
export default function V1Offer({ params, onNavigate: go, onBack }: Props) {
  const offerId = idIn(params, 'offerId');
  const merchantId = idIn(params, 'merchantId');
  const load = useAsync(() => orGone(readOffer(offerId, merchantId)), [offerId, merchantId]);
  // Shared by two parts: Body passes it to DiamondCost, and Screen gets it as the field that the
  // notice about missing diamonds belongs to.
  const earningView = useRef<View>(null);
  const { data } = load;
  // More diamonds don't help if the offer was used or all places are taken.
  const isAvailable = data && !data.offer.isUsed && placesLeft(data.offer) !== 0;
  // Also 0 while loading. For a used offer Body renders no DiamondCost, so a notice there would
  // refer to a view that does not exist.
  const shortfall = isAvailable ? shortfallOf(data) : 0;
  return (
    <Screen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      right={data && <ShareAndSave info={data} go={go} />}
      missing={
        shortfall > 0 && {
          text: `You need ${pluralize(shortfall, 'more diamond')}.`,
          field: earningView,
        }
      }
      footer={data && <Footer info={data} go={go} />}
    >
      <Async load={load}>{(info) => <Body info={info} go={go} earningView={earningView} />}</Async>
    </Screen>
  );
}

/**
 * Finds the offer through its merchant, which is why both ids are required. The wallet and rate
 * are read last, so no request is spent on them when the offer does not exist.
 */
async function readOffer(offerId?: number, merchantId?: number): Promise<OfferInfo> {
  // An id of 0 counts as missing too. A missing id and an offer that is not in the merchant's list
  // give the same error code, so the screen treats them alike.
  if (!offerId || !merchantId) throw new Error('offer_not_found');
  const { merchant, offers } = await merchantRepository.get(merchantId);
  const offer = offers.find(({ id }) => id === offerId);
  if (!offer) throw new Error('offer_not_found');
  // The two reads do not depend on each other, so they run together. If either fails, the whole
  // load fails, because the price in diamonds can't be judged without them.
  const [wallet, rate] = await Promise.all([diamondRepository.coins(), diamondRepository.rate()]);
  return { merchant, offer, wallet, rate };
}

interface PartProps {
  info: OfferInfo;
  go: Navigate;
}

function ShareAndSave({ info: { offer, merchant }, go }: PartProps) {
  const { id, itemName, discountAmountKes, isSaved } = offer;
  // Offers two ways to share: a chat inside the app, which gets the ids of the item and the
  // merchant rather than of the offer, or a text with a link to the store.
  const share = () =>
    askHowToShare(
      'Share this offer',
      () => go('community-share-to-chat', { itemId: offer.item.id, merchantId: merchant.id }),
      {
        title: `KSh ${discountAmountKes} off ${itemName}`,
        message: `KSh ${discountAmountKes} off ${itemName} at ${merchant.name} on Brivano.`,
        url: storeUrl(merchant.id),
      },
    );
  return (
    <View style={styles.corner}>
      <RoundButton icon="share-social-outline" label={`Share ${itemName} offer`} onPress={share} />
      <SaveButton kind="offer" id={id} isSaved={isSaved} label={`${itemName} offer`} hasBorder />
    </View>
  );
}

function Body({ info, go, earningView }: PartProps & { earningView: RefObject<View | null> }) {
  const { offer, merchant } = info;
  // Undefined means that there is no count to show, so the line is left out. With 3 places left of
  // 10 it reads "3 of 10 left", and 0 reads "All claimed".
  const placeCount = placesLeft(offer);
  // Built once because both the used and the open layout end up showing it, at different places.
  const seller = (
    <SellerRow
      merchant={merchant}
      label={`Open ${merchant.name}`}
      onPress={() => go('community-merchant', { merchantId: merchant.id })}
    />
  );
  // A used offer can't be claimed again, so the end date, prices, places, cost and instructions
  // are left out.
  if (offer.isUsed) {
    return (
      <>
        <OfferBanner offer={offer} />
        <Card>
          <Text style={type.body}>{USED_OFFER}</Text>
        </Card>
        {seller}
      </>
    );
  }
  return (
    <>
      <OfferBanner offer={offer} endText={endsLabel(offer)} />
      <Prices offer={offer} />
      {placeCount !== undefined && (
        <Text style={[type.small, styles.left]}>
          {placeCount === 0 ? 'All claimed' : `${placeCount} of ${offer.maxRedemptions} left`}
        </Text>
      )}
      <DiamondCost info={info} earningView={earningView} onQuiz={() => go('community-quizzes')} />
      {seller}
      <HowToUse info={info} />
      <Terms info={info} />
    </>
  );
}

function Footer({ info, go }: PartProps) {
  const { offer, merchant } = info;
  const { id, item, itemName, diamondCost } = offer;
  // After use, the member price no longer applies, so the footer shows the normal price of the
  // item and hides the cost in diamonds.
  const memberPriceKes = offer.isUsed ? item.priceKes : offer.memberPriceKes;
  const shortfall = shortfallOf(info);
  const addItem = useAddItem(go);
  // Compares with 0 exactly. A falsy check would also catch undefined and disable offers that have
  // no count of places.
  const isAllClaimed = placesLeft(offer) === 0;
  // An item with price 0 has nothing to pay, so the text starts at the diamonds. For a cost of 50,
  // actionText is then "use 50 diamonds", and an online-only merchant's label is "Use 50
  // diamonds".
  const payText = item.priceKes > 0 ? `pay ${stillToPay(offer)} and ` : '';
  const actionText = `${payText}use ${diamondCost} diamonds`;
  const hasCounter = !merchant.isOnlineOnly;
  const label = hasCounter
    ? `Use the offer at the counter: ${actionText}`
    : actionText.charAt(0).toUpperCase() + actionText.slice(1);
  // Used and open offers go to the same route with the same ids, so only the title of the button
  // differs.
  const openRedeem = () => go('community-redeem', { offerId: id, merchantId: merchant.id });
  // "All claimed" is tested before the shortfall, in the label as in the title, since more
  // diamonds would not help then. A disabled button still tells a screen reader the reason through
  // its label.
  const button = offer.isUsed ? (
    <Button title="See the receipt" onPress={openRedeem} style={styles.button} />
  ) : (
    <Button
      title={isAllClaimed ? 'All claimed' : hasCounter ? 'In the shop' : 'Use offer'}
      accessibilityLabel={
        isAllClaimed ? 'All claimed' : shortfall > 0 ? `You need ${shortfall} more diamonds` : label
      }
      disabled={isAllClaimed || shortfall > 0}
      onPress={openRedeem}
      style={styles.button}
    />
  );
  // An online-only merchant has one button, beside the price. With a counter, the offer button
  // moves to a second row next to "Add to cart". A sold-out item replaces only the cart button
  // there; the offer button keeps its own conditions.
  return (
    <>
      <View style={styles.foot}>
        <View style={styles.price}>
          {item.priceKes > 0 && <Text style={type.h2}>{stillToPay({ item, memberPriceKes })}</Text>}
          {!offer.isUsed && <Text style={type.small}>+ {diamondCost} diamonds</Text>}
        </View>
        {!hasCounter && button}
      </View>
      {hasCounter && (
        <View style={[styles.foot, styles.buttons]}>
          {item.isSoldOut ? (
            <Text style={[type.h3, styles.button]}>Sold out</Text>
          ) : (
            <Button
              title="Add to cart"
              icon="cart-outline"
              variant="secondary"
              onPress={() => void addItem(item.id, itemName)}
              style={styles.button}
            />
          )}
          {button}
        </View>
      )}
    </>
  );
}

/**
 * `price` and `button` both have flex 1, so they share a row equally, as do two buttons side by
 * side.
 */
const styles = StyleSheet.create({
  corner: { flexDirection: 'row', gap: space.sm },
  left: { marginBottom: space.md },
  foot: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  price: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  buttons: { marginTop: space.sm },
  button: { flex: 1 },
});
