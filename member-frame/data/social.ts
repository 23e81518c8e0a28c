/*
 * Reads and changes a member's favourites and the reviews of merchants. Each repository method
 * calls the backend, unwraps the reply and passes it to mappers that turn the server's field names
 * into those of the app. The exported types are derived from these mappers, so a field added to a
 * mapper also appears in its type. Nothing is cached here: each call asks the server again.
 */
import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeTextFrom,
  media,
  nested,
  numberAsSent,
  numberFrom,
  recordOf,
  textFrom,
  toCounts,
  unlessFalse,
} from '@/api/fields';
import { getCoords } from '@/member-frame/kit/location';
import { toMerchant } from './merchants';
import { unwrap } from './unwrap';

export type RatingSummary = ReturnType<typeof toRatingSummary>;
export type Review = ReturnType<typeof toReview>;
export type SavedItem = ReturnType<typeof toSavedItem>;
export type SavedOffer = ReturnType<typeof toSavedOffer>;

const toRatingSummary = recordOf({
  average: numberAsSent('average'),
  count: numberFrom('count'),
  /** Number of reviews by stars, "1" to "5". */
  distribution: ({ distribution }) => toCounts(distribution),
});

/**
 * Used for the reviews in a list, for the member's own review and for the reply to a new one, so a
 * change here affects all three.
 */
export const toReview = recordOf({
  id: numberFrom('id'),
  author: textFrom('author', 'Member'),
  rating: numberFrom('rating'),
  body: textFrom('body'),
  /** The author redeemed an offer at this merchant. */
  verified: flag('verified'),
  date: textFrom('date'),
  reply: maybeTextFrom('reply'),
  replyDate: maybeTextFrom('reply_date'),
  state: maybeTextFrom('state'),
  isMine: flag('is_mine'),
});

const toSavedItem = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  priceKes: numberFrom('price'),
  photoUrl: media('photo_url'),
  merchantId: numberFrom('merchant_id'),
  merchantName: textFrom('merchant_name'),
  offer: nested(
    'offer',
    recordOf({
      id: numberFrom('id'),
      discountAmountKes: numberFrom('discount_amount_kes'),
      diamondCost: numberFrom('diamond_cost'),
      memberPriceKes: numberFrom('member_price'),
    }),
  ),
});

/**
 * Here `id` is the offer's and `itemId` the item's. In a saved item it is the other way round:
 * `id` is the item's, and the offer has its own `id` inside `offer`.
 */
const toSavedOffer = recordOf({
  id: numberFrom('id'),
  itemId: numberFrom('item_id'),
  itemName: textFrom('item_name'),
  photoUrl: media('photo_url'),
  priceKes: numberFrom('price'),
  discountAmountKes: numberFrom('discount_amount_kes'),
  memberPriceKes: numberFrom('member_price'),
  diamondCost: numberFrom('diamond_cost'),
  merchantId: numberFrom('merchant_id'),
  merchantName: textFrom('merchant_name'),
});

export type SavedKind = 'merchant' | 'item' | 'offer';
export type SavedList = ReturnType<typeof toSavedList>;
export type ReviewList = ReturnType<typeof toReviewList>;

/**
 * The arrow function around `toMerchant` passes on the record alone, so no further argument from
 * `listOf` can reach it.
 */
const toSavedList = recordOf({
  merchants: listOf('merchants', (merchant) => toMerchant(merchant)),
  items: listOf('items', toSavedItem),
  offers: listOf('offers', toSavedOffer),
});

const toReviewList = recordOf({
  summary: ({ summary }) => toRatingSummary(summary),
  /** Reviews that match the filter. */
  total: numberFrom('total'),
  reviews: listOf('reviews', toReview),
  mine: nested('mine', toReview),
  /** Members who work in the shop can't write one. */
  canReview: unlessFalse('can_review'),
});

export const socialRepository = {
  /** Saves or removes a favourite. Returns whether it is saved now. */
  async setSaved(kind: SavedKind, id: number, isSaved: boolean) {
    // The result comes from the reply, not from `isSaved`: if the reply has no `saved`, this
    // returns false even after a request to save.
    return Boolean(unwrap(await api.communityFavouriteToggle(kind, id, isSaved)).saved);
  },

  /** If the member's position is known, the server adds the distance to each shop. */
  async readSaved() {
    const position = await getCoords();
    // Without a position, the request is sent with no coordinates, so the favourites can still
    // load.
    const coords = position.status === 'ok' ? position.coords : {};
    return toSavedList(unwrap(await api.communityFavourites(coords)));
  },

  async reviews(merchantId: number, options: { stars?: number; limit?: number } = {}) {
    return toReviewList(unwrap(await api.communityMerchantReviews(merchantId, options)));
  },

  /** Writes the member's review, or changes it. */
  async submitReview(merchantId: number, rating: number, body: string) {
    const reply = unwrap(await api.communityReviewSubmit(merchantId, rating, body));
    // The reply holds the new summary as well, so a page can update the average and the review
    // without loading the list again.
    return { review: toReview(reply.review), summary: toRatingSummary(reply.summary) };
  },

  async reportReview(id: number) {
    // The unwrapped data is dropped, so a caller learns only whether the report failed.
    unwrap(await api.communityReviewReport(id));
  },
};
