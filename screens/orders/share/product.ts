/*
 * Formats a product's price and builds the request that shares the product into a chat.
 */
import type { Conversation } from '@/api/chat';
import { memberPrice, type Product } from '@/member-frame/data/merchants';
import type { ShareRequest } from '@/member-frame/data/shares';
import { kes } from '@/utils/currency';

export const priceOf = (product: Product): string => kes(memberPrice(product));

export function shareOf(product: Product, chat: Conversation, note: string): ShareRequest {
  const { merchant, item, offer } = product;
  // Undefined without an offer, and the price tag row is then left out of `meta_rows`.
  const deal = offer && `KSh ${offer.discountAmountKes} off with ${offer.diamondCost} diamonds`;
  // The chat's id is sent as a string. `recipient_id` is undefined for a chat without an `other`
  // person, such as a group.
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
