/*
 * Reports on a shop's collected orders over the last 7, 30 or 90 Kenyan days, today included. The
 * route reads the collected orders once and takes from them the current period, the equally long
 * one before it, and the customers who came back. The helpers trust the orders they are given and
 * mostly don't filter by period themselves. Days are whole numbers, and each range includes its
 * first day but not its end day. The product ranking serves both the top list and the suggestion.
 */
import { billOf } from '@/local-server/areas/orders/bill';
import type { Order } from '@/local-server/areas/orders/state';
import { isOnSale, itemsOf, stockState } from '@/local-server/areas/shops/listings';
import { offerState, offersOn } from '@/local-server/areas/shops/offers';
import type { Merchant } from '@/local-server/areas/shops/state';
import { visitsTo } from '@/local-server/areas/visits';
import { DAY, kenyanDay } from '@/local-server/kernel/days';
import { numberParam } from '@/local-server/kernel/params';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { shortDate, shortWeekday } from '@/utils/dates';
import { kenyanDate } from '@/utils/time';
import { ownerOnly, type ShopRoutes } from './access';
import { claimsSince } from './offers';
import { ordersOf } from './orders';

const PERIODS = [7, 30, 90];
const WEEK = 7;
const SHOWN_PRODUCTS = 5;

/**
 * Sales belong to the day of collection. An order without that time would fall on the day of time
 * 0, before any period.
 */
const soldOn = ({ steps }: Order): number => kenyanDay(steps.collected ?? 0);

/**
 * Null means that there is nothing to compare with, which differs from 0 per cent.
 */
const percentOf = (part: number, whole: number): number | null =>
  whole > 0 ? Math.round((100 * part) / whole) : null;

/** Returns the growth in per cent, or null if there was nothing before. */
const growth = (current: number, previous: number): number | null =>
  percentOf(current - previous, previous);

/**
 * Sales of 6,220 from seven orders give an average of 889. Without orders the average is 0, which
 * avoids dividing by zero.
 */
function figuresOf(world: World, orders: Order[]) {
  const sales = orders.reduce((sum, order) => sum + billOf(world, order).total, 0);
  return {
    sales,
    orders: orders.length,
    average: orders.length > 0 ? Math.round(sales / orders.length) : 0,
  };
}

/**
 * Splits a week into days, and a longer period into weeks that end today. The first of these weeks
 * may be shorter.
 */
function bucketsOf(world: World, orders: Order[], firstDay: number, endDay: number) {
  const size = endDay - firstDay > WEEK ? WEEK : 1;
  // Counted back from the end, so that the last bar is always complete. For 30 days, the starts
  // lie 7, 14, 21, 28 and 35 days before `endDay`.
  const starts = Array.from(
    { length: Math.ceil((endDay - firstDay) / size) },
    (_, index) => endDay - (index + 1) * size,
  );
  return starts.reverse().map((from) => {
    // The earliest start can lie before the period. For 30 days it moves from 35 to 30 days before
    // the end, which leaves a first bar of two days.
    const start = Math.max(from, firstDay);
    // The upper limit uses `from`, not `start`: after a shortened start, `start + size` would
    // reach into the next bar and count orders twice.
    const bucket = orders.filter((order) => soldOn(order) >= start && soldOn(order) < from + size);
    const { sales, orders: count } = figuresOf(world, bucket);
    // Noon is on the same date in every time zone near Kenya's.
    const noon = start * DAY + DAY / 2;
    return {
      start: kenyanDate(noon),
      label: size === 1 ? shortWeekday(noon) : shortDate(noon),
      sales,
      orders: count,
    };
  });
}

/**
 * Adds up the bill lines by item and keeps the name from the first line found. The list isn't cut
 * here, because `opportunityOf` needs the rank of every item sold.
 */
function productsOf(world: World, orders: Order[]) {
  const products = new Map<
    number,
    { item_id: number; name: string; sales: number; orders: number }
  >();
  for (const { itemId, name, total } of orders.flatMap((order) => billOf(world, order).lines)) {
    const product = products.get(itemId) ?? { item_id: itemId, name, sales: 0, orders: 0 };
    products.set(itemId, { ...product, sales: product.sales + total, orders: product.orders + 1 });
  }
  return [...products.values()].sort((a, b) => b.sales - a.sales);
}

