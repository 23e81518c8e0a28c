/** Where an order can stand. A member's cart is a draft of one. */
export const ORDER_STATES = [
  'draft',
  'pending_payment',
  'paid',
  'preparing',
  'ready',
  'collected',
  'cancelled',
  // Somebody has to look at its payment.
  'review',
] as const;

export type OrderState = (typeof ORDER_STATES)[number];

export const hasEnded = (state: string): boolean => state === 'collected' || state === 'cancelled';

/** Somebody still waits for something. */
export const isRunning = (state: string): boolean => state !== 'draft' && !hasEnded(state);
