import { type BuiltInPicture, listOf, media, numberFrom, recordOf, textFrom } from '@/api/fields';
import { api } from '@/api/visitor';
import { useCached } from '@/member-frame/kit/useCached';
import { number } from '@/utils/json';
import { DEMO_OFFERS, DEMO_STARTER_DIAMONDS } from './samples/offers';
import { unwrap } from './unwrap';

export const toFeaturedOffer = recordOf({
  id: numberFrom('id'),
  merchantId: numberFrom('merchant_id'),
  merchantName: textFrom('merchant_name'),
  category: textFrom('category'),
  itemName: textFrom('item_name'),
  discountKes: numberFrom('discount_kes'),
  diamondCost: numberFrom('diamond_cost'),
  photoUrl: media('photo_url'),
});

export type FeaturedOffer = ReturnType<typeof toFeaturedOffer> & {
  /** A sample, shown while the server has no offers. */
  isDemo?: boolean;
  photo?: BuiltInPicture;
  /** Shown instead of the discount in shillings. */
  discountLabel?: string;
};

interface FeaturedList {
  offers: readonly FeaturedOffer[];
  /** What new members receive when they join. */
  starterDiamonds: number;
}

const offersOf = listOf('offers', toFeaturedOffer);

/** Shown if no offers can be loaded: samples, or the last offers that were loaded. */
let fallback: FeaturedList = { offers: DEMO_OFFERS, starterDiamonds: DEMO_STARTER_DIAMONDS };

/** The request that `prepare` sent, until `featured` uses it. */
let earlyRequest: ReturnType<typeof api.communityFeatured> | undefined;

export const publicRepository = {
  /** Requests the offers before there is a screen to show them. */
  prepare(): void {
    earlyRequest = api.communityFeatured();
    earlyRequest.catch(() => undefined);
  },

  async featured(): Promise<FeaturedList> {
    // An early request may have failed because its session has ended since, so it is sent again.
    const response = earlyRequest?.catch(() => api.communityFeatured()) ?? api.communityFeatured();
    earlyRequest = undefined;
    const reply = unwrap(await response);
    const offers = offersOf(reply);
    const starterDiamonds = number(reply.starter_diamonds);
    if (offers.length === 0) {
      return { ...fallback, starterDiamonds: starterDiamonds || fallback.starterDiamonds };
    }
    fallback = { offers, starterDiamonds };
    return fallback;
  },
};

/** Always has offers to show, even if loading fails. */
export const useFeatured = () =>
  useCached('featured', publicRepository.featured, [], () => fallback);
