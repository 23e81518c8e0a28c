/*
 * Serves a shop's order list, single orders and the actions on them to the owner and to helpers.
 * Orders pass through updateOrder before they are filtered, checked or shown, so a request works
 * with their present state. An action is first compared with actionsOf; its entry in ACTIONS then
 * reads the remaining parameters and calls the matching step, and the reply is built from the same
 * order afterwards.
 */
import {
  acceptOrder,
  cancelOrder,
  handOver,
  makeReady,
  orderById,
  prepareOrder,
  updateOrder,
} from '@/local-server/areas/orders/life';
import type { Order } from '@/local-server/areas/orders/state';
import { choiceParam, idParam, numberParam, textParam } from '@/local-server/kernel/params';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { ownerAndStaff, type ShopCall, type ShopRoutes } from './access';
import { actionsOf, isMatch, orderReply, orderRow, reasonsFor, shopOrderState } from './orderReply';

/**
 * Orders that await payment or are being checked belong to no tab, so they appear under all, and
 * the tabs can add up to less than that total.
 */
const FILTERS: Record<string, ReturnType<typeof shopOrderState>[]> = {
  new: ['paid'],
  preparing: ['accepted', 'preparing'],
  ready: ['ready'],
  completed: ['collected'],
  cancelled: ['cancelled'],
};

const DAY_MINUTES = 24 * 60;

/**
 * For an order that is over. Other states get the general message that the order has changed.
 */
const OVER_MESSAGES: Partial<Record<Order['state'], string>> = {
  cancelled: 'The order is cancelled.',
  collected: 'The order was already handed over.',
};

/** Returns the shop's orders, without carts. */
export function ordersOf(world: World, merchantId: number): Order[] {
  const shopOrders = () =>
    world.state.orders.filter(
      (order) => order.merchantId === merchantId && order.state !== 'draft',
    );
  // An order turns back into a cart if its payment fails, so the list is read again below.
  for (const order of shopOrders()) updateOrder(world, order);
  // Newest first. The filter has made a new array, so sorting in place doesn't reorder the world's
  // own list.
  return shopOrders().sort((a, b) => placedAt(b) - placedAt(a));
}

/**
 * A cart begun on Monday and paid on Wednesday counts as placed on Wednesday. Before payment, the
 * time of creation stands in.
 */
export const placedAt = ({ steps, createdAt }: Order): number => steps.paid ?? createdAt;

function ownOrder({ world, merchant }: ShopCall, id: number): Order {
  // Looking up order 0 relies on orderById to throw, so another shop's order is refused as an
  // unknown one. This comes before updateOrder, so such a request doesn't change the order.
  if (orderById(world, id).merchantId !== merchant.id) orderById(world, 0);
  const order = updateOrder(world, orderById(world, id));
  // Checked after the update, because the update itself can turn the order back into a cart.
  return order.state === 'draft' ? orderById(world, 0) : order;
}

type Action = (call: ShopCall, order: Order, params: Parameters<typeof idParam>[0]) => void;

/**
 * The keys must match the names that actionsOf returns, or an action that is offered could not be
 * carried out.
 */
const ACTIONS: Record<string, Action> = {
  accept: ({ world }, order) => acceptOrder(world, order),
  preparing({ world }, order, params) {
    // A missing time becomes 0 and is refused below. Whole minutes from 1 to 1,440 pass.
    const minutes = numberParam(params, 'eta_minutes') ?? 0;
    if (!Number.isInteger(minutes) || minutes < 1 || minutes > DAY_MINUTES) {
      throw new Refusal('invalid_eta', 'Choose a ready time from 1 minute to 24 hours.');
    }
    prepareOrder(world, order, minutes);
  },
  ready: ({ world }, order) => makeReady(world, order),
  handover: ({ world }, order, params) => handOver(world, order, textParam(params, 'code', 20)),
  cant_fulfil({ world, caller }, order, params) {
    // Searches the reasons for the present state, so out_of_stock is refused once the order is
    // ready.
    const reason = reasonsFor(order).find(({ key }) => key === params.reason);
    if (!reason) throw new Refusal('invalid_reason', 'Choose why you can’t fulfil the order.');
    const note = textParam(params, 'note', 150);
    // The note follows the reason in one text, such as: The shop is closing early. Back tomorrow.
    // An empty note is filtered out, so no space is left at the end.
    cancelOrder(world, order, 'shop', [reason.label, note].filter(Boolean).join(' '), caller.id);
  },
};

export const orderRoutes: ShopRoutes = {
  '/orders': ownerAndStaff(({ world, merchant }, params) => {
    const status = choiceParam(params, 'status', ['all', ...Object.keys(FILTERS)]);
    const query = textParam(params, 'q', 100).toLowerCase();
    // The search comes before the counts, so the number on each tab is the number of matches in
    // it.
    const results = ordersOf(world, merchant.id).filter((order) => isMatch(world, order, query));
    const ordersIn = (name: string) =>
      results.filter((order) => name === 'all' || FILTERS[name]?.includes(shopOrderState(order)));
    const counts = ['all', ...Object.keys(FILTERS)].map((name) => [name, ordersIn(name).length]);
    return {
      success: true,
      counts: Object.fromEntries(counts),
      needs_response: ordersIn('new').length,
      orders: ordersIn(status).map((order) => orderRow(world, order)),
    };
  }),

  '/order': ownerAndStaff((call, params) => ({
    success: true,
    order: orderReply(call.world, ownOrder(call, idParam(params, 'order_id')), call.role),
  })),

  /** A refusal contains the order as it is now. */
  '/order/action': ownerAndStaff((call, params) => {
    // Stays outside the try block, because the refusals below need an order to send back and this
    // call can fail to find one.
    const order = ownOrder(call, idParam(params, 'order_id'));
    const action = choiceParam(params, 'action', Object.keys(ACTIONS));
    try {
      if (!actionsOf(call.world, order).includes(action)) {
        throw new Refusal(
          'wrong_state',
          OVER_MESSAGES[order.state] ?? 'The order has changed since you opened it.',
        );
      }
      ACTIONS[action]?.(call, order, params);
    } catch (error) {
      // Other errors pass through unchanged. A refusal keeps its code and message and gains the
      // order, so an outdated page can show the present state.
      if (!(error instanceof Refusal)) throw error;
      throw new Refusal(error.code, error.message, {
        order: orderReply(call.world, order, call.role),
      });
    }
    return { success: true, order: orderReply(call.world, order, call.role) };
  }),
};
