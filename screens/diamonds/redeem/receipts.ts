import type { RedeemResult } from '@/member-frame/data/diamonds';
import type { Merchant, Offer } from '@/member-frame/data/merchants';
import { UnfinishedItems } from '@/services/unfinishedItems';
import { ageOf, type Dated, timestamp } from '@/services/unfinishedWork';
import { DAY_MS } from '@/utils/dates';

/**
 * The offer as it was when the member paid. Stored because the shop no longer lists an offer after
 * its last redemption.
 */
export interface PaidOffer {
  id: number;
  merchant: Pick<Merchant, 'id' | 'name' | 'isOnlineOnly' | 'verifiedOn' | 'addressText'>;
  offer: Pick<Offer, 'itemName' | 'memberPriceKes'> & {
    item: Pick<Offer['item'], 'priceKes' | 'photoUrl' | 'vatInclusive'>;
  };
}

export interface StoredReceipt extends RedeemResult {
  of: PaidOffer;
}

/** Receipts by offer, so that members can show them again at the counter. */
export const receipts = new UnfinishedItems<StoredReceipt & Dated>('receipt');

export function keepReceipt(receipt: StoredReceipt): StoredReceipt {
  void receipts.store(receipt.of.id, { ...receipt, ...timestamp() });
  return receipt;
}

/** Returns the receipt for an offer. Deletes receipts that are older than a day. */
export async function readReceipt(offerId: number): Promise<StoredReceipt | undefined> {
  for (const receipt of await receipts.read()) {
    if (ageOf(receipt) > DAY_MS) void receipts.drop(receipt.of.id);
  }
  return receipts.find(offerId);
}

export function paidOfferOf(merchant: Merchant, offer: Offer): PaidOffer {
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
