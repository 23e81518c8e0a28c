import type { MarketplaceKey } from '../../utils/routes';
import { type Routes, screen, standard, withDiamonds, withParams } from './row';

export const marketplaceRoutes: Routes<MarketplaceKey> = {
  community: screen('V1Merchants', standard),
  'community-merchants': screen('V1Merchants', standard),
  'community-merchant': screen('V1Merchant', withParams),
  'community-offer': screen('V1Offer', withParams),
  'community-item': screen('V1Item', withParams),
  'community-saved': screen('V1Saved', standard),
  'community-share-to-chat': screen('V1ShareProduct', withParams),
  'community-cart': screen('V1Cart', withParams),
  'community-checkout-pickup': screen('V1Pickup', withParams),
  'community-checkout-review': screen('V1CheckoutReview', withParams),
  'community-checkout-pay': screen('V1CheckoutPay', withParams),
  'community-payment-status': screen('V1PaymentStatus', withParams),
  'community-order-confirmed': screen('V1OrderConfirmed', withDiamonds),
  'community-orders': screen('V1Orders', standard),
  'community-order': screen('V1Order', withParams),
};
