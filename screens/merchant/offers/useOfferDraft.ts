/*
 * Connects offer drafts to the shared draft hook by giving it one function that saves a draft and
 * another that looks for it among those on the server.
 */
import { type OfferDraft, workspaceApi } from '../calls';
import { useDraftOnce } from '../useDraftOnce';

/** Saves the terms of an offer. */
export const useOfferDraft = (offerId: number | undefined) =>
  useDraftOnce(offerId, {
    save: async (id, draft: OfferDraft) => (await workspaceApi.saveOffer(id, draft)).offer,
    find: madeFrom,
  });

/**
 * A draft counts as the same only if all four terms agree; no match gives undefined.
 */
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
