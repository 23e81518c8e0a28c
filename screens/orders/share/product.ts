import type { Conversation } from '../../../api/chat';
import { type MerchantDetail, merchantRepository } from '../../../member-frame/data/merchants';
import type { ShareRequest } from '../../../member-frame/data/shares';
import { ksh } from '../../../utils/currency';

/** An item of a shop, with the deal on it if there is one. */
export interface Product {
  merchant: MerchantDetail['merchant'];
  item: MerchantDetail['items'][number];
  offer?: MerchantDetail['offers'][number];
}

export async function findProduct(itemId: number, merchantId: number): Promise<Product> {
  const shop = itemId && merchantId ? await merchantRepository.get(merchantId) : undefined;
  const item = shop?.items.find(({ id }) => id === itemId);
  if (!shop || !item) throw new Error('item_not_found');
  return {
    merchant: shop.merchant,
    item,
    offer: shop.offers.find((one) => one.item.id === itemId),
  };
}

export const priceOf = ({ item, offer }: Product): string =>
  ksh(offer ? offer.memberPriceKes : item.priceKes);

export function shareOf(product: Product, chat: Conversation, note: string): ShareRequest {
  const { merchant, item, offer } = product;
  const deal = offer && `KSh ${offer.discountAmountKes} off with ${offer.diamondCost} diamonds`;
  return {
    share_type: 'product',
    conversation_id: String(chat.id),
    recipient_id: chat.other?.userId,
    target_id: item.id,
    note,
    card: {
      title: item.name,
      subtitle: merchant.name,
      image_url: item.photoUrl ?? null,
      cta: 'View product',
      route: `community-item?itemId=${item.id}&merchantId=${merchant.id}`,
      meta_rows: [
        { icon: 'storefront', text: merchant.name },
        ...(deal ? [{ icon: 'pricetag', text: deal }] : []),
      ],
      price_label: priceOf(product),
    },
  };
}
