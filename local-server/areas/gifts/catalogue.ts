/**
 * Holds the fixed list of gifts that members can buy for each other. Each short tuple in ROWS
 * becomes a full Gift in GIFTS, with its id, picture path and two price flags worked out from its
 * position, picture name and cost. The category of a row has to match a key in CATEGORIES, and no
 * type checks this.
 */
interface Gift {
  id: number;
  name: string;
  description: string;
  image: string;
  diamondCost: number;
  /** Whether bonus diamonds may pay for it. */
  promoEligible: boolean;
  priceIsProvisional: boolean;
  category: string;
}

export const CATEGORIES = [
  { key: 'sweet', label: 'Sweet things' },
  { key: 'food', label: 'Food and drink' },
  { key: 'style', label: 'Style' },
  { key: 'outings', label: 'Outings' },
];

export const NOTICE = 'Gifts are new, and their prices in diamonds may still change.';

type Row = [name: string, cost: number, picture: string, category: string, description?: string];

const ROWS: Row[] = [
  ['Coffee for you', 5, 'coffee', 'food', 'A warm cup, wherever you are today.'],
  ['Roses', 10, 'roses', 'sweet', 'A dozen, red as they come.'],
  ['Slice of cake', 12, 'cake', 'sweet'],
  ['Plate of pilau', 15, 'pilau', 'food', 'With kachumbari on the side.'],
  ['Garden basket', 20, 'basket', 'food'],
  ['Fresh haircut', 25, 'barber', 'style'],
  ['Nyama choma for two', 40, 'choma', 'food', 'Best shared on a slow Sunday.'],
  ['New braids', 45, 'braids', 'style'],
  ['Morning hike', 50, 'hike', 'outings'],
  ['Evening of live music', 60, 'music', 'outings'],
  ['Running shoes', 80, 'shoes', 'style'],
  ['Kitenge dress', 90, 'dress', 'style'],
  ['Day at the beach', 120, 'beach', 'outings', 'Sand, sea and nothing to do.'],
  ['Seats at the derby', 150, 'football', 'outings'],
];

/**
 * The id comes from the row's position, so add new rows at the end: a row put in earlier would
 * shift the later ids, which stored sends refer to. “Garden basket” at index 4 gets 9405 and, at
 * 20 diamonds, may still be paid with bonus ones.
 */
export const GIFTS: Gift[] = ROWS.map(([name, diamondCost, picture, category, text], index) => ({
  id: 9401 + index,
  name,
  description: text ?? '',
  image: `/media/${picture}.webp`,
  diamondCost,
  promoEligible: diamondCost <= 20,
  priceIsProvisional: diamondCost >= 100,
  category,
}));
