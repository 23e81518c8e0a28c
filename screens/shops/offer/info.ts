import type { DiamondBalance, DiamondRate } from '@/member-frame/data/diamonds';
import type { Merchant, Offer } from '@/member-frame/data/merchants';

export interface OfferInfo {
  merchant: Merchant;
  offer: Offer;
  wallet: DiamondBalance;
  rate: DiamondRate;
}

/** Returns how many diamonds the member still needs. Only earned ones count. */
export const shortfallOf = ({ offer, wallet }: OfferInfo): number =>
  Math.max(0, offer.diamondCost - wallet.earned);

/** Returns how many members can still use the offer, or `undefined` if there is no limit. */
export const placesLeft = ({ maxRedemptions, redemptionCount }: Offer): number | undefined =>
  maxRedemptions > 0 ? Math.max(0, maxRedemptions - redemptionCount) : undefined;
