/*
 * Lets members read, write and report reviews of shops, and works out each shop's rating. A member
 * has one review per shop: submitting again finds the earlier one and overwrites it. Only
 * published reviews count towards the rating and appear in the public list, while authors still
 * get their own back in `mine`. Reading and submitting both return a fresh summary from
 * `ratingOf`, so the stars shown match the stored reviews.
 */
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { quoted } from '@/local-server/areas/notifications';
import { nameFor } from '@/local-server/areas/people/members';
import { addReport } from '@/local-server/areas/reports';
import { byId, finderByOwner, newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { idParam, numberParam, pageParams, textParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { pluralize } from '@/utils/pluralize';
import { toServerTime } from '@/utils/time';
import { jobOf, notifyOwner } from './merchants';
import { listedMerchant, visibleMerchant } from './shops';
import type { Merchant, Review } from './state';

const reviewsOf = finderByOwner<Review>(({ merchantId }) => merchantId);

/**
 * The average has one decimal: ratings 5, 4 and 4 give 13 / 3 = 4.33, times ten rounds to 43, so
 * 4.3. Without published reviews it is null, which differs from a low rating, and the distribution
 * still lists all five stars with zeros.
 */
export function ratingOf(world: World, merchantId: number) {
  const stars = reviewsOf(world.state.market.reviews, merchantId)
    .filter((review) => review.state === 'published')
    .map((review) => review.rating);
  const distribution: Record<string, number> = { 1: 0, 2: 0, 3: 0, 4: 0, 5: 0 };
  for (const star of stars) distribution[star] = (distribution[star] ?? 0) + 1;
  const total = stars.reduce((sum, star) => sum + star, 0);
  const average = stars.length ? Math.round((total / stars.length) * 10) / 10 : null;
  return { average, count: stars.length, distribution };
}

/**
 * Only a confirmed redemption earns the verified mark. Submitting a review doesn't require one.
 */
function hasRedeemedAt(world: World, userId: number, merchantId: number): boolean {
  return world.state.redemptions.made.some(
    (redemption) =>
      redemption.userId === userId &&
      redemption.merchantId === merchantId &&
      redemption.state === 'confirmed',
  );
}

/** "Faith N.": reviews are public, full names aren't. */
function shortName(name: string): string {
  // Middle names are dropped: "Ann Mary Wood" becomes "Ann W.". A single name is shown whole.
  const [first = '', ...others] = name.trim().split(/\s+/);
  const last = others.at(-1);
  return last ? `${first} ${last.charAt(0)}.` : first;
}

/**
 * `userId` is the reader here. The verified mark is about the author, so it uses `review.userId`.
 */
function reviewReply(world: World, userId: number, review: Review) {
  return {
    id: review.id,
    author: shortName(nameFor(world, review.userId, userId, 'Member')),
    rating: review.rating,
    body: review.body,
    verified: hasRedeemedAt(world, review.userId, review.merchantId),
    date: toServerTime(review.at),
    reply: review.reply,
    reply_date: review.replyAt ? toServerTime(review.replyAt) : null,
    is_mine: review.userId === userId,
    state: review.state,
  };
}

/**
 * Compares objects, not ids: `jobOf` returns the shop stored in the world, so a copy of it would
 * count as another shop.
 */
const worksIn = (world: World, userId: number, merchant: Merchant): boolean =>
  jobOf(world, userId)?.merchant === merchant;

export const reviewRoutes: RpcRoutes = {
  '/api/v1/community/merchant/reviews': member(({ world, caller }, params) => {
    const merchant = visibleMerchant(world, caller.id, idParam(params, 'merchant_id'));
    const stars = numberParam(params, 'stars');
    const { offset, limit } = pageParams(params, 20);
    // `toSorted` makes a new array, so the list that `reviewsOf` returned keeps its order.
    const allReviews = reviewsOf(world.state.market.reviews, merchant.id).toSorted(
      (a, b) => b.at - a.at,
    );
    // Taken before the filters below, so members find their own review even if it isn't published
    // or has other stars than they asked for.
    const ownReview = allReviews.find((review) => review.userId === caller.id);
    // Reviews by blocked people leave the list and its total, but their stars still count in the
    // summary. Zero stars means no filter.
    const reviews = allReviews.filter(
      (review) =>
        review.state === 'published' &&
        (!stars || review.rating === stars) &&
        !isBlocked(world, review.userId, caller.id),
    );
    const reply = (review: Review) => reviewReply(world, caller.id, review);
    return {
      success: true,
      summary: ratingOf(world, merchant.id),
      total: reviews.length,
      reviews: reviews.slice(offset, offset + limit).map(reply),
      mine: ownReview ? reply(ownReview) : null,
      ...extraFields({ can_review: !worksIn(world, caller.id, merchant) }),
    };
  }),

  '/api/v1/community/review/submit': member(({ world, caller }, params) => {
    const merchant = listedMerchant(world, idParam(params, 'merchant_id'));
    const rating = idParam(params, 'rating');
    const body = textParam(params, 'body', 1_000);
    if (rating < 1 || rating > 5) throw new Refusal('invalid_params', 'Give one to five stars.');
    // The key holds only the member, so reviews of different shops share one limit. A rating out
    // of range is refused before it uses up a try.
    limitTries(world, `review ${caller.id}`, 5);
    if (worksIn(world, caller.id, merchant)) {
      throw new Refusal('own_business', 'You cannot review your own business.');
    }
    const { reviews } = world.state.market;
    let review = reviews.find((one) => one.merchantId === merchant.id && one.userId === caller.id);
    // The id, the shop's reply and the state stay, so editing can't publish a review again. The
    // new time moves it to the top, and the owner isn't notified a second time.
    if (review) Object.assign(review, { rating, body, at: world.now() });
    else {
      review = {
        id: newId(world),
        merchantId: merchant.id,
        userId: caller.id,
        rating,
        body,
        at: world.now(),
        reply: '',
        state: 'published',
      };
      reviews.push(review);
      const page = `community-merchant?merchantId=${merchant.id}` as const;
      notifyOwner(
        world,
        merchant,
        page,
        `${pluralize(rating, 'star')} for ${merchant.name}`,
        body && quoted(body),
      );
    }
    return {
      success: true,
      review: reviewReply(world, caller.id, review),
      summary: ratingOf(world, merchant.id),
    };
  }),

  '/api/v1/community/review/report': member(({ world, caller }, params) => {
    const review = byId(world.state.market.reviews, idParam(params, 'review_id'));
    if (!review) throw new Refusal('not_found', 'That review is no longer available.');
    const { id: subjectId, userId, rating, body } = review;
    // A review may have no text, so its rating stands in for it, such as "2 of 5 stars".
    const words = body || `${rating} of 5 stars`;
    addReport(world, {
      by: caller.id,
      kind: 'review',
      subjectId,
      about: userId,
      words,
      reason: '',
    });
    return { success: true };
  }),
};
