import type { RefObject } from 'react';
import type { View } from 'react-native';
import type { Order, OrderIssue } from '@/member-frame/data/orders';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import type { Forward } from '@/utils/routes';

/** Returns the name of the checkout's first step. */
export const firstStepName = (order?: Pick<Order, 'fulfilment'>) =>
  order?.fulfilment.mode === 'delivery' ? 'Delivery' : 'Pickup';

/**
 * Returns the first issue as the reason why the page's button is disabled. `view` is the view that
 * lists the issues.
 */
export const firstIssue = (issues: readonly OrderIssue[], view: RefObject<View | null>) =>
  issues[0] && { text: issues[0].message, field: view };

/**
 * For `once`. Both pages that send prompts share this name, so that an order has only one prompt at
 * a time.
 */
export const paymentOnce = (orderId: number) => ({
  name: `payment of order ${orderId}`,
  describe: () =>
    ['the M-Pesa prompt for your order', 'sent', 'Enter your PIN on your phone.'] as const,
});

/** Returns the issues without the terms, because `TermsRow` shows those. */
export const issuesBesidesTerms = (order?: Order): OrderIssue[] =>
  order?.issues.filter(({ code }) => code !== 'terms') ?? [];

const CONFIRMED: readonly Order['state'][] = ['paid', 'preparing', 'ready', 'collected'];

/** Whether the payment has arrived and the shop has the order. */
export const isConfirmed = ({ state }: Order) => CONFIRMED.includes(state);

const UNPAID: readonly Order['state'][] = ['draft', 'pending_payment', 'cancelled'];

/**
 * Whether the payment has arrived, even if the shop doesn't have the order yet. In a state that the
 * app doesn't know, it counts as paid, or members would pay again.
 */
export const hasArrived = ({ state }: Order) => !UNPAID.includes(state);

/** Returns the message for a cart whose payment failed. */
export function unpaidText({ payment }: Order): string {
  const reason = payment.message.trim() || 'The prompt was cancelled or timed out.';
  return `${reason}${/[.!?]$/.test(reason) ? '' : '.'} Nothing was taken.`;
}

/** Returns when and how the member gets the goods, or an empty text until that is chosen. */
export function handoverText(order: Order): string {
  const { label, summary } = order.fulfilment;
  return label && (summary || `${firstStepName(order)} ${label}`);
}

type OrderKey = 'community-payment-status' | 'community-order-confirmed' | 'community-order';

/** Opens the page `nextKey`, which shows the order's new state. Does nothing while it is empty. */
export function useNextPage(
  nextKey: OrderKey | false | undefined,
  orderId: number,
  go: Forward,
): void {
  useEffectWhen(nextKey, () => nextKey && go(nextKey, { orderId }));
}
