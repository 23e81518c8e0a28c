/*
 * Builds a shop's view of an order: a short row for lists, and a full reply that spreads the same
 * row and adds the customer, the lines, the money and the timeline. Both start from
 * shopOrderState, which splits paid orders into new and accepted, and from the bill. The actions
 * and reasons listed in a reply come from actionsOf and reasonsFor, which the order routes also
 * use to check a request, so what is shown and what is allowed agree.
 */
import { nameOf } from '@/local-server/areas/accounts';
import { billOf } from '@/local-server/areas/orders/bill';
import { delayOf } from '@/local-server/areas/orders/due';
import { distanceOf, slotLabel } from '@/local-server/areas/orders/fulfilment';
import { isPurchase, numberOf, sharesOf } from '@/local-server/areas/orders/life';
import { labelFor, timeline } from '@/local-server/areas/orders/reply';
import type { Order } from '@/local-server/areas/orders/state';
import { merchantById } from '@/local-server/areas/shops';
import type { Role } from '@/local-server/areas/shops/merchants';
import type { Merchant } from '@/local-server/areas/shops/state';
import { extraFields } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';
import type { OrderState } from '@/utils/orderStates';
import { kenyanPhone } from '@/utils/phone';
import { toServerTime } from '@/utils/time';

/**
 * Accepted is not a stored state: the order stays paid and the step is recorded in its steps.
 * Draft is left out because a draft is still a cart.
 */
type ShopState = Exclude<OrderState, 'draft'> | 'accepted';

/** Returns the state of an order as its shop sees it: an accepted order is no longer new. */
export function shopOrderState({ state, steps }: Order): ShopState {
  // The cast drops draft from the type without checking it, so callers have to leave out carts
  // first. A draft would find no entry in LABELS.
  return state === 'paid' && steps.accepted ? 'accepted' : (state as ShopState);
}

/**
 * The Record type makes the compiler ask for a label as soon as a state is added.
 */
const LABELS: Record<ShopState, string> = {
  pending_payment: 'Awaiting payment',
  paid: 'New',
  accepted: 'Accepted',
  preparing: 'Preparing',
  ready: 'Ready for pickup',
  collected: 'Collected',
  cancelled: 'Cancelled',
  review: 'Being checked',
};

/** Short labels, because five steps share the width of a phone. */
const SHORT_LABELS: Readonly<Record<string, string>> = {
  accepted: 'Accepted',
  preparing: 'Preparing',
  ready: 'Ready',
};

/** What the shop can do next. Everything else is refused. */
const ACTIONS: Partial<Record<ShopState, string[]>> = {
  paid: ['accept', 'cant_fulfil'],
  accepted: ['preparing', 'cant_fulfil'],
  preparing: ['ready', 'cant_fulfil'],
  ready: ['handover', 'cant_fulfil'],
};

/** An order can't be accepted after its time, or the customer could no longer cancel it. */
export const actionsOf = (world: World, order: Order): string[] =>
  delayOf(world, order) === 'answer' ? ['cant_fulfil'] : (ACTIONS[shopOrderState(order)] ?? []);

/** Why a shop can't fulfil an order, as the customer reads it. */
const REASONS = [
  { key: 'out_of_stock', label: 'An item is out of stock.' },
  { key: 'too_busy', label: 'The shop has too many orders right now.' },
  { key: 'closing', label: 'The shop is closing early.' },
  { key: 'no_delivery', label: 'The shop can’t deliver there today.' },
  { key: 'other', label: 'The shop can’t fulfil the order.' },
];

/**
 * Offered for a ready order together with the last entry of REASONS, which reasonsFor takes by its
 * position. The entry with the key other therefore has to stay last.
 */
const NOBODY_CAME = { key: 'nobody', label: 'Nobody was there to take it.' };

/** An order that is ready can't be out of stock or too much work. */
export const reasonsFor = ({ state }: Order) =>
  state === 'ready' ? [NOBODY_CAME, ...REASONS.slice(-1)] : REASONS;

/** Used if nobody gave a reason. */
const CANCELLED_BY = {
  member: 'The customer cancelled the order.',
  shop: 'The shop cancelled the order.',
  staff: 'Brivano cancelled the order.',
};

