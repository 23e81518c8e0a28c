export interface Category {
  id: number;
  name: string;
  icon: string;
}

export interface Merchant {
  id: number;
  ownerId: number;
  name: string;
  categoryId: number;
  city: string;
  address: string;
  lat: number;
  lng: number;
  about: string;
  hours: string;
  phone: string;
  photo: string;
  isOnlineOnly: boolean;
  verifiedAt?: number;
  state: 'live' | 'unlisted' | 'suspended';
  /** What the QR code on the counter says; it is also printed under it. */
  counterCode: string;
  /** The diamonds with which the shop pays for its offers. */
  poolDiamonds: number;
  /** Members can collect their orders. */
  pickup: boolean;
  /** How the shop brings orders to members, if it does. */
  delivery?: Delivery;
}

/** Shillings and kilometres. */
export interface Delivery {
  /** Where it goes: to these, or anywhere within the radius when there are none. */
  areas: string[];
  radiusKm: number;
  feeMode: 'free' | 'flat' | 'distance';
  flatFee: number;
  baseFee: number;
  perKm: number;
  minOrder: number;
}

export interface Item {
  id: number;
  merchantId: number;
  name: string;
  price: number;
  description: string;
  photo: string;
  /** What one of them is, such as "a bunch". */
  unit?: string;
  /** How many are left, where the shop counts them. */
  stock?: number;
  /** How often members looked at it. */
  views?: number;
  /** VAT is added to the price. */
  vatOnTop?: true;
}

export interface Offer {
  id: number;
  merchantId: number;
  itemId: number;
  discount: number;
  diamonds: number;
  /** Redemptions in all; 0 for no cap. */
  most: number;
  redeemed: number;
  endsAt: number;
  state: 'live' | 'paused' | 'ended';
}

export interface Review {
  id: number;
  merchantId: number;
  userId: number;
  rating: number;
  body: string;
  at: number;
  reply: string;
  replyAt?: number;
  state: 'published' | 'hidden';
  reportedBy: number[];
}

export type SavedKind = 'merchant' | 'item' | 'offer';

interface Saved {
  userId: number;
  kind: SavedKind;
  id: number;
  at: number;
}

declare module '../../kernel/world' {
  interface State {
    market: {
      categories: Category[];
      merchants: Merchant[];
      items: Item[];
      offers: Offer[];
      reviews: Review[];
      saved: Saved[];
    };
  }
}
