import type { RefObject } from 'react';
import type { View } from 'react-native';
import type { Order, OrderIssue } from '../../member-frame/data/orders';
import { useWhen } from '../../member-frame/kit/useWhen';
import type { OrderState } from '../../utils/orderStates';
import type { Forward } from '../../utils/routes';

/** How the checkout's first step is called. */
export const firstStep = (order?: Pick<Order, 'fulfilment'>) =>
  order?.fulfilment.mode === 'delivery' ? 'Delivery' : 'Pickup';

/** What its button waits for, above the foot of a page that lists the issues at that place. */
export const firstOf = (issues: readonly OrderIssue[], at: RefObject<View | null>) =>
  issues[0] && { words: issues[0].message, at };

/** For `once`: an order has one prompt on its way at a time, from whatever page. */
export const paidOnce = (orderId: number) => ({
  name: `payment of order ${orderId}`,
  told: () =>
    ['the M-Pesa prompt for your order', 'sent', 'Enter your PIN on your phone.'] as const,
});

/** The terms have a row of their own, which says what is missing. */
export const besidesTerms = (order?: Order): OrderIssue[] =>
  order?.issues.filter(({ code }) => code !== 'terms') ?? [];

const CONFIRMED: readonly OrderState[] = ['paid', 'preparing', 'ready', 'collected'];

/** The money is there, and the shop has the order. */
export const isConfirmed = ({ state }: Order) => CONFIRMED.includes(state);

/** What a cart says whose payment has come to nothing. */
export const unpaidText = ({ payment }: Order) =>
  `${payment.message || 'The prompt was cancelled or timed out.'} Nothing was taken.`;

/** When and how the goods change hands; empty until that is chosen. */
export function handoverText(order: Order): string {
  const { label, summary } = order.fulfilment;
  return label && (summary || `${firstStep(order)} ${label}`);
}

type OrderKey = 'community-payment-status' | 'community-order-confirmed' | 'community-order';

/** Leads on to the page that the order belongs on, as soon as that is known to be another one. */
export function useLeadOn(to: OrderKey | false | undefined, orderId: number, go: Forward): void {
  useWhen(to, () => to && go(to, { orderId }));
}
