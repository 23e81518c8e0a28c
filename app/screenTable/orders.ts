import type { OrdersParams } from '../../utils/routes/orders';
import {
  type Screens,
  screen,
  standard,
  withForward,
  withParams,
  withParamsAndBalance,
} from './row';

export const ordersScreens: Screens<OrdersParams> = {
  'community-share-to-chat': screen(() => import('../../screens/orders/ShareProduct'), withParams),
  'community-cart': screen(() => import('../../screens/orders/Cart'), withParams),
  'community-checkout-pickup': screen(() => import('../../screens/orders/Pickup'), withParams),
  'community-checkout-review': screen(() => import('../../screens/orders/Review'), withParams),
  'community-checkout-pay': screen(() => import('../../screens/orders/Pay'), withForward),
  'community-payment-status': screen(
    () => import('../../screens/orders/PaymentStatus'),
    withForward,
  ),
  'community-order-confirmed': screen(
    () => import('../../screens/orders/Confirmed'),
    (frame) => ({ ...withParamsAndBalance(frame), ...withForward(frame) }),
  ),
  'community-orders': screen(() => import('../../screens/orders/Orders'), standard),
  'community-order': screen(() => import('../../screens/orders/OrderPage'), withParamsAndBalance),
};
