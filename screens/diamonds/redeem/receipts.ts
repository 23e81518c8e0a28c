import { account } from '../../../api/account';
import type { RedeemResult } from '../../../member-frame/data/diamonds';
import type { Merchant, Offer } from '../../../member-frame/data/merchants';
import { AccountStore } from '../../../services/accountStore';
import { readStored, writeStored } from '../../../services/stored';
import { DAY_MS } from '../../../utils/dates';
import { number } from '../../../utils/json';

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

const KEY = 'v1.receipt';

/** The latest also outlives the app: phones end it while the rest is paid by M-Pesa. */
export function keepReceipt(receipt: Receipt): Receipt {
  receipts.set({ ...receipts.get(), [receipt.of.id]: receipt });
  void writeStored(KEY, { receipt, owner: account.uid(), at: Date.now() });
  return receipt;
}

/** Brings back the receipt of an earlier run, as long as a cashier may ask for it. */
export async function recallReceipt(): Promise<void> {
  const { receipt, owner, at } = await readStored(KEY);
  if (!receipt || owner !== account.uid() || Date.now() - number(at) > DAY_MS) return;
  const known = receipt as Receipt;
  receipts.set({ [known.of.id]: known, ...receipts.get() });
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
