import { useRebasedStock } from '@/member-frame/kit/forms/useRebasedStock';
import { type Listing, workspaceApi } from '@/screens/merchant/calls';

/** Saves the stock of a listing, although customers may buy while the merchant counts. */
export const useStock = (listing: Listing, fill: (left: number) => void) =>
  useRebasedStock({
    source: listing,
    read: () => workspaceApi.listing(listing.id),
    leftOf: ({ stockQty }) => Math.round(stockQty),
    fill,
  });
