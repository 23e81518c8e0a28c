import { api } from '../../api/backend';
import { number } from '../../utils/json';
import { listOf } from '../records/fields';
import { type FeaturedOffer, toFeaturedOffer } from '../records/previews';
import { DEMO_OFFERS, DEMO_STARTER_DIAMONDS } from './samples/offers';
import { unwrap } from './unwrap';

export interface FeaturedList {
  offers: readonly FeaturedOffer[];
  /** What a new member receives on joining. */
  starterDiamonds: number;
}

const offersOf = listOf('offers', toFeaturedOffer);

export const publicRepository = {
  /** Never fails: samples stand in while the server has no offers or can't be reached. */
  async featured(): Promise<FeaturedList> {
    try {
      const reply = unwrap(await api.communityFeatured());
      const offers = offersOf(reply);
      const starterDiamonds = number(reply.starter_diamonds);
      if (offers.length > 0) return { offers, starterDiamonds };
      return {
        offers: DEMO_OFFERS,
        starterDiamonds: starterDiamonds || DEMO_STARTER_DIAMONDS,
      };
    } catch {
      return { offers: DEMO_OFFERS, starterDiamonds: DEMO_STARTER_DIAMONDS };
    }
  },
};
