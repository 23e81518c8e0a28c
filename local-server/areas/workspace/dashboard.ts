/*
 * Builds the summary of one shop for the people who work there. The guard in `./access` finds the
 * shop and the caller's role before the route runs, so nothing here looks up either. All order
 * data comes from one list: it stays whole for `recent_orders`, and is narrowed to sales for the
 * figures.
 */
import { toServerTime } from '../../../utils/time';
import { DAY, kenyanDay } from '../../kernel/days';
import { balance } from '../money';
import { billOf } from '../orders/bill';
import { numberOf } from '../orders/life';
import type { Order } from '../orders/state';
import { ownerAndStaff, type ShopRoutes } from './access';
import { standOf } from './orderReply';
import { ordersOf, placedAt } from './orders';

/**
 * The empty key adds nothing to the prefix in `index.ts`, so this answers at the prefix itself.
 * Staff get the same reply without `wallet_kes`.
 */
export const dashboard: ShopRoutes = {
  '': ownerAndStaff(({ world, merchant, role }) => {
    const orders = ordersOf(world, merchant.id);
    // Read once, so that both periods end at the same moment. `today` is a calendar day, but
    // `week` is a sliding seven days: at 01:00, an order from 23:00 counts in `week` alone.
    const now = world.now();
    // A paid order that is cancelled later drops out of the figures again, also for days gone by.
    const sold = orders.filter(({ steps, state }) => steps.paid && state !== 'cancelled');
    const figures = (those: Order[]) => ({
      orders: those.length,
      sales_kes: those.reduce((sum, order) => sum + billOf(world, order).total, 0),
    });
    const items = world.state.market.items.filter(({ merchantId }) => merchantId === merchant.id);
    const { delivery } = merchant;
    return {
      success: true,
      merchant: {
        id: merchant.id,
        name: merchant.name,
        state: merchant.state === 'suspended' ? 'suspended' : 'approved',
        is_listed: merchant.state === 'live',
        photo_url: merchant.photo,
        today: figures(sold.filter((order) => kenyanDay(placedAt(order)) === kenyanDay(now))),
        week: figures(sold.filter((order) => placedAt(order) > now - 7 * DAY)),
        listings: { active: items.length },
        role,
        ...(role === 'owner' && { wallet_kes: balance(world, `shop ${merchant.id}`) / 100 }),
        recent_orders: orders.slice(0, 5).map((order) => ({
          id: order.id,
          number: numberOf(order),
          state: standOf(order),
          total: billOf(world, order).total,
          items: billOf(world, order).lines.reduce((units, { qty }) => units + qty, 0),
          at: toServerTime(placedAt(order)),
        })),
        store: {
          fulfil_pickup: merchant.pickup,
          fulfil_delivery: !!delivery,
          delivery_radius_km: delivery?.radiusKm,
          delivery_areas: delivery?.areas.join(', '),
        },
      },
    };
  }),
};
