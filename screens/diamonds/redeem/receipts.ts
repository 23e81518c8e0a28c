import type { RedeemResult } from '../../../member-frame/data/diamonds';
import type { Merchant, Offer } from '../../../member-frame/data/merchants';
import { AccountStore } from '../../../services/accountStore';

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
export const receipts = new AccountStore<Readonly<Record<number, Receipt>>>({});

export function keepReceipt(receipt: Receipt): Receipt {
  receipts.set({ ...receipts.get(), [receipt.of.id]: receipt });
  return receipt;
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
