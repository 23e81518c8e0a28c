import type { Offer } from '../../member-frame/data/merchants';

/** An offer may come without its item: then nobody here knows what there is to pay. */
export const isPriced = (offer: { item: Pick<Offer['item'], 'priceKes'> }): boolean =>
  offer.item.priceKes > 0;
