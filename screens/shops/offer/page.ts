import type { DiamondBalance, DiamondRate } from '../../../member-frame/data/diamonds';
import type { Merchant, Offer } from '../../../member-frame/data/merchants';
import { shortDate } from '../../../utils/dates';
import { serverTime } from '../../../utils/time';

export interface OfferPage {
  merchant: Merchant;
  offer: Offer;
  wallet: DiamondBalance;
  rate: DiamondRate;
}

/** Returns how many diamonds the member still needs. Only earned ones count. */
export const shortfallOf = ({ offer, wallet }: OfferPage): number =>
  Math.max(0, offer.diamondCost - wallet.earned);

/** Returns how many members can still use the offer, or `undefined` if there is no limit. */
export const placesLeft = ({ maxRedemptions, redemptionCount }: Offer): number | undefined =>
  maxRedemptions > 0 ? Math.max(0, maxRedemptions - redemptionCount) : undefined;

/** Returns "Ends 5 Mar", or `undefined` if the offer has no end date. */
export function endsLabel({ endsAt }: Offer): string | undefined {
  const at = serverTime(endsAt);
  return Number.isNaN(at) ? undefined : `Ends ${shortDate(at)}`;
}
