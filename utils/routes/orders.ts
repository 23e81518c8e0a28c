/*
 * Types the params from cart to order. The cart needs a `merchantId`, but the checkout screens
 * need an `orderId`, so the order's id must be known by then.
 */
import type { Id, NoParams } from './params';

export interface OrdersParams {
  'community-share-to-chat': { itemId: Id; merchantId: Id };
  'community-cart': { merchantId: Id };
  'community-checkout-pickup': { orderId: Id };
  'community-checkout-review': { orderId: Id };
  'community-checkout-pay': { orderId: Id };
  'community-payment-status': { orderId: Id };
  'community-order-confirmed': { orderId: Id };
  'community-orders': NoParams;
  'community-order': { orderId: Id };
}
