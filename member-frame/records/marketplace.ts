/*
 * Turns the server's loosely typed replies about categories, items, offers, merchants, reviews and
 * saved things into records with fixed field names and types. Most converters are tables given to
 * `recordOf`, in which a field's reader names the wire key, or keys, that it comes from. Offers
 * need more than their own wire: `toOfferSummary` also takes the member's balance, and `toOffer`
 * the merchant and its items, which have to be converted first. The exported types are derived
 * from the converters, so a change to a table changes its type as well.
 */
import { number, record, text, type Wire } from '../../utils/json';
import {
  count,
  flag,
  maybeCount,
  maybeWords,
  measure,
  media,
  part,
  recordOf,
  unlessFalse,
  words,
} from './fields';

export type Category = ReturnType<typeof toCategory>;
export type Item = ReturnType<typeof toItem>;
export type OfferSummary = ReturnType<typeof toOfferSummary>;
export type Offer = ReturnType<typeof toOffer>;
export type RatingSummary = ReturnType<typeof toRatingSummary>;
export type Merchant = ReturnType<typeof toMerchant>;
export type Review = ReturnType<typeof toReview>;
export type SavedItem = ReturnType<typeof toSavedItem>;
export type SavedOffer = ReturnType<typeof toSavedOffer>;

export const toCategory = recordOf({
  id: count('id'),
  name: words('name'),
  /** An emoji; also the glyph of the category's merchants on the map. */
  icon: words('icon'),
  merchantCount: count('merchant_count'),
});

export const toItem = recordOf({
  id: count('id'),
  name: words('name'),
  priceKes: count('price'),
  description: maybeWords('description'),
  photoUrl: media('photo_url'),
  isSaved: flag('is_saved'),
  vatInclusive: unlessFalse('vat_inclusive'),
});

/**
 * The fields that a merchant's best offer and a full offer have in common. The discount can arrive
 * under either of two keys.
 */
const toOfferBase = recordOf({
  id: count('id'),
  itemName: words('item_name'),
  discountAmountKes: count(['discount_amount_kes', 'discount_kes']),
  diamondCost: count('diamond_cost'),
});

/** The server's word on whether the member can pay wins over the balance. */
export function toOfferSummary(sent: unknown, balance: number) {
  const offer = toOfferBase(sent);
  // With `??`, a false from the server stands, and only a missing or null answer falls back to the
  // balance. In that case an offer of 30 diamonds is affordable at a balance of 30, but not at 29.
  const affordable = record(sent).affordable ?? balance >= offer.diamondCost;
  return { ...offer, affordable: Boolean(affordable) };
}

const toOfferTerms = recordOf({
  /** How often it can be redeemed in all; 0 is no cap. */
  maxRedemptions: count('max_redemptions'),
  redemptionCount: count('redemption_count'),
  endsAt: maybeWords('ends_at'),
  isSaved: flag('is_saved'),
});

/**
 * Joins an offer with its merchant's wire and with the items that `toItem` has already converted.
 * The full price comes from the item, as the offer itself only brings the discount.
 */
export function toOffer(sent: unknown, merchant: Wire, items: readonly Item[], balance: number) {
  const summary = toOfferSummary(sent, balance);
  const itemId = number(record(sent).item_id);
  // An offer whose item isn't in the list still gets one, under the item name that the offer
  // carries. Its price is 0, so the member price below is 0 too.
  const item: Item = items.find(({ id }) => id === itemId) ?? {
    id: itemId,
    name: summary.itemName,
    priceKes: 0,
    isSaved: false,
    vatInclusive: false,
  };
  // The member price stops at 0: with a discount of 200, an item of 500 costs 300, and one of 150
  // costs 0 instead of -50.
  return {
    ...summary,
    ...toOfferTerms(sent),
    merchantId: number(merchant.id),
    merchantName: text(merchant.name),
    item,
    memberPriceKes: Math.max(0, item.priceKes - summary.discountAmountKes),
  };
}

/**
 * The distribution has just the star keys that the server sent. A number of stars without an entry
 * is absent here, not 0.
 */
export const toRatingSummary = recordOf({
  average: measure('average'),
  count: count('count'),
  /** Number of reviews by stars, "1" to "5". */
  distribution: ({ distribution }): Record<string, number> =>
    Object.fromEntries(
      Object.entries(record(distribution)).map(([stars, reviews]) => [stars, number(reviews)]),
    ),
});

/**
 * A key with a dot reaches into nested wire: `category.name` is the name inside `category`, and
 * `photos.0` the first photo.
 */
const toMerchantBase = recordOf({
  id: count('id'),
  name: words('name'),
  category: words('category.name'),
  categoryId: count('category.id'),
  photoUrl: media(['photo_url', 'photos.0']),
  /** Sells online only and has no counter. */
  isOnlineOnly: flag('is_online_only'),
  distanceKm: measure('distance_km'),
  lat: measure('latitude'),
  lng: measure('longitude'),
  addressText: maybeWords('address_text'),
  about: maybeWords('about'),
  hours: maybeWords('hours'),
  phone: maybeWords('phone'),
  verifiedOn: maybeWords('verified_on'),
  verificationClaim: maybeWords('verification_claim'),
  rating: measure(['rating_avg', 'rating.average']),
  ratingCount: maybeCount(['rating_count', 'rating.count']),
  isSaved: flag('is_saved'),
  liveOfferCount: maybeCount('live_offer_count'),
});

/**
 * The balance only matters for `bestOffer`. Left out, it counts as 0, and an offer that costs
 * diamonds is then affordable only if the server says so.
 */
export function toMerchant(sent?: unknown, balance = 0) {
  const bestOffer = part('best_offer', (offer) => toOfferSummary(offer, balance))(record(sent));
  return { ...toMerchantBase(sent), bestOffer };
}

export const toReview = recordOf({
  id: count('id'),
  author: words('author', 'Member'),
  rating: count('rating'),
  body: words('body'),
  /** The author redeemed an offer at this merchant. */
  verified: flag('verified'),
  date: words('date'),
  reply: maybeWords('reply'),
  replyDate: maybeWords('reply_date'),
  state: maybeWords('state'),
  isMine: flag('is_mine'),
});

/**
 * The nested offer brings its member price from the server, whereas `toOffer` works it out from
 * the item and the discount.
 */
export const toSavedItem = recordOf({
  id: count('id'),
  name: words('name'),
  priceKes: count('price'),
  photoUrl: media('photo_url'),
  merchantId: count('merchant_id'),
  merchantName: words('merchant_name'),
  offer: part(
    'offer',
    recordOf({
      id: count('id'),
      discountAmountKes: count('discount_amount_kes'),
      diamondCost: count('diamond_cost'),
      memberPriceKes: count('member_price'),
    }),
  ),
});

/**
 * A flat row, with the item and the merchant as ids and names. Both prices are taken as sent, so
 * no balance or list of items is needed.
 */
export const toSavedOffer = recordOf({
  id: count('id'),
  itemId: count('item_id'),
  itemName: words('item_name'),
  photoUrl: media('photo_url'),
  priceKes: count('price'),
  discountAmountKes: count('discount_amount_kes'),
  memberPriceKes: count('member_price'),
  diamondCost: count('diamond_cost'),
  merchantId: count('merchant_id'),
  merchantName: words('merchant_name'),
});
