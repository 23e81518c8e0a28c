import { itemById, listedMerchant } from '@/local-server/areas/shops';
import { isOnSale, orderableStock } from '@/local-server/areas/shops/listings';
import type { Merchant } from '@/local-server/areas/shops/state';
import { byId, newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import type { Bill, Line, Order } from './state';

const MAX_QTY = 99;

export const cartAt = (world: World, userId: number, merchantId: number): Order | undefined =>
  world.state.orders.find(
    (order) =>
      order.state === 'draft' &&
      !order.joined &&
      order.userId === userId &&
      order.merchantId === merchantId,
  );

/** Returns an empty cart, which is only saved once it has an item. */
export function emptyCart(world: World, customer: Account, merchant: Merchant, id = 0): Order {
  return {
    id,
    userId: customer.id,
    merchantId: merchant.id,
    state: 'draft',
    createdAt: world.now(),
    lines: [],
    fulfilment: {
      mode: merchant.pickup ? 'pickup' : 'delivery',
      date: '',
      slot: '',
      contactName: customer.name,
      contactPhone: customer.phone,
      note: '',
      address: '',
      area: '',
    },
    termsAccepted: false,
    updatesOptIn: true,
    steps: {},
    code: '',
    reviewReason: '',
    redemptionIds: [],
  };
}

/** Adds units of an item to the member's cart at its shop. */
export function addToCart(
  world: World,
  customer: Account,
  itemId: number,
  qty: number,
  orderId?: number,
): Order {
  const item = itemById(world, itemId);
  if (!item || !isOnSale(world, item))
    throw new Refusal('item_not_found', 'This item is no longer sold.');
  const merchant = listedMerchant(world, item.merchantId);
  let cart = cartAt(world, customer.id, merchant.id);
  const line = cart?.lines.find((one) => one.itemId === itemId);
  const newQty = (line?.qty ?? 0) + qty;
  checkQty(newQty, orderableStock(item));
  if (!cart) {
    cart = emptyCart(world, customer, merchant, orderId ?? newId(world));
    world.state.orders.push(cart);
  }
  if (line) line.qty = newQty;
  else cart.lines.push({ id: newId(world), itemId, qty, useOffer: true });
  return cart;
}

/** Changes the number of units. It can always go down, even if the shop has fewer left. */
export function setQty(world: World, line: Line, qty: number): void {
  checkQty(qty, qty < line.qty ? line.qty : orderableStock(itemById(world, line.itemId)));
  line.qty = qty;
}

function checkQty(qty: number, stock = MAX_QTY): void {
  if (qty < 1) throw new Refusal('invalid_params', 'Choose at least one.');
  if (stock === 0) throw new Refusal('out_of_stock', 'This item is sold out.');
  if (qty > stock) throw new Refusal('out_of_stock', `You can order up to ${stock}.`);
}

/** Returns the order that has the items now: they may have moved to a later cart. */
export function orderWithItems(world: World, order: Order): Order {
  const laterCart = order.joined && byId(world.state.orders, order.joined);
  return laterCart ? orderWithItems(world, laterCart) : order;
}

/**
 * Turns an order back into a cart after its payment failed. If the member has started a new cart
 * since, the items move there. The old order is kept, because its payment can still arrive.
 */
export function backToCart(world: World, order: Order): void {
  const newerCart = cartAt(world, order.userId, order.merchantId);
  order.state = 'draft';
  delete order.bill;
  if (!newerCart) return;
  addLines(newerCart, order.lines);
  if (!newerCart.fulfilment.slot) newerCart.fulfilment = { ...order.fulfilment };
  newerCart.promptId = order.promptId;
  Object.assign(order, { lines: [], joined: newerCart.id });
}

function addLines(cart: Order, lines: readonly Line[]): void {
  for (const line of lines) {
    const existing = cart.lines.find(({ itemId }) => itemId === line.itemId);
    if (existing) existing.qty = Math.min(MAX_QTY, existing.qty + line.qty);
    else cart.lines.push(line);
  }
  cart.termsAccepted = false;
}

/** Removes items from the cart that were paid for after all. */
function removePaidLines(world: World, order: Order, paidLines: readonly Line[]): void {
  const cart = orderWithItems(world, order);
  delete order.joined;
  if (cart === order || cart.state !== 'draft') return;
  cart.lines = without(cart.lines, paidLines);
  if (cart.promptId === order.promptId) delete cart.promptId;
}

const without = (lines: readonly Line[], removedLines: readonly Line[]): Line[] =>
  lines
    .map((line) => {
      const removedQty = removedLines.find(({ itemId }) => itemId === line.itemId)?.qty ?? 0;
      return { ...line, qty: line.qty - removedQty };
    })
    .filter(({ qty }) => qty > 0);

/**
 * Call this when an earlier prompt was paid after the order had changed. Items that the payment
 * doesn't cover stay in a cart.
 */
export function keepUnpaidLines(world: World, order: Order, { lines }: Bill): void {
  removePaidLines(world, order, lines);
  const unpaidLines = without(order.lines, lines);
  order.lines = lines.map(({ id, itemId, qty, useOffer }) => ({ id, itemId, qty, useOffer }));
  if (unpaidLines.length === 0) return;
  const newerCart = cartAt(world, order.userId, order.merchantId);
  if (newerCart) {
    addLines(newerCart, unpaidLines);
    return;
  }
  const cart = { ...structuredClone(order), id: newId(world), termsAccepted: false };
  delete cart.promptId;
  delete cart.bill;
  Object.assign(cart, { lines: unpaidLines, state: 'draft', steps: {}, code: '' });
  world.state.orders.push(cart);
}
