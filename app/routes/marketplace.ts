import type { RouteParams } from '../../utils/routes';
import type { MarketplaceKey } from '../../utils/routes/marketplace';
import {
  type Routes,
  screen,
  standard,
  withForward,
  withParams,
  withParamsAndBalance,
} from './row';

/** Another order starts afresh: nobody cancels the one that stood there before. */
const ofOrder = { identity: ({ orderId, id }: RouteParams) => String(orderId ?? id) };

const ofShop = {
  identity: ({ merchantId, merchant_id }: RouteParams) => String(merchantId ?? merchant_id),
};

const shops = () => import('../../screens/shops/Merchants');

export const marketplaceRoutes: Routes<MarketplaceKey> = {
  community: screen(shops, standard),
  'community-merchants': screen(shops, standard),
  'community-merchant': screen(() => import('../../screens/shops/Merchant'), withParams, ofShop),
  'community-offer': screen(() => import('../../screens/shops/Offer'), withParams),
  'community-item': screen(() => import('../../screens/shops/Item'), withParams),
  'community-saved': screen(() => import('../../screens/shops/Saved'), standard),
  'community-share-to-chat': screen(() => import('../../screens/orders/ShareProduct'), withParams, {
    identity: ({ itemId, merchantId }) => `${merchantId}/${itemId}`,
  }),
  'community-cart': screen(() => import('../../screens/orders/Cart'), withParams, ofShop),
  'community-checkout-pickup': screen(
    () => import('../../screens/orders/Pickup'),
    withParams,
    ofOrder,
  ),
  'community-checkout-review': screen(
    () => import('../../screens/orders/Review'),
    withParams,
    ofOrder,
  ),
  'community-checkout-pay': screen(() => import('../../screens/orders/Pay'), withForward, ofOrder),
  'community-payment-status': screen(
    () => import('../../screens/orders/PaymentStatus'),
    withForward,
    ofOrder,
  ),
  'community-order-confirmed': screen(
    () => import('../../screens/orders/Confirmed'),
    (frame) => ({ ...withParamsAndBalance(frame), ...withForward(frame) }),
    ofOrder,
  ),
  'community-orders': screen(() => import('../../screens/orders/Orders'), standard),
  'community-order': screen(
    () => import('../../screens/orders/OrderPage'),
    withParamsAndBalance,
    ofOrder,
  ),
};
