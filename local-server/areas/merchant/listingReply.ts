/*
 * Turns a stored listing into the replies that the shop's own screens receive. salesOf gathers the
 * figures from the orders, listingReply combines some of them with the item's fields, and
 * listingDetail extends that reply with the recent changes, the pause and, for an owner, the
 * earnings. The figures are worked out again from the world's current state on each call, so no
 * total is stored that could fall out of step with the orders.
 */
import { billOf } from '@/local-server/areas/orders/bill';
import { coverOf, merchantById } from '@/local-server/areas/shops';
import { itemCode, itemState, stockState } from '@/local-server/areas/shops/listings';
import type { Role } from '@/local-server/areas/shops/merchants';
import { offerState, offersOn, offerToShow } from '@/local-server/areas/shops/offers';
import type { Item } from '@/local-server/areas/shops/state';
import { viewsOf } from '@/local-server/areas/visits';
import { kenyanDay } from '@/local-server/kernel/days';
import { extraFields } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';
import { hasEnded } from '@/utils/orderStates';
import { toServerTime } from '@/utils/time';
import { offerReply } from './offerReply';

/** How many days the figures of a listing cover. */
const WINDOW_DAYS = 30;

const SHOWN_CHANGES = 10;

/**
 * A time of 0 gives an empty text too, just like a missing one.
 */
const timeText = (ms?: number): string => (ms ? toServerTime(ms) : '');

/** Returns figures from the paid orders with this item. */
function salesOf(world: World, item: Item) {
  // Paid orders that were cancelled later are still in this list. The open orders are counted from
  // all of it, so an order that was paid 40 days ago counts for as long as it hasn't ended.
  const orders = world.state.orders.filter(
    ({ merchantId, steps, lines }) =>
      merchantId === item.merchantId &&
      steps.paid &&
      lines.some(({ itemId }) => itemId === item.id),
  );
  // Today is one of the 30 days: if today is day 100, the first day is 100 - 30 + 1 = 71, and days
  // 71 to 100 count.
  const firstDay = kenyanDay(world.now()) - WINDOW_DAYS + 1;
  const recentOrders = orders.filter(
    ({ state, steps }) => state !== 'cancelled' && kenyanDay(steps.paid ?? 0) >= firstDay,
  );
  // A bill also has the lines of the other items in the order, so the sum below must pick out this
  // item's lines again.
  const lines = recentOrders.flatMap((order) => billOf(world, order).lines);
  return {
    views: viewsOf(world, item.id, firstDay),
    orders: recentOrders.length,
    sales: lines
      .filter(({ itemId }) => itemId === item.id)
      .reduce((sum, { total }) => sum + total, 0),
    openOrders: orders.filter(({ state }) => !hasEnded(state)).length,
  };
}

/**
 * The largest discount of the item's offers that aren't over, in shillings. Offers that are too
 * large for the price count too.
 */
const runningDiscount = (world: World, item: Item): number =>
  Math.max(
    0,
    ...offersOn(world, item)
      .filter((offer) => offer.state === 'live' && offerState(world, offer) !== 'ended')
      .map(({ discount }) => discount),
  );

/**
 * A price of 0 means that none is set, and is sent as null. The preparation time falls back to the
 * shop's, so it can change while the item stays the same.
 */
export function listingReply(world: World, item: Item) {
  const { views, orders } = salesOf(world, item);
  const shop = merchantById(world, item.merchantId);
  return {
    id: item.id,
    merchant_id: item.merchantId,
    code: itemCode(item),
    type: item.type,
    name: item.name,
    description: item.description,
    category: item.category,
    unit: item.unit ?? '',
    price: item.price || null,
    compare_at_price: item.compareAt ?? null,
    vat_inclusive: !item.vatOnTop,
    sku: item.sku ?? '',
    track_stock: item.stock !== undefined,
    stock_qty: item.stock ?? 0,
    low_stock_threshold: item.lowStock,
    stock_state: stockState(item),
    prep_minutes: item.prepMinutes ?? shop?.prepMinutes ?? null,
    fulfil_pickup: item.pickup,
    fulfil_delivery: item.delivery,
    status: itemState(world, item),
    photo_url: coverOf(item),
    ...extraFields({
      offer_discount: runningDiscount(world, item),
      shop_paused: shop?.state === 'suspended',
    }),
    photo_count: item.photos.length,
    published_at: timeText(item.publishedAt),
    updated_at: toServerTime(item.updatedAt),
    views,
    orders,
  };
}

/**
 * For any role but 'owner', spreading false adds nothing, so the sales and the offer are absent
 * from the reply rather than null. For the owner, null means that there is no offer to show.
 */
export function listingDetail(world: World, item: Item, role: Role) {
  const offer = offerToShow(world, item);
  const { sales, openOrders } = salesOf(world, item);
  // The stored pause counts only while the state is 'paused'. Otherwise the reply has an empty
  // time and reason, even if the item still holds a pause.
  const pause = itemState(world, item) === 'paused' ? item.pause : undefined;
  return {
    ...listingReply(world, item),
    ...(role === 'owner' && { sales, offer: offer ? offerReply(world, offer) : null }),
    window_days: WINDOW_DAYS,
    resume_at: timeText(pause?.resumeAt),
    pause_reason: pause?.reason ?? '',
    open_orders: openOrders,
    activity: item.history
      .slice(-SHOWN_CHANGES)
      .reverse()
      .map(({ action, at }) => ({ action, at: toServerTime(at) })),
  };
}
