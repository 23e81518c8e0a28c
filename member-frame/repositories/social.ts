/*
 * Handles what members save and what they write about merchants. The saved things arrive in one
 * reply and become one record with a list for each kind; reviews come with their summary, their
 * total and the member's own review. The converters for single entries are those of the
 * marketplace records, so a change there shows up here too.
 */
import { api } from '../../api/backend';
import { getCoords } from '../location';
import { count, listOf, part, recordOf } from '../records/fields';
import {
  toMerchant,
  toRatingSummary,
  toReview,
  toSavedItem,
  toSavedOffer,
} from '../records/marketplace';
import { unwrap } from './unwrap';

export type SavedKind = 'merchant' | 'item' | 'offer';
export type SavedList = ReturnType<typeof toSavedList>;
export type ReviewList = ReturnType<typeof toReviewList>;

const toSavedList = recordOf({
  merchants: listOf('merchants', (merchant) => toMerchant(merchant)),
  items: listOf('items', toSavedItem),
  offers: listOf('offers', toSavedOffer),
});

const toReviewList = recordOf({
  // `toRatingSummary` reads its keys at the top level, so it gets the nested summary and not the
  // whole reply.
  summary: ({ summary }) => toRatingSummary(summary),
  /** Reviews that match the filter. */
  total: count('total'),
  reviews: listOf('reviews', toReview),
  mine: part('mine', toReview),
});

export const socialRepository = {
  /** Answers whether the thing is saved now. */
  async setSaved(kind: SavedKind, id: number, saved: boolean) {
    // The wanted state is sent along, but the result is read from the reply and not assumed from
    // `saved`.
    return Boolean(unwrap(await api.communityFavouriteToggle(kind, id, saved)).saved);
  },

  /** With a position the server adds the distance of each merchant. */
  async saved() {
    const found = await getCoords();
    // Without a position, the call goes out with an empty object and the list is fetched all the
    // same.
    const near = found.status === 'ok' ? found.coords : {};
    return toSavedList(unwrap(await api.communityFavourites(near)));
  },

  async reviews(merchantId: number, options: { stars?: number; limit?: number } = {}) {
    return toReviewList(unwrap(await api.communityMerchantReviews(merchantId, options)));
  },

  /** Writes the member's review, or changes it. */
  async submitReview(merchantId: number, rating: number, body: string) {
    const reply = unwrap(await api.communityReviewSubmit(merchantId, rating, body));
    // The summary comes back with the review, so a caller can update the average without fetching
    // the reviews again.
    return { review: toReview(reply.review), summary: toRatingSummary(reply.summary) };
  },

  async reportReview(id: number) {
    // The caller gets no value, but an error from `unwrap` still reaches it.
    unwrap(await api.communityReviewReport(id));
  },
};
