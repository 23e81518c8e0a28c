/*
 * Builds the start page of the merchant portal in one reply: the shop's state, figures for today
 * and the last seven days, and recent orders. Owner and staff share the route, but the sales
 * figures and the wallet are only added for the owner. Periods are Kenyan calendar days, and
 * orders count on the day they were placed, unlike in the insights, which go by collection.
 */
import { billOf } from '@/local-server/areas/orders/bill';
import { isPurchase, numberOf } from '@/local-server/areas/orders/life';
import type { Order } from '@/local-server/areas/orders/state';
import { earningsOf } from '@/local-server/areas/payouts';
import { coverOf } from '@/local-server/areas/shops';
import {
  ITEM_CATEGORIES,
  ITEM_UNITS,
  itemState,
  itemsOf,
} from '@/local-server/areas/shops/listings';
import { isListed, merchantCode, whyUnlisted } from '@/local-server/areas/shops/merchants';
import { waysReply } from '@/local-server/areas/shops/terms';
import { visitsTo } from '@/local-server/areas/visits';
import { kenyanDay } from '@/local-server/kernel/days';
import { toServerTime } from '@/utils/time';
import { ownerAndStaff, type ShopRoutes } from './access';
import { shopOrderState } from './orderReply';
import { ordersOf, placedAt } from './orders';

export const dashboardRoutes: ShopRoutes = {
  '': ownerAndStaff(({ world, merchant, role }) => {
    const orders = ordersOf(world, merchant.id);
    // Only purchases count in the figures. The recent orders below are taken from the full list.
    const purchases = orders.filter(isPurchase);
    // For staff, spreading `false` adds nothing, so `sales_kes` is absent and can't be mistaken
    // for sales of zero.
    const figuresOf = (periodOrders: Order[]) => ({
      orders: periodOrders.length,
      ...(role === 'owner' && {
        sales_kes: periodOrders.reduce((sum, order) => sum + billOf(world, order).total, 0),
      }),
    });
    const today = kenyanDay(world.now());
    // The end day is not included. If today is day 100, this covers days 94 to 100, the same seven
    // days that `> today - 7` selects for the orders below.
    const week = visitsTo(world, merchant, today - 6, today + 1);
    const states = itemsOf(world, merchant.id).map((item) => itemState(world, item));
    const activeStates = states.filter((state) => state === 'active');
    return {
      success: true,
      merchant: {
        id: merchant.id,
        code: merchantCode(merchant),
        name: merchant.name,
        state: merchant.state,
        is_listed: isListed(world, merchant),
        listed_reason: whyUnlisted(world, merchant),
        photo_url: coverOf(merchant),
        today: {
          ...figuresOf(purchases.filter((order) => kenyanDay(placedAt(order)) === today)),
          visits: visitsTo(world, merchant, today, today + 1).store,
        },
        week: {
          ...figuresOf(purchases.filter((order) => kenyanDay(placedAt(order)) > today - 7)),
          views: week.store,
          item_views: week.items,
        },
        listings: { active: activeStates.length },
        role,
        ...(role === 'owner' && { wallet_kes: earningsOf(world, merchant.id) }),
        recent_orders: orders.slice(0, 5).map((order) => ({
          id: order.id,
          number: numberOf(order),
          state: shopOrderState(order),
          total: billOf(world, order).total,
          items: billOf(world, order).lines.reduce((units, { qty }) => units + qty, 0),
          at: toServerTime(placedAt(order)),
        })),
        item_categories: ITEM_CATEGORIES,
        item_units: ITEM_UNITS,
        store: { prep_minutes: merchant.prepMinutes, ...waysReply(merchant) },
      },
    };
  }),
};
