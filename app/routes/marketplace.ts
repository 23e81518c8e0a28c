import type { MarketplaceKey, RouteParams } from '../../utils/routes';
import {
  notBuilt,
  type Routes,
  screen,
  standard,
  withDiamonds,
  withForward,
  withParams,
} from './row';

/** Another order starts afresh: nobody cancels the one that stood there before. */
const ofOrder = { identity: ({ orderId, id }: RouteParams) => String(orderId ?? id) };

export const marketplaceRoutes: Routes<MarketplaceKey> = {
  community: notBuilt('V1Merchants', standard),
  'community-merchants': notBuilt('V1Merchants', standard),
  'community-merchant': notBuilt('V1Merchant', withParams),
  'community-offer': notBuilt('V1Offer', withParams),
  'community-item': notBuilt('V1Item', withParams),
  'community-saved': notBuilt('V1Saved', standard),
  'community-share-to-chat': notBuilt('V1ShareProduct', withParams),
  'community-cart': screen(() => import('../../screens/orders/Cart'), withParams, {
    identity: ({ merchantId, merchant_id }) => String(merchantId ?? merchant_id),
  }),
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
    (frame) => ({ ...withDiamonds(frame), ...withForward(frame) }),
    ofOrder,
  ),
  'community-orders': screen(() => import('../../screens/orders/Orders'), standard),
  'community-order': screen(() => import('../../screens/orders/OrderPage'), withParams, ofOrder),
};
