/*
 * Connects the shop and order keys to screens imported on demand, from browsing merchants through
 * cart and checkout to the finished order. The props functions differ along that path: payment and
 * its status take withForward, and the order page takes its params with the balance.
 */
import type { MarketplaceKey } from '../../utils/routes/marketplace';
import {
  type Routes,
  screen,
  standard,
  withForward,
  withParams,
  withParamsAndBalance,
} from './row';

const shops = () => import('../../screens/shops/Merchants');

/**
 * Both community and community-merchants use the shops loader. The confirmed order needs two sets
 * of props, so it merges them, and a name found in both takes its value from withForward.
 */
export const marketplaceRoutes: Routes<MarketplaceKey> = {
  community: screen(shops, standard),
  'community-merchants': screen(shops, standard),
  'community-merchant': screen(() => import('../../screens/shops/Merchant'), withParams),
  'community-offer': screen(() => import('../../screens/shops/Offer'), withParams),
  'community-item': screen(() => import('../../screens/shops/Item'), withParams),
  'community-saved': screen(() => import('../../screens/shops/Saved'), standard),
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
