import { useRef } from 'react';
import { Unanswered } from '../../../utils/failure';
import type { OfferDraft } from '../records';
import { workspaceApi } from '../workspace';

/**
 * Saves an offer that members don't see yet; gives its id. The first save makes it on the server:
 * when its answer was lost, the next one looks for that draft and goes on with it.
 */
export function useOfferDraft(offerId: number | undefined) {
  const id = useRef(offerId);
  const lost = useRef<OfferDraft>(undefined);

  return async (draft: OfferDraft): Promise<number> => {
    id.current ??= lost.current && (await madeFrom(lost.current));
    const isNew = id.current === undefined;
    try {
      const { offer } = await workspaceApi.saveOffer(id.current, draft);
      id.current = offer.id;
      return offer.id;
    } catch (error) {
      if (isNew && error instanceof Unanswered) lost.current = draft;
      throw error;
    }
  };
}

async function madeFrom({ itemId, discountType, discountValue, maxRedemptions }: OfferDraft) {
  const { offers } = await workspaceApi.offers('draft');
  return offers.find(
    (offer) =>
      offer.item.id === itemId &&
      offer.discountType === discountType &&
      offer.discountValue === discountValue &&
      offer.maxRedemptions === maxRedemptions,
  )?.id;
}
