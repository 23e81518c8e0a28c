import type { OrderState } from '@/utils/orderStates';

/** An item in a cart or order. */
export interface Line {
  id: number;
  itemId: number;
  qty: number;
  /** Whether to use diamonds for the member price. */
  useOffer: boolean;
  /** How many are reserved from the shop's stock. */
  taken?: number;
}

export interface BilledLine extends Line {
  name: string;
  unit: string;
  photo: string;
  regular: number;
  /** Applies to one unit only. */
  discount: number;
  total: number;
  diamonds: number;
  offerId?: number;
  offerNote?: 'used' | 'declined';
}

/** All amounts are in shillings, except `diamonds`. */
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
  /** What the member was asked to pay. Undefined for a cart, which is priced again every time. */
  bill?: Bill;
  /** What the cart cost when the member last saw it. */
  seen?: Pick<Bill, 'total' | 'diamonds'>;
  fulfilment: Fulfilment;
  termsAccepted: boolean;
  updatesOptIn: boolean;
  /** The latest M-Pesa prompt for the order. */
  promptId?: number;
  /** The later cart that took over the items after the payment failed. */
  joined?: number;
  /** When each step was done. */
  steps: Partial<Record<Step, number>>;
  /** When the shop expects the order to be ready. */
  readyEta?: number;
  /** Proves that the right person has received the order. */
  code: string;
  /** Why staff have to check the order. */
  reviewReason: string;
  /** The redemptions of its member prices. */
  redemptionIds: number[];
  cancelled?: { at: number; by: 'member' | 'shop' | 'staff'; reason: string };
  /** `by` is the member of staff who sent it. */
  refund?: { amount: number; reference?: string; at?: number; by?: number };
  /** The last delay that the member was told about. */
  toldOf?: 'answer' | 'handover' | 'check';
}

declare module '@/local-server/kernel/world' {
  interface State {
    orders: Order[];
  }
}
