import type { SavedKind, SavedList } from '@/member-frame/data/social';
import type { PricedItem } from '@/screens/shops/parts/Price';

export interface SavedRef {
  kind: SavedKind;
  id: number;
}

export interface SavedCard {
  key: string;
  /** What the member has saved: the item, its offers, or both. */
  saves: SavedRef[];
  itemId: number;
  name: string;
  merchantId: number;
  merchantName: string;
  photoUrl?: string;
  priceKes: number;
  offer?: NonNullable<PricedItem['offer']> & { id: number };
}

/** Returns one card for each item, even if the member has saved both the item and its offer. */
export function toCards(saved?: SavedList): SavedCard[] {
  const { items = [], offers = [] } = saved ?? {};
  return [
    ...items.map(({ id, ...item }): SavedCard => {
      const saves: SavedRef[] = [{ kind: 'item', id }];
      for (const offer of offers) if (offer.itemId === id) saves.push(offerRefOf(offer));
      return { ...item, key: `item:${id}`, saves, itemId: id };
    }),
    ...offers
      .filter(({ itemId }) => !items.some(({ id }) => id === itemId))
      .map((offer): SavedCard => {
        const { id, itemName: name, ...rest } = offer;
        return { ...rest, key: `offer:${id}`, saves: [offerRefOf(offer)], name, offer };
      }),
  ];
}

const offerRefOf = ({ id }: { id: number }): SavedRef => ({ kind: 'offer', id });