function offerFigures(world: World, merchant: Merchant, orders: Order[], firstDay: number) {
  // An order counts once, however many redemptions it has.
  const offerOrderCount = orders.filter(({ redemptionIds }) => redemptionIds.length > 0).length;
  return {
    ...claimsSince(world, merchant, firstDay),
    orders_with_offer: offerOrderCount,
    influenced_pct: percentOf(offerOrderCount, orders.length),
  };
}

/**
 * Returns one suggestion for the shop: to restock an item, best sellers first, or else to make an
 * offer.
 */
function opportunityOf(world: World, merchant: Merchant, popularIds: number[]) {
  const items = itemsOf(world, merchant.id).filter((item) => isOnSale(world, item));
  // Items that didn't sell share the rank after the last best seller: with four popular items,
  // they get 4. The sort is stable, so they keep the order of the listings.
  const rankOf = ({ id }: { id: number }) =>
    popularIds.includes(id) ? popularIds.indexOf(id) : popularIds.length;
  const [lowItem] = items
    .filter((item) => ['out', 'low'].includes(stockState(item)))
    .sort((a, b) => rankOf(a) - rankOf(b));
  if (lowItem) {
    // A stock of 0 takes the second text.
    const text = lowItem.stock
      ? `${lowItem.name}: only ${lowItem.stock} left. Add stock before it sells out.`
      : `${lowItem.name} is sold out. Add stock so that customers can order it again.`;
    return { kind: 'stock', item_id: lowItem.id, text };
  }
  const hasOffer = items.some((item) =>
    offersOn(world, item).some((offer) => offerState(world, offer) === 'active'),
  );
  // A shop with nothing on sale gets no suggestion, as it has no listing to make an offer on.
  if (hasOffer || items.length === 0) return null;
  return {
    kind: 'offer',
    text: 'None of your listings has an offer. An offer brings new customers.',
  };
}

export const insightRoutes: ShopRoutes = {
  '/insights': ownerOnly(({ world, merchant }, params) => {
    const days = numberParam(params, 'days') ?? 30;
    if (!PERIODS.includes(days)) throw new Refusal('invalid_params', 'Choose 7, 30 or 90 days.');
    // Tomorrow, so that today is included. If today is day 100, seven days run from 94 up to, but
    // not including, 101.
    const endDay = kenyanDay(world.now()) + 1;
    const firstDay = endDay - days;
    const allOrders = ordersOf(world, merchant.id).filter(({ state }) => state === 'collected');
    const orders = allOrders.filter((order) => soldOn(order) >= firstDay);
    const current = figuresOf(world, orders);
    const previous = figuresOf(
      world,
      allOrders.filter((order) => soldOn(order) >= firstDay - days && soldOn(order) < firstDay),
    );
    const customers = new Set(orders.map(({ userId }) => userId));
    // Looks at all collected orders, not only this period's. A customer with one order now and one
    // a year ago is returning, and so is one with two orders now.
    const returningIds = [...customers].filter(
      (userId) => allOrders.filter((order) => order.userId === userId).length > 1,
    );
    const products = productsOf(world, orders);
    const buckets = bucketsOf(world, orders, firstDay, endDay);
    const popularIds = products.map(({ item_id }) => item_id);
    // Without current orders, the change of the average is null, because an average of 0 would
    // show as a fall of 100 per cent.
    return {
      success: true,
      insights: {
        days,
        start: buckets[0]?.start,
        end: kenyanDate(world.now()),
        paid_sales: current.sales,
        paid_sales_change_pct: growth(current.sales, previous.sales),
        completed_orders: current.orders,
        completed_orders_change: current.orders - previous.orders,
        average_order: current.average,
        average_order_change_pct:
          current.orders > 0 ? growth(current.average, previous.average) : null,
        returning_customers: returningIds.length,
        customers: customers.size,
        returning_pct: percentOf(returningIds.length, customers.size),
        views: visitsTo(world, merchant, firstDay, endDay),
        buckets,
        top_products: products.slice(0, SHOWN_PRODUCTS),
        offer_impact: offerFigures(world, merchant, orders, firstDay),
        opportunity: opportunityOf(world, merchant, popularIds),
      },
    };
  }),
};
