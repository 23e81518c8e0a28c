/*
 * Answers the member's requests about carts, delivery slots, checkout, payment and past orders.
 * Routes that take an order id look it up through `ownOrder`, so that members reach just their own
 * orders. Changes to a checkout or a placed order run inside `orderRoute`, which updates the order
 * first, applies the change and replies with the result. Replies made by `reply` also note the
 * price shown in `order.seen`, and `payOrder` later refuses to charge more than that.
 */
import { listedMerchant, merchantById } from '@/local-server/areas/shops';
import { area } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import { choiceParam, idParam, numberParam, textParam } from '@/local-server/kernel/params';
import {
  type MemberCall,
  member,
  Refusal,
  type RpcRoute,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { isRunning, type OrderState } from '@/utils/orderStates';
import { kenyanPhone } from '@/utils/phone';
import { billOf, cartIssues, checkoutIssues, type Issue } from './bill';
import { addToCart, cartAt, emptyCart, orderWithItems, setQty } from './cart';
import { notifyOfDelays } from './due';
import { checkSlot, openDays } from './fulfilment';
import { cancelOrder, numberOf, orderById, payOrder, stopPaying, updateOrder } from './life';
import { orderReply } from './reply';
import { pastOrders } from './seeds';
import type { Fulfilment, Line, Order } from './state';

/**
 * The keys are also the names under which the order list returns its counts. An order whose state
 * fits no entry appears in no tab.
 */
const TABS: Record<string, (state: OrderState) => boolean> = {
  active: isRunning,
  completed: (state) => state === 'collected',
  cancelled: (state) => state === 'cancelled',
};

function ownOrder(world: World, userId: number, id: number): Order {
  const order = orderById(world, id);
  // Looking up id 0 makes somebody else's order end in the same refusal as an unknown id, so the
  // caller can't tell that it exists. This relies on no order having the id 0.
  if (order.userId !== userId) orderById(world, 0);
  return orderWithItems(world, order.joined ? updateOrder(world, order) : order);
}

function ownCart(world: World, userId: number, id: number): Order {
  const order = ownOrder(world, userId, id);
  if (order.state !== 'draft') throw new Refusal('not_a_cart', 'This order is already placed.');
  return order;
}

/** The cart doesn't check delivery, time and terms yet. The later steps do. */
const cartReply = (world: World, order: Order) => reply(world, order, cartIssues(world, order));

const checkoutReply = (world: World, order: Order) => reply(world, order, issuesOf(world, order));

/**
 * Checkout issues matter just until the order is placed. After that the list is empty.
 */
const issuesOf = (world: World, order: Order): Issue[] =>
  order.state === 'draft' ? checkoutIssues(world, order) : [];

function reply(world: World, order: Order, issues: Issue[]) {
  const { total, diamonds } = billOf(world, order);
  // `payOrder` compares the bill with this note. If the member saw 500, a bill of 520 is refused
  // as a changed price, while 480 goes through. Call `reply` only when the member will really see
  // the amounts.
  order.seen = { total, diamonds };
  return { success: true, order: orderReply(world, order, issues) };
}

/**
 * A change works directly on the order and throws a `Refusal` to decline. Its return value isn't
 * used, because `orderRoute` reads the order again.
 */
type Change = (world: World, order: Order, params: Wire, call: MemberCall) => void;

/**
 * Makes a route that changes one of the member's orders. A refusal contains the order as it is now.
 */
function orderRoute(change: Change): RpcRoute {
  return member((call, params) => {
    const { world, caller } = call;
    const id = idParam(params, 'order_id');
    // Applies a payment that has arrived or failed in the meantime, so that the change below
    // starts from the current state.
    updateOrder(world, ownOrder(world, caller.id, id));
    // Stays a function so that each use goes through `ownOrder` again. The reply must show the
    // order as it stands after the change, not the object read before it.
    const currentOrder = () => ownOrder(world, caller.id, id);
    try {
      change(world, currentOrder(), params, call);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      // Don't use `reply`: it notes that the member has seen the price, but this refusal may get
      // lost.
      const order = orderReply(world, currentOrder(), issuesOf(world, currentOrder()));
      // Keeps the code and message, and adds the order so that the app can refresh its view.
      // Errors of other kinds pass through unchanged.
      throw new Refusal(error.code, error.message, { order });
    }
    return checkoutReply(world, currentOrder());
  });
}

/**
 * For pickup just the mode is returned, so merging the result keeps an area and position entered
 * earlier. For delivery both are returned, and a position with one coordinate missing counts as
 * none, which overwrites an older one.
 */
function fulfilmentParams(params: Wire): Partial<Fulfilment> {
  const mode = choiceParam(params, 'mode', ['pickup', 'delivery'] as const);
  if (mode === 'pickup') return { mode };
  const [lat, lng] = [numberParam(params, 'latitude'), numberParam(params, 'longitude')];
  const position = lat === undefined || lng === undefined ? undefined : { lat, lng };
  return { mode, area: textParam(params, 'area', 100), at: position };
}

/**
 * Makes all its checks before it writes to the order, because `orderRoute` undoes nothing after a
 * refusal. Keep new checks above the `Object.assign`.
 */
function setFulfilment(world: World, order: Order, params: Wire): void {
  // Called for its refusal alone: `orderRoute` also accepts placed orders, whose delivery details
  // must not change here.
  ownCart(world, order.userId, order.id);
  const fulfilment = fulfilmentParams(params);
  const [date, slot] = [textParam(params, 'date', 10), textParam(params, 'slot', 20)];
  checkSlot(world, order, date, slot);
  const contactName = textParam(params, 'contact_name', 80);
  const phone = textParam(params, 'contact_phone', 30);
  const contactPhone = kenyanPhone(phone) ?? '';
  const address = textParam(params, 'address', 200);
  if (!contactName) throw new Refusal('contact_missing', 'Add a name.');
  // The phone is optional. Without one, `notifyMember` uses the number of the member's account,
  // but a number that was typed and can't be read is refused.
  if (phone && !contactPhone) {
    throw new Refusal('invalid_phone', 'Enter a phone number, such as 0712 345 678.');
  }
  if (fulfilment.mode === 'delivery' && !address) {
    throw new Refusal('address_missing', 'Add the delivery address.');
  }
  const note = textParam(params, 'note', 280);
  Object.assign(order.fulfilment, fulfilment, { date, slot, contactName, contactPhone, note });
  // The address is written for delivery only, so one entered earlier survives a switch to pickup.
  if (fulfilment.mode === 'delivery') order.fulfilment.address = address;
}

/**
 * Fills the shop's cart up to the old quantities instead of adding them on top, so repeating the
 * request doesn't double the cart. Lines that are refused wait in `missingLines` until it's clear
 * that a cart exists.
 */
function reorder(world: World, oldOrder: Order, call: MemberCall): Order {
  let cart: Order | undefined;
  let problem = new Refusal('empty', 'This order is empty.');
  const missingLines: Line[] = [];
  for (const line of oldOrder.lines) {
    const { itemId, qty } = line;
    const existing = cartAt(world, call.caller.id, oldOrder.merchantId)?.lines.find(
      (line) => line.itemId === itemId,
    );
    // If the old order had 3 and the cart has 1, this adds 2. If the cart has 5, it adds 0, and
    // the call still supplies the cart to return.
    try {
      // Add only what the cart doesn't have yet.
      cart = addToCart(world, call.caller, itemId, Math.max(0, qty - (existing?.qty ?? 0)));
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      problem = error;
      missingLines.push(line);
    }
  }
  // If no line could be added, the member gets the last refusal, or "empty" if the old order had
  // no lines.
  if (!cart) throw problem;
  // Add these items too, so that the cart shows that they can't be ordered.
  for (const { itemId, qty } of missingLines) {
    const existing = cart.lines.find((line) => line.itemId === itemId);
    if (existing) existing.qty = Math.max(existing.qty, qty);
    else cart.lines.push({ id: newId(world), itemId, qty, useOffer: true });
  }
  return cart;
}

const fulfilmentRoute = orderRoute(setFulfilment);

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/orders/carts': member(({ world, caller }) => {
    // Carts without lines are left out. `items` counts units, not lines: 2 of one item and 3 of
    // another give 5.
    return {
      success: true,
      carts: world.state.orders
        .filter((order) => order.userId === caller.id && order.state === 'draft')
        .filter(({ lines }) => lines.length > 0)
        .map((order) => ({
          order_id: order.id,
          merchant_id: order.merchantId,
          merchant_name: merchantById(world, order.merchantId)?.name,
          items: order.lines.reduce((units, { qty }) => units + qty, 0),
        })),
    };
  }),

  '/api/v1/community/orders/cart': member(({ world, caller }, params) => {
    const merchantId = idParam(params, 'merchant_id');
    const cartBefore = cartAt(world, caller.id, merchantId);
    if (cartBefore) updateOrder(world, cartBefore);
    // Looked up again, because `updateOrder` may change the order's state or send it back to the
    // cart. `listedMerchant` is asked only if there is no cart yet.
    const cart = cartAt(world, caller.id, merchantId);
    return cartReply(world, cart ?? emptyCart(world, caller, listedMerchant(world, merchantId)));
  }),

  '/api/v1/community/orders/cart/add': member(({ world, caller }, params) => {
    const qty = params.qty === undefined ? 1 : idParam(params, 'qty');
    if (qty < 1) throw new Refusal('invalid_params', 'Choose at least one.');
    return cartReply(world, addToCart(world, caller, idParam(params, 'item_id'), qty));
  }),

  '/api/v1/community/orders/cart/line': member(({ world, caller }, params) => {
    const lineId = idParam(params, 'line_id');
    // The search itself demands the caller's own draft, so a line of another member or of a placed
    // order is answered as not found.
    const cart = world.state.orders.find(
      (order) =>
        order.userId === caller.id &&
        order.state === 'draft' &&
        order.lines.some(({ id }) => id === lineId),
    );
    const line = cart?.lines.find(({ id }) => id === lineId);
    if (!cart || !line) throw new Refusal('line_not_found', 'That is no longer in your cart.');
    // Removing wins over a new quantity if both are sent. The offer choice below is separate and
    // can come with either.
    if (params.remove) cart.lines = cart.lines.filter((one) => one !== line);
    else if (params.qty !== undefined) setQty(world, line, idParam(params, 'qty'));
    if (params.use_offer !== undefined) line.useOffer = !!params.use_offer;
    return cartReply(world, cart);
  }),

  '/api/v1/community/orders/cart/clear': member(({ world, caller }, params) => {
    const id = idParam(params, 'order_id');
    // An empty cart that was never saved has no id.
    if (id) ownCart(world, caller.id, id).lines = [];
    return { success: true };
  }),

  '/api/v1/community/orders/slots': member(({ world, caller }, params) => {
    // Accepts placed orders too, not just carts.
    const order = ownOrder(world, caller.id, idParam(params, 'order_id'));
    return { success: true, days: openDays(world, order) };
  }),

  '/api/v1/community/orders/fulfilment': member((call, params) => {
    const { world, caller } = call;
    if (params.date !== undefined) return fulfilmentRoute.run(call, params);
    // Without a date, the app only wants to know the price.
    const cart = ownCart(world, caller.id, idParam(params, 'order_id'));
    const fulfilment = { ...cart.fulfilment, ...fulfilmentParams(params) };
    // The reply is built for a copy, so the tried details and the `seen` price that `reply` notes
    // don't reach the stored cart. The lines are still shared with it.
    return checkoutReply(world, { ...cart, fulfilment });
  }),

  '/api/v1/community/orders/review': orderRoute((_world, order, params) => {
    // Without the parameter, or once the order is placed, the route just returns the order. On a
    // draft, any value but `true` withdraws the consent.
    if (params.accept_terms === undefined || order.state !== 'draft') return;
    order.termsAccepted = params.accept_terms === true;
  }),

  '/api/v1/community/orders/pay': orderRoute((world, order, params) => {
    // Set before paying, because `notifyMember` reads it to decide whether to send text messages
    // as well.
    order.updatesOptIn = params.updates_opt_in === true;
    payOrder(world, order, textParam(params, 'phone', 30));
  }),

  '/api/v1/community/orders/status': orderRoute((world, order, { check }) => {
    // `check` asks M-Pesa at once, so it counts as one more check.
    if (check === true) updateOrder(world, order);
  }),
  '/api/v1/community/orders/get': orderRoute(() => {}),
  '/api/v1/community/orders/cancel-payment': orderRoute(stopPaying),

  '/api/v1/community/orders/cancel': orderRoute((world, order, params) =>
    cancelOrder(world, order, 'member', textParam(params, 'reason', 200)),
  ),

  '/api/v1/community/orders/reorder': member((call, params) => {
    const { world, caller } = call;
    const oldOrder = ownOrder(world, caller.id, idParam(params, 'order_id'));
    return cartReply(world, reorder(world, oldOrder, call));
  }),

  '/api/v1/community/orders': member(({ world, caller }, params) => {
    const tab = choiceParam(params, 'tab', ['active', 'completed', 'cancelled'] as const);
    const query = textParam(params, 'q', 100).toLowerCase();
    // A function, so that the tabs are filled from the states after the updates below.
    const ownOrders = () => world.state.orders.filter(({ userId }) => userId === caller.id);
    for (const order of ownOrders()) updateOrder(world, order);
    const inTab = (name: string) => ownOrders().filter(({ state }) => TABS[name]?.(state));
    // Finds any part of the order number or shop name, whatever the case: "bv12" matches both BV12
    // and BV120.
    const matches = inTab(tab).filter((order) =>
      `${numberOf(order)} ${merchantById(world, order.merchantId)?.name}`
        .toLowerCase()
        .includes(query),
    );
    // Counts ignore the search text, so the tabs keep their full numbers while the member
    // searches.
    const counts = Object.fromEntries(Object.keys(TABS).map((name) => [name, inTab(name).length]));
    // Sorts newest first. `filter` has made a new array, so the stored orders keep their sequence.
    const sortedOrders = matches.sort((a, b) => b.createdAt - a.createdAt);
    return { success: true, counts, orders: sortedOrders.map((order) => orderReply(world, order)) };
  }),
};

/**
 * `notifyOfDelays` can run repeatedly, because it stores the delay in `toldOf` and skips an order
 * whose delay hasn't changed.
 */
export default area({
  seed: () => ({ orders: [] }),
  past: pastOrders,
  rpcRoutes,
  catchUp: notifyOfDelays,
});
