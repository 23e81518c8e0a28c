import { type BuiltInPicture, count, listOf, media, recordOf, words } from '../../api/fields';
import { api } from '../../api/visitor';
import { number } from '../../utils/json';
import { useCached } from '../kit/useCached';
import { DEMO_OFFERS, DEMO_STARTER_DIAMONDS } from './samples/offers';
import { unwrap } from './unwrap';

export const toFeaturedOffer = recordOf({
  id: count('id'),
  merchantId: count('merchant_id'),
  merchantName: words('merchant_name'),
  category: words('category'),
  itemName: words('item_name'),
  discountKes: count('discount_kes'),
  diamondCost: count('diamond_cost'),
  photoUrl: media('photo_url'),
});

export type FeaturedOffer = ReturnType<typeof toFeaturedOffer> & {
  /** One of the samples that stand in while the server has no offers. */
  isDemo?: boolean;
  photo?: BuiltInPicture;
  /** Shown in place of the discount in shillings. */
  discountLabel?: string;
};

interface FeaturedList {
  offers: readonly FeaturedOffer[];
  /** What a new member receives on joining. */
  starterDiamonds: number;
}

const offersOf = listOf('offers', toFeaturedOffer);

/** What stands in while no real offers were read in this run. */
let standIn: FeaturedList = { offers: DEMO_OFFERS, starterDiamonds: DEMO_STARTER_DIAMONDS };

/** The answer that was asked for early, until somebody takes it over. */
let early: ReturnType<typeof api.communityFeatured> | undefined;

export const publicRepository = {
  /** Asks for the offers before there is a screen to show them. */
  prepare(): void {
    early = api.communityFeatured();
    early.catch(() => undefined);
  },

  async featured(): Promise<FeaturedList> {
    // What was asked early may have gone out with a session that has ended since.
    const asked = early?.catch(() => api.communityFeatured()) ?? api.communityFeatured();
    early = undefined;
    const reply = unwrap(await asked);
    const offers = offersOf(reply);
    const starterDiamonds = number(reply.starter_diamonds);
    if (offers.length === 0) {
      return { ...standIn, starterDiamonds: starterDiamonds || standIn.starterDiamonds };
    }
    standIn = { offers, starterDiamonds };
    return standIn;
  },
};

/** Never fails, and always has offers to show. */
export const useFeatured = () =>
  useCached('featured', publicRepository.featured, [], () => standIn);
