import type { Weekday } from '@/utils/week';

interface Category {
  id: number;
  name: string;
  icon: string;
}

/** Times such as "08:00" on the clock in Kenya. */
export interface OpenDay {
  open: string;
  close: string;
  closed: boolean;
}

export type Hours = Record<Weekday, OpenDay>;

export const CHECKS = ['business', 'owner', 'registration', 'kra'] as const;

export type Checks = Record<(typeof CHECKS)[number], boolean>;

/** A file that staff check before they approve a shop. */
export interface Paper {
  /** The file's name on the phone. */
  name: string;
  path: string;
}

export type PaperName =
  'id_front' | 'id_back' | 'selfie' | 'permit_doc' | 'registration_doc' | 'kra_doc' | 'address_doc';

export type Papers = Partial<Record<PaperName, Paper>>;

/** The person who is responsible for a shop. Only staff see this. */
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
  /**
   * The key of the request with which staff created it. A repeated request doesn't create another
   * one.
   */
  adminRef?: string;
  /** The account that runs the shop, or 0. */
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
  /** Only staff see the number, until the owner enters one for customers. */
  hidesPhone?: boolean;
  email: string;
  /** The first one is the shop's main photo. */
  photos: string[];
  hours: Hours;
  isOnlineOnly: boolean;
  /** False if customers don't come to the shop: it may be somebody's home. */
  isVisited?: boolean;
  owner: Owner;
  documents: Papers;
  /** What staff found at their last review, and what they asked the shop to change. */
  vetting: { checks: Checks; note: string; reasons: string[] };
  createdAt: number;
  submittedAt?: number;
  verifiedAt?: number;
  /** The member of staff who approved the shop. */
  approvedBy?: number;
  /** The content of the QR code on the counter, which is also printed below it. */
  counterCode: string;
  /** The M-Pesa number that gets the shop's earnings. */
  payoutPhone?: string;
  /** There are no payouts before this time, because the number is new. */
  payoutHeldUntil?: number;
  /** Replaces `payoutPhone` once the owner has confirmed it with a code. */
  nextPayoutPhone?: string;
  /** Whether members can collect their orders. */
  pickup: boolean;
  /** Whether the shop delivers. The terms are in `delivery`. */
  delivers: boolean;
  delivery: Delivery;
  /** How long it usually takes to get an order ready. */
  prepMinutes?: number;
}

/** Amounts are in shillings, distances in kilometres. */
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
  /**
   * The key of the request with which staff created it. A repeated request doesn't create another
   * one.
   */
  adminRef?: string;
  /** The saved state. Use `itemState`, which also ends pauses that are over. */
  state: ItemState;
  pause?: { reason: (typeof PAUSES)[number]; resumeAt?: number };
  /** Staff took it off sale, and only they can put it back. */
  isHeld?: true;
  type: 'product' | 'service';
  name: string;
  category: string;
  description: string;
  /** 0 until the shop has set one. */
  price: number;
  /** The price before it was reduced. */
  compareAt?: number;
  /** VAT is added to the price. */
  vatOnTop?: true;
  /** The first one is the cover. */
  photos: string[];
  /** What the price is for, such as "bunch". */
  unit?: string;
  /** The shop's own product number. */
  sku?: string;
  /** How many are left. Undefined if the shop doesn't count them. */
  stock?: number;
  /** The shop is warned when this many or fewer are left. */
  lowStock: number;
  pickup: boolean;
  delivery: boolean;
  prepMinutes?: number;
  /** How often members have opened it. */
  views?: number;
  createdAt: number;
  updatedAt: number;
  publishedAt?: number;
  /** What happened to the listing, oldest first. */
  history: { action: string; at: number }[];
}

export interface Offer {
  id: number;
  merchantId: number;
  itemId: number;
  /** The saving as the shop entered it: in shillings or per cent. */
  typed: { type: 'kes' | 'pct'; value: number };
  /** The saving in shillings. */
  discount: number;
  /** The price of the item when the saving was set. */
  priceThen: number;
  diamonds: number;
  /** How often it can be redeemed in total, or 0 for no limit. */
  most: number;
  redeemed: number;
  startsAt?: number;
  endsAt?: number;
  /** The saved state. Use `offerState`, which also depends on the time. */
  state: 'draft' | 'live' | 'paused' | 'ended';
  /** Whether it was paused for lack of diamonds, and not by a person. */
  outOfFunds?: true;
  /** Whether it goes live with its listing when staff approve the shop. */
  autoPublish: boolean;
  /** Whether it starts again after it ends, as long as nobody runs the shop. */
  returns?: true;
  /** Whether members who saved the shop have been told about it. */
  isTold?: true;
}

/**
 * Diamonds that were added to a shop's offer balance, or used from it. The balance is their sum.
 */
export interface PoolMove {
  id: number;
  merchantId: number;
  kind: 'gift' | 'topup' | 'redemption' | 'reversal';
  /** Negative if they were used. */
  diamonds: number;
  at: number;
  offerId?: number;
  /** How the shop paid for them, in shillings. */
  paid?: { method: 'mpesa' | 'earnings'; amount: number };
}

/** A change that an owner wants to make to details that staff have checked. */
export interface StoreChange {
  id: number;
  merchantId: number;
  userId: number;
  at: number;
  values: Partial<Pick<Merchant, 'name' | 'categoryId' | 'address' | 'lat' | 'lng'>>;
}

/** Somebody who works in a shop, or is invited to. */
export interface Helper {
  id: number;
  merchantId: number;
  /** The invited account. Its phone number may belong to somebody else by the time they answer. */
  userId: number;
  /** The phone number with which they were invited, normalised. */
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

declare module '@/local-server/kernel/world' {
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
