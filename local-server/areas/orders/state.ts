import type { OrderState } from '../../../utils/orderStates';

/** What a member put into the cart. */
export interface Line {
  id: number;
  itemId: number;
  qty: number;
  /** The member wants the member price, for diamonds. */
  useOffer: boolean;
  /** How many of the shop's stock are set aside for it. */
  taken?: number;
}

export interface BilledLine extends Line {
  name: string;
  unit: string;
  photo: string;
  regular: number;
  /** On one unit. */
  discount: number;
  total: number;
  diamonds: number;
  offerId?: number;
  offerNote?: 'used' | 'declined';
}

/** Whole shillings, but for the diamonds. */
export interface Bill {
  lines: BilledLine[];
  regular: number;
  saving: number;
  vat: number;
  fee: number;
  total: number;
  diamonds: number;
}

export interface Fulfilment {
  mode: 'pickup' | 'delivery';
  /** "2026-03-05" in Kenya */
  date: string;
  slot: string;
  contactName: string;
  contactPhone: string;
  note: string;
  address: string;
  area: string;
  at?: { lat: number; lng: number };
}

export type Step = 'paid' | 'accepted' | 'preparing' | 'ready' | 'collected';

export interface Order {
  id: number;
  userId: number;
  merchantId: number;
  state: OrderState;
  createdAt: number;
  lines: Line[];
  /** What the member was asked to pay; a cart is priced anew at every look. */
  bill?: Bill;
  /** What a cart cost when the member last saw it. */
  seen?: Pick<Bill, 'total' | 'diamonds'>;
  fulfilment: Fulfilment;
  termsAccepted: boolean;
  updatesOptIn: boolean;
  /** The latest M-Pesa prompt for it. */
  promptId?: number;
  /** The later cart that took in what was in it, after its payment failed. */
  joined?: number;
  /** When it took which step. */
  steps: Partial<Record<Step, number>>;
  /** When the shop says that it will be ready. */
  readyEta?: number;
  /** Proves at the handover that the right person has it. */
  code: string;
  /** Why staff have to look at it. */
  reviewReason: string;
  /** The discounts that its diamonds bought. */
  redemptionIds: number[];
  cancelled?: { at: number; by: 'member' | 'shop' | 'staff'; reason: string };
  /** `by` is who of the staff sent it. */
  refund?: { amount: number; reference?: string; at?: number; by?: number };
  /** What both sides were told is missing, after its time. */
  toldOf?: 'answer' | 'handover' | 'check';
}

declare module '../../kernel/world' {
  interface State {
    orders: Order[];
  }
}
