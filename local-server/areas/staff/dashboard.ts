/*
 * Builds the figures of the staff dashboard in one reply, computed from the current state on each
 * request. Shop and listing counts come from `shopFigures`, and sales and redemptions are limited
 * to the scope in the parameters. The counts that call for attention ignore that scope, so older
 * work still shows.
 */
import { isRunningLow, itemState } from '@/local-server/areas/shops/listings';
import type { ItemState, MerchantState } from '@/local-server/areas/shops/state';
import { type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { recentActivity } from './activity';
import { needsAction, placedOrders, salesIn } from './orders';
import { isWithin, scopeParam } from './scopes';

/** Counts shops and listings by their state. */
function shopFigures(world: World) {
  const { merchants, items } = world.state.market;
  const shopsIn = (state: MerchantState) => merchants.filter((one) => one.state === state);
  // Filters by the state that `itemState` works out with the world, whereas the `listings` total
  // reads the stored `state`. The two can't be swapped without checking the counts.
  const itemsIn = (state: ItemState) => items.filter((item) => itemState(world, item) === state);
  return {
    metrics: {
      merchants: merchants.length,
      merchants_active: shopsIn('approved').length,
      listings: items.filter(({ state }) => state !== 'archived').length,
      listings_active: itemsIn('active').length,
    },
    attention: {
      pending_merchants: shopsIn('pending_review').length,
      draft_listings: itemsIn('draft').length,
      low_stock: items.filter(isRunningLow).length,
    },
  };
}

export const dashboardRoutes: RpcRoutes = {
  '/api/v1/admin/community/dashboard': staff(({ world }, params) => {
    const scope = scopeParam(params);
    const isRecent = isWithin(world, scope);
    const { metrics, attention } = shopFigures(world);
    // Fetched once for two uses: `salesIn` narrows these orders to the scope, while
    // `orders_needing_action` counts over the whole list.
    const orders = placedOrders(world);
    const sales = salesIn(world, scope, orders);
    // Both the redemption count and the discount total use this list, so they cover the same
    // confirmed redemptions.
    const recentRedemptions = world.state.redemptions.made.filter(
      ({ state, at }) => state === 'confirmed' && isRecent(at),
    );
    return {
      success: true,
      as_of: toServerTime(world.now()),
      metrics: {
        ...metrics,
        redemptions: recentRedemptions.length,
        discount_given_kes: recentRedemptions.reduce((sum, { saved }) => sum + saved, 0),
        orders: sales.orders,
        sales_kes: sales.settled_sales_kes,
      },
      attention: { ...attention, orders_needing_action: orders.filter(needsAction(world)).length },
      activity: recentActivity(world),
    };
  }),
};
