import type { Offer } from '@/member-frame/data/merchants';

/** Whether the price is known. An offer may come without its item. */
export const isPriced = (offer: { item: Pick<Offer['item'], 'priceKes'> }): boolean =>
  offer.item.priceKes > 0;
