import {
  flag,
  listOf,
  maybeNumberFrom,
  media,
  nested,
  numberFrom,
  recordOf,
  textFrom,
} from '@/api/fields';
import { toOffer } from './offers';

export type Listing = ReturnType<typeof toListing>;
export type ListingDetail = ReturnType<typeof toListingDetail>;

const LISTING = {
  id: numberFrom('id'),
  merchantId: numberFrom('merchant_id'),
  code: textFrom('code'),
  /** "product" or "service" */
  type: textFrom('type'),
  name: textFrom('name'),
  description: textFrom('description'),
  category: textFrom('category'),
  unit: textFrom('unit'),
  /** Undefined until it is set. */
  price: maybeNumberFrom('price'),
  /** The price before a reduction. */
  compareAtPrice: maybeNumberFrom('compare_at_price'),
  /** If false, VAT is added to the price. */
  vatInclusive: flag('vat_inclusive'),
  sku: textFrom('sku'),
  trackStock: flag('track_stock'),
  stockQty: numberFrom('stock_qty'),
  lowStockThreshold: numberFrom('low_stock_threshold'),
  /** "ok", "low", "out" or "untracked" */
  stockState: textFrom('stock_state'),
  prepMinutes: maybeNumberFrom('prep_minutes'),
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  /** "draft", "active", "paused" or "archived" */
  status: textFrom('status'),
  photoUrl: media('photo_url'),
  photoCount: numberFrom('photo_count'),
  /** What a running offer takes off the price. */
  offerDiscount: numberFrom('offer_discount'),
  shopPaused: flag('shop_paused'),
  publishedAt: textFrom('published_at'),
  updatedAt: textFrom('updated_at'),
  views: numberFrom('views'),
  orders: numberFrom('orders'),
};

export const toListing = recordOf(LISTING);

export const toListingDetail = recordOf({
  ...LISTING,
  /** Undefined for the shop's staff. */
  sales: maybeNumberFrom('sales'),
  /** How many days the figures cover. */
  windowDays: numberFrom('window_days'),
  offer: nested('offer', toOffer),
  /** When it goes back on sale automatically. */
  resumeAt: textFrom('resume_at'),
  /** "unavailable", "restocking", "seasonal" or "other" */
  pauseReason: textFrom('pause_reason'),
  openOrders: numberFrom('open_orders'),
  activity: listOf('activity', recordOf({ action: textFrom('action'), at: textFrom('at') })),
});
