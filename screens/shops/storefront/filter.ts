import {
  type Item,
  type MerchantDetail,
  memberPrice,
  type Offer,
} from '../../../member-frame/data/merchants';

export const SORTS = {
  offers: { label: 'Offers first', next: 'price_asc' },
  price_asc: { label: 'Price: low to high', next: 'price_desc' },
  price_desc: { label: 'Price: high to low', next: 'offers' },
} as const;

export interface Filter {
  q: string;
  offersOnly: boolean;
  sort: keyof typeof SORTS;
}

export const NO_FILTER: Filter = { q: '', offersOnly: false, sort: 'offers' };

interface Row {
  item: Item;
  offer?: Offer;
}

/** The items that match, each with the offer that makes its price. */
export function found({ items, offers }: MerchantDetail, { q, offersOnly, sort }: Filter): Row[] {
  const query = q.trim().toLowerCase();
  return items
    .map((item): Row => ({ item, offer: offers.find((offer) => offer.item.id === item.id) }))
    .filter(({ offer }) => offer || !offersOnly)
    .filter(({ item }) =>
      [item.name, item.description].some((text) => text?.toLowerCase().includes(query)),
    )
    .sort(ORDER[sort]);
}

const ORDER: Record<Filter['sort'], (a: Row, b: Row) => number> = {
  offers: (a, b) => Number(!a.offer) - Number(!b.offer) || a.item.name.localeCompare(b.item.name),
  price_asc: (a, b) => memberPrice(a) - memberPrice(b),
  price_desc: (a, b) => memberPrice(b) - memberPrice(a),
};
