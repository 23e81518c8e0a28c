import { count, flag, listOf, maybeCount, media, part, recordOf, words } from '../../../api/fields';
import { toOffer } from './offers';

export type Listing = ReturnType<typeof toListing>;
export type ListingDetail = ReturnType<typeof toListingDetail>;

const LISTING = {
  id: count('id'),
  merchantId: count('merchant_id'),
  code: words('code'),
  /** "product" or "service" */
  type: words('type'),
  name: words('name'),
  description: words('description'),
  category: words('category'),
  unit: words('unit'),
  /** Undefined until it is set. */
  price: maybeCount('price'),
  /** The price before a reduction. */
  compareAtPrice: maybeCount('compare_at_price'),
  /** If false, VAT is added to the price. */
  vatInclusive: flag('vat_inclusive'),
  sku: words('sku'),
  trackStock: flag('track_stock'),
  stockQty: count('stock_qty'),
  lowStockThreshold: count('low_stock_threshold'),
  /** "ok", "low", "out" or "untracked" */
  stockState: words('stock_state'),
  prepMinutes: maybeCount('prep_minutes'),
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  /** "draft", "active", "paused" or "archived" */
  status: words('status'),
  photoUrl: media('photo_url'),
  photoCount: count('photo_count'),
  /** What a running offer takes off the price. */
  offerDiscount: count('offer_discount'),
  shopPaused: flag('shop_paused'),
  publishedAt: words('published_at'),
  updatedAt: words('updated_at'),
  views: count('views'),
  orders: count('orders'),
};

export const toListing = recordOf(LISTING);

export const toListingDetail = recordOf({
  ...LISTING,
  /** Undefined for the shop's staff. */
  sales: maybeCount('sales'),
  /** How many days the figures cover. */
  windowDays: count('window_days'),
  offer: part('offer', toOffer),
  /** When it goes back on sale automatically. */
  resumeAt: words('resume_at'),
  /** "unavailable", "restocking", "seasonal" or "other" */
  pauseReason: words('pause_reason'),
  openOrders: count('open_orders'),
  activity: listOf('activity', recordOf({ action: words('action'), at: words('at') })),
});
