interface Category {
  id: number;
  name: string;
  icon: string;
}

export const DAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;

/** Times such as "08:00" on the clock in Kenya. */
export interface OpenDay {
  open: string;
  close: string;
  closed: boolean;
}

export type Hours = Record<(typeof DAYS)[number], OpenDay>;

export const CHECKS = ['business', 'owner', 'registration', 'kra'] as const;

export type Checks = Record<(typeof CHECKS)[number], boolean>;

/** A file by which staff check a shop. */
export interface Paper {
  /** What it was called on the phone. */
  name: string;
  path: string;
}

export type PaperName =
  'id_front' | 'id_back' | 'selfie' | 'permit_doc' | 'registration_doc' | 'kra_doc' | 'address_doc';

export type Papers = Partial<Record<PaperName, Paper>>;

/** The person who answers for a shop. Staff alone see it. */
interface Owner {
  name: string;
  phone: string;
  role: string;
  idNumber: string;
}

export type MerchantState =
  'draft' | 'pending_review' | 'approved' | 'rejected' | 'suspended' | 'left';

export interface Merchant {
  id: number;
  /** Under this name staff asked for it, so that asking twice makes one. */
  adminRef?: string;
  /** The account that runs it; 0 while nobody's does. */
  ownerId: number;
  state: MerchantState;
  name: string;
  categoryId: number;
  city: string;
  address: string;
  lat: number;
  lng: number;
  about: string;
  phone: string;
  /** The number is for staff alone, until the owner enters one for customers. */
  hidesPhone?: boolean;
  email: string;
  /** The first one stands for the shop everywhere. */
  photos: string[];
  hours: Hours;
  /** On holidays, in the shop's own words. */
  specialHours?: string;
  isOnlineOnly: boolean;
  /** False where customers don't come: it may be somebody's home. */
  isVisited?: boolean;
  owner: Owner;
  documents: Papers;
  /** What staff found at the last look, and what they asked for. */
  vetting: { checks: Checks; note: string; reasons: string[] };
  createdAt: number;
  submittedAt?: number;
  verifiedAt?: number;
  /** The member of staff who let it in. */
  approvedBy?: number;
  /** What the QR code on the counter says; it is also printed under it. */
  counterCode: string;
  /** Gets what the shop earns, by M-Pesa. */
  payoutPhone?: string;
  /** Until then nothing is paid out, as the number is new. */
  payoutHeldUntil?: number;
  /** Is to take its place, once a code proves that it is the owner's. */
  nextPayoutPhone?: string;
  /** Members can collect their orders. */
  pickup: boolean;
  /** The shop brings orders to members, on these terms. */
  delivers: boolean;
  delivery: Delivery;
  /** How long it usually takes to get an order ready. */
  prepMinutes?: number;
  /** So long before closing the shop takes no more orders for the same day. */
  cutoffMinutes?: number;
  /** Also none for later days while it is closed. */
  restsWhenClosed?: boolean;
}

/** Shillings and kilometres. */
export interface Delivery {
  areaMode: 'radius' | 'areas';
  areas: string[];
  radiusKm: number;
  feeMode: 'free' | 'flat' | 'distance';
  flatFee: number;
  baseFee: number;
  perKm: number;
  minOrder: number;
}

export type ItemState = 'draft' | 'active' | 'paused' | 'archived';

export const PAUSES = ['unavailable', 'restocking', 'seasonal', 'other'] as const;

/** Something that a shop sells, or is about to. */
export interface Item {
  id: number;
  merchantId: number;
  /** Under this name staff asked for it, so that asking twice makes one. */
  adminRef?: string;
  /** As it was left; `itemState` also knows which pauses are over. */
  state: ItemState;
  pause?: { reason: (typeof PAUSES)[number]; resumeAt?: number };
  /** Staff took it off sale: they alone bring it back. */
  isHeld?: true;
  type: 'product' | 'service';
  name: string;
  category: string;
  description: string;
  /** 0 until the shop has set one. */
  price: number;
  /** What it cost before, to show a reduction. */
  compareAt?: number;
  /** VAT is added to the price. */
  vatOnTop?: true;
  /** The first one is the cover. */
  photos: string[];
  /** What one of them is, such as "a bunch". */
  unit?: string;
  /** The shop's own number for it. */
  sku?: string;
  /** How many are left, where the shop counts them. */
  stock?: number;
  /** From here on the shop is warned. */
  lowStock: number;
  pickup: boolean;
  delivery: boolean;
  prepMinutes?: number;
  /** How often members looked at it. */
  views?: number;
  createdAt: number;
  updatedAt: number;
  publishedAt?: number;
  /** What happened to it, the latest last. */
  history: { action: string; at: number }[];
}

export interface Offer {
  id: number;
  merchantId: number;
  itemId: number;
  /** The saving as it was typed: shillings or per cent. */
  typed: { type: 'kes' | 'pct'; value: number };
  /** The saving in shillings. */
  discount: number;
  /** The price of the item when the saving was set. */
  priceThen: number;
  diamonds: number;
  /** Redemptions in all; 0 for no cap. */
  most: number;
  redeemed: number;
  startsAt?: number;
  endsAt?: number;
  /** As it was left; `offerState` also knows what the clock did. */
  state: 'draft' | 'live' | 'paused' | 'ended';
  /** The shop's diamonds ran out; otherwise somebody paused it. */
  outOfFunds?: true;
  /** Goes live with its item when staff let the shop in. */
  autoPublish: boolean;
  /** Comes again when it is over, as long as nobody runs the shop. */
  returns?: true;
  /** Members who saved the shop have heard of it. */
  isTold?: true;
}

/** Diamonds that came to a shop's offers, or were used by them: what is left is their sum. */
export interface PoolMove {
  id: number;
  merchantId: number;
  kind: 'gift' | 'topup' | 'redemption' | 'reversal';
  /** Below 0 when they were used. */
  diamonds: number;
  at: number;
  offerId?: number;
  /** What they were bought with, in shillings. */
  paid?: { method: 'mpesa' | 'earnings'; amount: number };
}

/** What the owner of a shop wants changed that staff had checked. */
export interface StoreChange {
  id: number;
  merchantId: number;
  userId: number;
  at: number;
  values: Partial<Pick<Merchant, 'name' | 'categoryId' | 'address' | 'lat' | 'lng'>>;
}

/** Somebody who works in a shop, or was asked to. */
export interface Helper {
  id: number;
  merchantId: number;
  /** The account that was asked: its number can change hands before they answer. */
  userId: number;
  /** The one by which they were asked, normalised. */
  phone: string;
  state: 'invited' | 'working';
  invitedBy: number;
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
      pool: PoolMove[];
      reviews: Review[];
      saved: Saved[];
      changes: StoreChange[];
      helpers: Helper[];
    };
  }
}
