/*
 * Describes shop cart and order requests as a table of routes, in the shape that `methodsOf` turns
 * into methods; nothing is sent from here. Arguments are matched to path parts and params by
 * position, so the order of each tuple must follow the order of its names. The cart is read by
 * merchant, while most later steps take the order's id. `orderReview` and `orderTerms` share one
 * path and differ in being a read and a change.
 */
import { fields, type Id, post, readRoute } from './route';

/** Where, how and when an order reaches the member. */
interface Fulfilment {
  /**
   * Sent under this very name, as `fields` copies keys unrenamed; renaming a key here changes the
   * request.
   */
  mode: string;
  date?: string;
  slot?: string;
  contact_name?: string;
  contact_phone?: string;
  note?: string;
  address?: string;
  area?: string;
  /**
   * 0 is sent as 0, since `fields` has no check for empty values.
   */
  latitude?: number;
  longitude?: number;
}

/** Carts and orders of the member at shops. */
export const orders = {
  orderCarts: readRoute('/api/v1/community/orders/carts'),
  orderCart: readRoute<[merchantId: Id]>('/api/v1/community/orders/cart', 'merchant_id'),
  orderCartAdd: post<[itemId: Id, qty: number]>(
    '/api/v1/community/orders/cart/add',
    'item_id',
    'qty',
  ),
  orderCartLine: post<
    [lineId: Id, change: { qty: number } | { use_offer: boolean } | { remove: true }]
  >('/api/v1/community/orders/cart/line', 'line_id', fields),
  orderCartClear: post<[orderId: Id]>('/api/v1/community/orders/cart/clear', 'order_id'),
  orderSlots: readRoute<[orderId: Id]>('/api/v1/community/orders/slots', 'order_id'),
  orderFulfilment: post<[orderId: Id, choice: Fulfilment]>(
    '/api/v1/community/orders/fulfilment',
    'order_id',
    fields,
  ),
  orderReview: readRoute<[orderId: Id]>('/api/v1/community/orders/review', 'order_id'),
  orderTerms: post<[orderId: Id, accepted: boolean]>(
    '/api/v1/community/orders/review',
    'order_id',
    'accept_terms',
  ),
  orderPay: post<[orderId: Id, phone: string, updatesOptIn: boolean]>(
    '/api/v1/community/orders/pay',
    'order_id',
    'phone',
    'updates_opt_in',
  ),
  orderStatus: readRoute<[orderId: Id, check: boolean]>(
    '/api/v1/community/orders/status',
    'order_id',
    'check',
  ),
  orderGet: readRoute<[orderId: Id]>('/api/v1/community/orders/get', 'order_id'),
  orderCancelPayment: post<[orderId: Id]>('/api/v1/community/orders/cancel-payment', 'order_id'),
  orderCancel: post<[orderId: Id, reason?: string]>(
    '/api/v1/community/orders/cancel',
    'order_id',
    'reason',
  ),
  orderReorder: post<[orderId: Id]>('/api/v1/community/orders/reorder', 'order_id'),
  orderList: readRoute<[tab: string, q?: string]>('/api/v1/community/orders', 'tab', 'q'),
};
