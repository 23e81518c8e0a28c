/*
 * Answers the console's opening page with one reply built from the shops, orders, redemptions and
 * recent activity. Redemptions and sales follow the scope in the call, while the shop figures and
 * the things that need attention describe the present, whatever the scope.
 */
import { toServerTime } from '../../../utils/time';
import { type RpcRoutes, staff } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { recentActivity } from './activity';
import { needsAction, placedOrders, salesIn } from './orders';
import { scopeParam, within } from './scopes';

/**
 * Inclusive: a stock of 5 or of 0 counts as low, 6 does not. Items without a stock figure are not
 * tracked and never count.
 */
const LOW_STOCK = 5;

/** How the shops and their goods stand today. */
function shopFigures(world: World) {
  const { merchants, items } = world.state.market;
  const live = new Set(merchants.filter(({ state }) => state === 'live').map(({ id }) => id));
  return {
    metrics: {
      merchants: merchants.length,
      merchants_active: live.size,
      listings: items.length,
      listings_active: items.filter(({ merchantId }) => live.has(merchantId)).length,
    },
    attention: {
      pending_merchants: 0,
      draft_listings: 0,
      low_stock: items.filter(({ stock }) => stock !== undefined && stock <= LOW_STOCK).length,
    },
  };
}

export const dashboardRoutes: RpcRoutes = {
  '/api/v1/admin/community/dashboard': staff(({ world }, params) => {
    const scope = scopeParam(params);
    const recent = within(world, scope);
    const { metrics, attention } = shopFigures(world);
    // Fetched once for two uses: salesIn narrows the orders to the scope, while
    // orders_needing_action counts over the whole list.
    const orders = placedOrders(world);
    const sales = salesIn(world, scope, orders);
    const redeemed = world.state.redemptions.made.filter(
      ({ state, at }) => state === 'confirmed' && recent(at),
    );
    return {
      success: true,
      as_of: toServerTime(world.now()),
      metrics: {
        ...metrics,
        redemptions: redeemed.length,
        discount_given_kes: redeemed.reduce((sum, { saved }) => sum + saved, 0),
        orders: sales.orders,
        sales_kes: sales.settled_sales_kes,
      },
      attention: { ...attention, orders_needing_action: orders.filter(needsAction).length },
      activity: recentActivity(world),
    };
  }),
};
