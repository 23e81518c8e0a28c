import { useRecount } from '../../../member-frame/kit/forms/useRecount';
import { type Listing, workspaceApi } from '../calls';

/** The stock of a listing, for a form that counts it while customers buy. */
export const useStock = (listing: Listing, fill: (left: number) => void) =>
  useRecount({
    source: listing,
    read: () => workspaceApi.listing(listing.id),
    leftOf: ({ stockQty }) => Math.round(stockQty),
    fill,
  });
