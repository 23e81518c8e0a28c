import type { SavedList } from '../../../member-frame/data/social';
import type { Priced } from '../parts/Price';

export interface SavedCard {
  key: string;
  kind: 'item' | 'offer';
  /** Of the item or the offer. */
  savedId: number;
  itemId: number;
  name: string;
  merchantId: number;
  merchantName: string;
  photoUrl?: string;
  priceKes: number;
  offer?: NonNullable<Priced['offer']> & { id: number };
}

/** One card for each item, also where the member saved both the item and an offer on it. */
export function toCards(saved?: SavedList): SavedCard[] {
  const { items = [], offers = [] } = saved ?? {};
  return [
    ...items.map(({ id, ...item }): SavedCard => {
      return { ...item, key: `item:${id}`, kind: 'item', savedId: id, itemId: id };
    }),
    ...offers
      .filter(({ itemId }) => !items.some(({ id }) => id === itemId))
      .map((offer): SavedCard => {
        const { id, itemName: name, ...rest } = offer;
        return { ...rest, key: `offer:${id}`, kind: 'offer', savedId: id, name, offer };
      }),
  ];
}
