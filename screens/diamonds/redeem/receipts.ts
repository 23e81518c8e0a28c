import type { RedeemResult } from '../../../member-frame/data/diamonds';
import type { Merchant, Offer } from '../../../member-frame/data/merchants';
import { Holding } from '../../../services/holding';
import { ageOf, type Dated, dated } from '../../../services/leftOnPhone';
import { DAY_MS } from '../../../utils/dates';

/** An offer as it was when its diamonds were paid: the last redemption takes it out of the shop. */
export interface Redeemed {
  id: number;
  merchant: Pick<Merchant, 'id' | 'name' | 'isOnlineOnly' | 'verifiedOn' | 'addressText'>;
  offer: Pick<Offer, 'itemName' | 'memberPriceKes'> & {
    item: Pick<Offer['item'], 'priceKes' | 'photoUrl' | 'vatInclusive'>;
  };
}

export interface Receipt extends RedeemResult {
  of: Redeemed;
}

/** By offer, for whoever comes back to show one at the counter. */
export const receipts = new Holding<Receipt & Dated>('receipt');

export function keepReceipt(receipt: Receipt): Receipt {
  void receipts.hold(receipt.of.id, { ...receipt, ...dated() });
  return receipt;
}

/** The one for an offer, as long as a cashier may ask for it. */
export async function readReceipt(offerId: number): Promise<Receipt | undefined> {
  for (const receipt of await receipts.read()) {
    if (ageOf(receipt) > DAY_MS) void receipts.drop(receipt.of.id);
  }
  return receipts.find(offerId);
}

export function redeemedOf(merchant: Merchant, offer: Offer): Redeemed {
  const { id, name, isOnlineOnly, verifiedOn, addressText } = merchant;
  const { itemName, memberPriceKes, item } = offer;
  return {
    id: offer.id,
    merchant: { id, name, isOnlineOnly, verifiedOn, addressText },
    offer: {
      itemName,
      memberPriceKes,
      item: {
        priceKes: item.priceKes,
        photoUrl: item.photoUrl,
        vatInclusive: item.vatInclusive,
      },
    },
  };
}
