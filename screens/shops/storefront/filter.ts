/*
 * Turns a shop's items and offers into the filtered, sorted rows of its item list. Items are
 * paired with offers first, as both the offers-only test and the sort orders depend on that
 * pairing.
 */
import {
  type Item,
  type MerchantDetail,
  memberPrice,
  type Offer,
  unusedOffer,
} from '@/member-frame/data/merchants';

/**
 * Each next names the following order, so the three form a loop.
 */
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
  /** The member has already used the offer. */
  isUsed: boolean;
}

/** Returns the items that match the filter, each with the offer that sets its price. */
export function rowsOf({ items, offers }: MerchantDetail, { q, offersOnly, sort }: Filter): Row[] {
  const query = q.trim().toLowerCase();
  return items
    .map((item): Row => {
      const offer = offers.find((one) => one.item.id === item.id);
      // A used offer still sets isUsed, though unusedOffer decides what the row carries as its
      // offer.
      return { item, offer: unusedOffer(offer), isUsed: !!offer?.isUsed };
    })
    .filter(({ offer }) => offer || !offersOnly)
    .filter(({ item }) =>
      [item.name, item.description].some((text) => text?.toLowerCase().includes(query)),
    )
    .sort(ORDER[sort]);
}

/**
 * In the offers order, a row with an offer counts 0 and one without counts 1; ties go by name.
 */
const ORDER: Record<Filter['sort'], (a: Row, b: Row) => number> = {
  offers: (a, b) => Number(!a.offer) - Number(!b.offer) || a.item.name.localeCompare(b.item.name),
  price_asc: (a, b) => memberPrice(a) - memberPrice(b),
  price_desc: (a, b) => memberPrice(b) - memberPrice(a),
};
