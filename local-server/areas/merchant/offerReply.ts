/*
 * Turns a stored offer into the reply that its shop receives. The offer's own state is combined
 * with that of its listing, because an offer can't run while its item isn't on sale. offerReply
 * first settles this shared state through shopOfferState, and then asks whyPaused for a reason
 * only if the result is 'paused'.
 */
import { withVat } from '@/local-server/areas/orders/bill';
import { coverOf, itemById, merchantById } from '@/local-server/areas/shops';
import { isOnSale } from '@/local-server/areas/shops/listings';
import { isPriceTooLow, type OfferState, offerState } from '@/local-server/areas/shops/offers';
import type { Offer } from '@/local-server/areas/shops/state';
import { extraFields } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';

/** Returns the state of an offer as its shop sees it: paused while its listing is. */
export function shopOfferState(world: World, offer: Offer): OfferState {
  const state = offerState(world, offer);
  const item = itemById(world, offer.itemId);
  const isRunning = state === 'active' || state === 'scheduled';
  // An item that no longer exists counts as not on sale. Drafts and ended offers keep their state,
  // because there is nothing to pause.
  return isRunning && !(item && isOnSale(world, item)) ? 'paused' : state;
}

function whyPaused(world: World, offer: Offer): string {
  // The order matters: an empty balance is named first, even if the price is too low as well. The
  // last answer, 'merchant', also covers an offer that stands still because its listing does.
  if (offer.outOfFunds) return 'funding';
  return offer.state === 'live' && isPriceTooLow(world, offer) ? 'price' : 'merchant';
}

export function offerReply(world: World, offer: Offer) {
  const item = itemById(world, offer.itemId);
  const { typed: typedDiscount, discount, most, redeemed, startsAt, endsAt } = offer;
  // With a price of 480 and a discount of 130, the customer pays 350. If the price falls to 130 or
  // less, the customer's price and total are null instead of zero or negative.
  const shopState = shopOfferState(world, offer);
  return {
    id: offer.id,
    status: shopState,
    paused_reason: shopState === 'paused' ? whyPaused(world, offer) : '',
    item: {
      id: offer.itemId,
      name: item?.name ?? '',
      category: item?.category ?? '',
      price: item?.price || null,
      photo_url: item ? coverOf(item) : '',
    },
    discount_type: typedDiscount.type,
    discount_value: typedDiscount.value,
    discount_kes: discount,
    customer_price: item && item.price > discount ? item.price - discount : null,
    diamonds: offer.diamonds,
    max_redemptions: most,
    claims: redeemed,
    saved_kes: redeemed * discount,
    starts_at: startsAt ? toServerTime(startsAt) : '',
    ends_at: endsAt ? toServerTime(endsAt) : '',
    max_savings_kes: most * discount,
    price_changed: !!item && item.price !== offer.priceThen,
    ...extraFields({
      customer_total: item && item.price > discount ? withVat(item, item.price - discount) : null,
      shop_paused: merchantById(world, offer.merchantId)?.state === 'suspended',
    }),
  };
}
