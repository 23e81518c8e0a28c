/*
 * Lets staff list, open and act on the orders that members have placed, and adds up the sales of a
 * period. Orders are brought up to date before they are filtered, shown or changed, because
 * filters and offered actions depend on their current state. An action is picked by name from a
 * table and carried out by the shared order functions. Afterwards the shop is told if staff did
 * its work, the activity is noted, and the reply shows the changed order with its next actions.
 */
import { accountById } from '@/local-server/areas/accounts';
import { billOf } from '@/local-server/areas/orders/bill';
import { delayOf } from '@/local-server/areas/orders/due';
import {
  approveOrder,
  cancelOrder,
  handOver,
  isPurchase,
  makeReady,
  merchantOf,
  notifyShop,
  numberOf,
  orderById,
  prepareOrder,
  recordRefund,
  sharesOf,
  updateOrder,
} from '@/local-server/areas/orders/life';
import { orderReply } from '@/local-server/areas/orders/reply';
import type { Order } from '@/local-server/areas/orders/state';
import { merchantById } from '@/local-server/areas/shops';
import { countByFilter, type Filters } from '@/local-server/kernel/filters';
import { choiceParam, idParam, requiredText, textParam } from '@/local-server/kernel/params';
import { type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { hasEnded, type OrderState } from '@/utils/orderStates';
import { noteActivity } from './activity';
import { firstMatches } from './lists';
import { isWithin, type Scope, scopeParam } from './scopes';

/**
 * The shares of an order are in cents and are divided before they are sent: a fee of 1,250 goes
 * out as 12.5. The total of a bill is already in whole units and must not be divided.
 */
const CENTS = 100;

/**
 * A refund without a time is still owed. Once `at` is set, or if there is no refund at all,
 * nothing is due.
 */
const isRefundDue = ({ refund }: Order): boolean => !!refund && !refund.at;

/**
 * Returns whether an order was paid for but never handed over: staff must refund it, or make sure
 * that the shop is paid.
 */
const isStuck = ({ state, toldOf }: Order): boolean => toldOf === 'handover' && !hasEnded(state);

/**
 * Returns whether staff must handle a new order, because nobody runs its shop or the shop hasn't
 * accepted it in time.
 */
const isUnanswered = (world: World, order: Order): boolean =>
  order.state === 'paid' &&
  (!merchantOf(world, order).ownerId || delayOf(world, order) === 'answer');

/**
 * Takes the world first, so that the result can be used directly as a filter. One reason is
 * enough: a cancelled order still counts while its refund is due. The order is judged as it
 * stands, so it should have been updated before.
 */
export const needsAction =
  (world: World) =>
  (order: Order): boolean =>
    order.state === 'review' || isRefundDue(order) || isStuck(order) || isUnanswered(world, order);

/**
 * The filters overlap: a stuck order that is ready counts under both `ready` and `needs_action`.
 * Orders in `paid` or `review` have no filter of their own.
 */
const filtersIn = (world: World): Filters<Order> => ({
  all: () => true,
  needs_action: needsAction(world),
  preparing: ({ state }) => state === 'preparing',
  ready: ({ state }) => state === 'ready',
  completed: ({ state }) => state === 'collected',
  cancelled: ({ state }) => state === 'cancelled',
});

type Act = (world: World, order: Order, params: Wire, staffId: number) => void;

/**
 * The texts are read before the order function is called, so a missing code, reason or reference
 * stops the action before anything has changed. `satisfies` checks the signatures but keeps the
 * exact keys, from which `Action` is derived.
 */
const ACTIONS = {
  preparing: (world, order) => prepareOrder(world, order),
  ready: makeReady,
  collected: (world, order, params) => handOver(world, order, requiredText(params, 'code', 20)),
  resolve: approveOrder,
  cancel: (world, order, params) =>
    cancelOrder(world, order, 'staff', requiredText(params, 'reason', 200)),
  refunded: (world, order, params, staffId) =>
    recordRefund(world, order, requiredText(params, 'reference', 200), staffId),
} satisfies Record<string, Act>;

/**
 * A new key in the table becomes a valid `action` parameter at once, but staff are offered it only
 * if `actionsOn` returns it.
 */
type Action = keyof typeof ACTIONS;

/**
 * Steps that the shop usually does itself. It is told if staff do them, and about the other actions
 * anyway.
 */
const SHOP_STEPS: Partial<Record<Action, string>> = {
  preparing: 'being prepared',
  ready: 'ready',
  collected: 'handed over',
};

/**
 * States that are not listed, such as `collected` and `cancelled`, offer no further step.
 */
const NEXT_ACTIONS: Partial<Record<OrderState, Action[]>> = {
  pending_payment: ['cancel'],
  paid: ['preparing', 'cancel'],
  preparing: ['ready', 'cancel'],
  ready: ['collected', 'cancel'],
  review: ['resolve', 'cancel'],
};

/**
 * The refund is added separately because it depends on the refund and not on the state: a
 * cancelled order that was paid gives just `refunded`.
 */
const actionsOn = (order: Order): Action[] => [
  ...(NEXT_ACTIONS[order.state] ?? []),
  ...(isRefundDue(order) ? (['refunded'] as const) : []),
];

/** Returns the orders that members have placed, brought up to date. Carts are private. */
export function placedOrders(world: World): Order[] {
  // Run twice, because the updates in between can change states. Orders that have ended are not
  // updated.
  const findPlaced = () => world.state.orders.filter(({ state }) => state !== 'draft');
  for (const order of findPlaced()) if (!hasEnded(order.state)) updateOrder(world, order);
  return findPlaced();
}

function placedOrder(world: World, params: Wire): Order {
  // A draft is looked up again as id 0, so that asking for a member's cart ends like asking for an
  // order that doesn't exist.
  const order = updateOrder(world, orderById(world, idParam(params, 'order_id')));
  return order.state === 'draft' ? orderById(world, 0) : order;
}

/** Returns the number of paid orders, and the value of those that were handed over. */
export function salesIn(world: World, scope: Scope, orders: Order[]) {
  // Sales go by the time of handover and the number of orders by the time of payment. An order
  // paid before the period but collected within it adds to the sales and not to the count.
  const isRecent = isWithin(world, scope);
  const settledOrders = orders.filter(({ steps }) => isRecent(steps.collected));
  return {
    scope,
    settled_sales_kes: settledOrders.reduce((sum, order) => sum + billOf(world, order).total, 0),
    orders: orders.filter((order) => isPurchase(order) && isRecent(order.steps.paid)).length,
  };
}

function staffReply(world: World, order: Order) {
  const member = accountById(world, order.userId);
  const { fee, net } = sharesOf(world, order);
  const { cancelled } = order;
  // Keyed by who cancelled. The names are looked up now, so a shop that has been renamed appears
  // under its new name.
  const cancellers = {
    member: member?.name,
    shop: merchantById(world, order.merchantId)?.name,
    staff: 'Brivano staff',
  };
  // The shared reply is spread first, so the fields below win over any of the same name.
  return {
    ...orderReply(world, order),
    member: { name: member?.name ?? '' },
    pickup_code: order.code,
    platform_fee: fee / CENTS,
    merchant_net: net / CENTS,
    settled: !!order.steps.collected,
    refund_reference: order.refund?.reference ?? '',
    cancelled_by: cancelled && cancellers[cancelled.by],
    cancel_reason: cancelled?.reason,
    actions: actionsOn(order),
  };
}

/**
 * Looks up the names once for a whole list, as there may be thousands of shops, members and orders.
 */
function searchTextsIn(world: World): (order: Order) => string {
  // Maps make each lookup immediate; searching the lists again for each order would multiply
  // thousands by thousands.
  const namesById = (entries: { id: number; name: string }[]) =>
    new Map(entries.map(({ id, name }) => [id, name.toLowerCase()]));
  const shops = namesById(world.state.market.merchants);
  const members = namesById(world.state.accounts.accounts);
  // The line breaks keep a query from matching the end of one text and the start of the next. A
  // missing shop or member adds an empty text.
  return (order) =>
    [numberOf(order).toLowerCase(), shops.get(order.merchantId), members.get(order.userId)].join(
      '\n',
    );
}

export const orderRoutes: RpcRoutes = {
  '/api/v1/admin/community/orders': staff(({ world }, params) => {
    const query = textParam(params, 'q').toLowerCase();
    // The sort is optional, and `choiceParam` is only asked if one was sent. Without it the newest
    // orders come first.
    const isOldestFirst =
      params.sort !== undefined && choiceParam(params, 'sort', ['newest', 'oldest']) === 'oldest';

    const orders = placedOrders(world);
    const searchTextOf = searchTextsIn(world);
    const matches = query ? orders.filter((order) => searchTextOf(order).includes(query)) : orders;
    const byTime = (a: Order, b: Order) => a.createdAt - b.createdAt;
    const filters = filtersIn(world);
    const { total, rows } = firstMatches(matches, filters, params, (a, b) =>
      isOldestFirst ? byTime(a, b) : byTime(b, a),
    );
    // The counts follow the search but not the chosen filter, while `total` follows both. The
    // summary uses all placed orders, so searching doesn't change the sales shown.
    return {
      success: true,
      counts: countByFilter(matches, filters),
      total,
      summary: salesIn(world, scopeParam(params), orders),
      orders: rows.map((order) => staffReply(world, order)),
    };
  }),

  '/api/v1/admin/community/order': staff(({ world }, params) => ({
    success: true,
    order: staffReply(world, placedOrder(world, params)),
  })),

  '/api/v1/admin/community/order/action': staff(({ world, caller }, params) => {
    const order = placedOrder(world, params);
    const action = choiceParam(params, 'action', Object.keys(ACTIONS) as Action[]);
    // A refused action throws, so nothing below runs: the shop isn't told and no activity is noted
    // for a step that didn't happen.
    ACTIONS[action](world, order, params, caller.id);
    const step = SHOP_STEPS[action];
    if (step) {
      const words = `${numberOf(order)} was marked as ${step} by Brivano.`;
      notifyShop(world, order, `Order ${step}`, words);
    }
    // The name is built from the action, so `collected` is noted as `order_collected`.
    noteActivity(world, caller, `order_${action}`, [
      'order',
      { id: order.id, name: numberOf(order) },
    ]);
    return { success: true, order: staffReply(world, order) };
  }),
};
