import type { MarketplaceKey } from '../../utils/routes';
import { notBuilt, type Routes, standard, withDiamonds, withParams } from './row';

export const marketplaceRoutes: Routes<MarketplaceKey> = {
  community: notBuilt('V1Merchants', standard),
  'community-merchants': notBuilt('V1Merchants', standard),
  'community-merchant': notBuilt('V1Merchant', withParams),
  'community-offer': notBuilt('V1Offer', withParams),
  'community-item': notBuilt('V1Item', withParams),
  'community-saved': notBuilt('V1Saved', standard),
  'community-share-to-chat': notBuilt('V1ShareProduct', withParams),
  'community-cart': notBuilt('V1Cart', withParams),
  'community-checkout-pickup': notBuilt('V1Pickup', withParams),
  'community-checkout-review': notBuilt('V1CheckoutReview', withParams),
  'community-checkout-pay': notBuilt('V1CheckoutPay', withParams),
  'community-payment-status': notBuilt('V1PaymentStatus', withParams),
  'community-order-confirmed': notBuilt('V1OrderConfirmed', withDiamonds),
  'community-orders': notBuilt('V1Orders', standard),
  'community-order': notBuilt('V1Order', withParams),
};
