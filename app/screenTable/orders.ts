/*
 * Ties the pages from cart and checkout to finished orders to lazily loaded screens. The table
 * sets no order between them: no row has `needs` or `finishedKeys`, so it neither redirects a
 * checkout page opened on its own nor names earlier steps to remove from the history.
 */
import type { OrdersParams } from '@/utils/routes/orders';
import { type Screens, screen } from './row';

export const ordersScreens: Screens<OrdersParams> = {
  'community-share-to-chat': screen(() => import('@/screens/orders/ShareProduct')),
  'community-cart': screen(() => import('@/screens/orders/Cart')),
  'community-checkout-pickup': screen(() => import('@/screens/orders/Pickup')),
  'community-checkout-review': screen(() => import('@/screens/orders/Review')),
  'community-checkout-pay': screen(() => import('@/screens/orders/Pay')),
  'community-payment-status': screen(() => import('@/screens/orders/PaymentStatus')),
  'community-order-confirmed': screen(() => import('@/screens/orders/Confirmed')),
  'community-orders': screen(() => import('@/screens/orders/Orders')),
  'community-order': screen(() => import('@/screens/orders/OrderPage')),
};