/**
 * The query must already be in lower case, as only the order's text is converted here. An empty
 * query matches every order, which is how the list works without a search.
 */
export const isMatch = (world: World, order: Order, query: string): boolean =>
  `${numberOf(order)} ${nameOf(world, order.userId)}`.toLowerCase().includes(query);

export function orderRow(world: World, order: Order) {
  const { id, readyEta, steps, createdAt, fulfilment } = order;
  const shopState = shopOrderState(order);
  // The lines give both the items and item_count, which adds up quantities: 2 cakes and 3 teas are
  // 5 items on 2 lines.
  const { lines, total } = billOf(world, order);
  return {
    id,
    number: numberOf(order),
    state: shopState,
    label: labelFor(order, shopState, LABELS[shopState]),
    customer: nameOf(world, order.userId),
    items: lines.map(({ qty, name }) => ({ qty, name })),
    item_count: lines.reduce((units, { qty }) => units + qty, 0),
    total,
    mode: fulfilment.mode,
    when: slotLabel(fulfilment),
    ready_eta: readyEta ? toServerTime(readyEta) : '',
    at: toServerTime(steps.paid ?? createdAt),
    actions: actionsOf(world, order),
  };
}

/**
 * Returns an order as its shop sees it. Only the customer has the code, and only the owner sees the
 * earnings.
 */
export function orderReply(world: World, order: Order, role: Role) {
  // A cancelled order with an empty reason gets the sentence for whoever cancelled it. A refund is
  // due until it has a time, and refunded after that.
  const { fulfilment, cancelled, refund, steps } = order;
  const { lines, regular, saving, fee, vat, total } = billOf(world, order);
  // The shares are in hundredths, so 4,550 is sent as 45.5. Its fee becomes platform_fee, which is
  // separate from the bill's fee. For staff, the spread of false adds no fields, so the earnings
  // are missing from the reply instead of being empty.
  const shares = sharesOf(world, order);
  // If the label is empty, the summary stays empty too, instead of showing a lone Delivery or
  // Pickup.
  const slot = slotLabel(fulfilment);
  const way = fulfilment.mode === 'delivery' ? 'Delivery' : 'Pickup';
  return {
    ...orderRow(world, order),
    customer_detail: {
      name: nameOf(world, order.userId),
      phone: kenyanPhone(fulfilment.contactPhone) ?? '',
      member_id: order.userId,
      previous_orders: ordersBefore(world, order),
    },
    lines: lines.map((line) => ({
      id: line.id,
      name: line.name,
      qty: line.qty,
      unit_regular: line.regular,
      unit_discount: line.discount,
      diamonds: line.diamonds,
      total: line.total,
      photo_url: line.photo,
    })),
    amounts: {
      regular,
      saving,
      fee,
      vat,
      total,
      ...(role === 'owner' && {
        platform_fee: shares.fee / 100,
        net: shares.net / 100,
      }),
    },
    payment: {
      paid: !!steps.paid,
      method: 'M-Pesa',
      receipt: world.state.prompts.find(({ id }) => id === order.promptId)?.receipt ?? '',
    },
    fulfilment: {
      mode: fulfilment.mode,
      summary: slot && `${way} ${slot}`,
      address: [fulfilment.address, fulfilment.area].filter(Boolean).join(', '),
      distance_km: distanceOf(merchantById(world, order.merchantId) as Merchant, fulfilment),
    },
    note: fulfilment.note,
    timeline: timeline(order).map((one) => ({ ...one, label: SHORT_LABELS[one.key] ?? one.label })),
    cancel: cancelled ? { reason: cancelled.reason || CANCELLED_BY[cancelled.by] } : null,
    refund_state: refund ? (refund.at ? 'refunded' : 'due') : 'none',
    cant_fulfil_reasons: reasonsFor(order),
    ...extraFields({ delayed: delayOf(world, order) === 'handover' }),
  };
}

/**
 * Counts the purchases that this customer made earlier in the same shop. The comparison is strict,
 * so the order itself is not counted, and a first order gives 0.
 */
const ordersBefore = (world: World, { userId, merchantId, createdAt }: Order): number =>
  world.state.orders.filter(
    (other) =>
      other.userId === userId &&
      other.merchantId === merchantId &&
      isPurchase(other) &&
      other.createdAt < createdAt,
  ).length;
