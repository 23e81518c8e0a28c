/** The states of an order. A member's cart is an order in the state "draft". */
export const ORDER_STATES = [
  'draft',
  'pending_payment',
  'paid',
  'preparing',
  'ready',
  'collected',
  'cancelled',
  // Staff have to check the payment.
  'review',
] as const;

export type OrderState = (typeof ORDER_STATES)[number];

export const hasEnded = (state: string): boolean => state === 'collected' || state === 'cancelled';

/** Returns whether the order still needs something from the member, the shop or staff. */
export const isRunning = (state: string): boolean => state !== 'draft' && !hasEnded(state);
