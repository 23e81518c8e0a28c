import { api } from '../../api/backend';
import {
  count,
  flag,
  listOf,
  maybeCount,
  maybeWords,
  measure,
  media,
  oneOf,
  part,
  recordOf,
  texts,
  words,
} from '../../api/fields';
import { bvAlert } from '../../services/alert';
import { mayBeDone } from '../../utils/failure';
import { isRecord, records, type Wire } from '../../utils/json';
import { ORDER_STATES } from '../../utils/orderStates';
import type { Reply } from '../../utils/reply';
import type { Navigate } from '../../utils/routes';
import { tellFailure } from '../kit/tellFailure';
import { checked, NOT_DONE } from './unwrap';

export type Order = ReturnType<typeof toOrder>;
export type OrderLine = ReturnType<typeof toLine>;
export type OrderIssue = ReturnType<typeof toIssue>;
export type TimelineStep = ReturnType<typeof toStep>;
type Fulfilment = ReturnType<typeof toFulfilment>;
export type FulfilmentOptions = ReturnType<typeof toOptions>;
export type SlotDay = ReturnType<typeof toSlotDay>;

const toOrderMerchant = recordOf({
  id: count('id'),
  name: words('name'),
  addressText: words('address_text'),
  phone: words('phone'),
  latitude: measure('latitude'),
  longitude: measure('longitude'),
  verified: flag('verified'),
  photoUrl: media('photo_url'),
});

const toLine = recordOf({
  id: count('id'),
  itemId: count('item_id'),
  name: words('name'),
  /** What the price is for, such as "a bunch". */
  unit: words('unit'),
  photoUrl: media('photo_url'),
  qty: count('qty'),
  unitRegular: count('unit_regular'),
  /** The discount applies to only one unit of each line. */
  unitDiscount: count('unit_discount'),
  total: count('total'),
  offerId: maybeCount('offer_id'),
  useOffer: flag('use_offer'),
  diamonds: count('diamonds'),
  problem: maybeWords('problem'),
  /** Undefined if the shop doesn't count its stock. */
  stockLeft: measure('stock_left'),
  /** Why the regular price applies although there is an offer: "used" or "declined". */
  offerNote: maybeWords('offer_note'),
});

/** In shillings, except the diamonds. These are taken only when the payment is confirmed. */
const toAmounts = recordOf({
  regular: count('regular'),
  saving: count('saving'),
  vat: count('vat'),
  fee: count('fee'),
  total: count('total'),
  diamonds: count('diamonds'),
});

const toBalance = recordOf({ current: count('current'), projected: count('projected') });

const toOptions = recordOf({
  /** The shop delivers. */
  available: flag('available'),
  pickupAvailable: flag('pickup_available'),
  areaMode: oneOf('area_mode', 'radius', 'areas'),
  areas: texts('areas'),
  radiusKm: count('radius_km'),
  feeMode: oneOf('fee_mode', 'flat', 'free', 'distance'),
  flatFee: count('flat_fee'),
  baseFee: count('base_fee'),
  perKm: count('per_km'),
  minOrder: count('min_order'),
});

const toFulfilment = recordOf({
  mode: oneOf('mode', 'pickup', 'delivery'),
  /** "2026-03-05" */
  date: words('date'),
  slot: words('slot'),
  /** Day and slot in words. */
  label: words('label'),
  summary: words('summary'),
  contactName: words('contact_name'),
  contactPhone: words('contact_phone'),
  note: words('note'),
  address: words('address'),
  area: words('area'),
  latitude: measure('latitude'),
  longitude: measure('longitude'),
  distanceKm: measure('distance_km'),
  options: part('options', toOptions),
});

const toTerms = recordOf({ accepted: flag('accepted'), text: words('text') });

const toPayment = recordOf({
  state: words('state'),
  attemptId: maybeCount('attempt_id'),
  phoneMasked: words('phone_masked'),
  phone: words('phone'),
  /** Why the last prompt failed. */
  message: words('message'),
  receipt: words('receipt'),
  paidAt: words('paid_at'),
  sentAt: words('sent_at'),
});

const toStep = recordOf({
  key: words('key'),
  label: words('label'),
  done: flag('done'),
  at: words('at'),
});

/** "due" until the money has been sent back, then "refunded". */
const toRefund = recordOf({ state: words('state'), amount: count('amount') });

const toIssue = recordOf({ code: words('code'), message: words('message') });

const toCartSummary = recordOf({
  orderId: count('order_id'),
  merchantId: count('merchant_id'),
  merchantName: words('merchant_name'),
  items: count('items'),
});

const toSlotDay = recordOf({
  date: words('date'),
  slots: texts('slots'),
});

/** A cart is an order in the state "draft". */
export const toOrder = recordOf({
  id: count('id'),
  /** The order number that members see. */
  number: words('number'),
  // An unknown state must not look like a cart that the member can pay for.
  state: oneOf('state', 'review', ...ORDER_STATES),
  stateLabel: words('state_label'),
  createdAt: words('created_at'),
  merchant: ({ merchant }) => toOrderMerchant(merchant),
  lines: listOf('lines', toLine),
  amounts: ({ amounts }) => toAmounts(amounts),
  balance: ({ balance }) => toBalance(balance),
  fulfilment: ({ fulfilment }) => toFulfilment(fulfilment),
  terms: ({ terms }) => toTerms(terms),
  payment: ({ payment }) => toPayment(payment),
  /** The member wants updates by SMS. */
  updatesOptIn: flag('updates_opt_in'),
  /** The member shows this code to get the order. */
  pickupCode: words('pickup_code'),
  timeline: listOf('timeline', toStep),
  /** The shop didn't reply in time. */
  unanswered: flag('unanswered'),
  canCancel: flag('can_cancel'),
  cancelNote: words('cancel_note'),
  refund: part('refund', toRefund),
  /** Why staff have to check the order. */
  reviewReason: words('review_reason'),
  issues: listOf('issues', toIssue),
});

interface Shares {
  /** Shillings. */
  total: number;
  fee: number | undefined;
  net: number;
}

/**
 * Returns whether the shop gets more than its share of what the customer paid. If so, its offer
 * balance paid for all or part of the discount. A difference of one cent comes from rounding.
 */
export const hasPaidSaving = ({ total, fee = 0, net }: Shares): boolean => net > total - fee + 0.01;

/** A refusal may contain the current order: read it with `orderOf`. */
export { Refused as OrderError } from '../../utils/reply';

export const orderOf = (reply: Wire): Order | undefined =>
  isRecord(reply.order) ? toOrder(reply.order) : undefined;

const order = async (asked: Promise<Reply | null>) => orderOf(await checked(asked));

export interface FulfilmentWay {
  mode: Fulfilment['mode'];
  address?: string;
  area?: string;
  latitude?: number;
  longitude?: number;
}

interface FulfilmentChoice extends FulfilmentWay {
  date: string;
  slot: string;
  contactName: string;
  contactPhone: string;
  note: string;
}

function wayOf({ mode, address, area, latitude, longitude }: FulfilmentWay) {
  return mode === 'delivery' ? { mode, address, area, latitude, longitude } : { mode };
}

export type OrderTab = 'active' | 'completed' | 'cancelled';

/** The member's carts, one for each shop, and their orders. */
export const orderApi = {
  carts: async () =>
    records((await checked(api.orderCarts())).carts).map((cart) => toCartSummary(cart)),
  cart: (merchantId: number) => order(api.orderCart(merchantId)),
  add: (itemId: number, qty = 1) => order(api.orderCartAdd(itemId, qty)),
  setQty: (lineId: number, qty: number) => order(api.orderCartLine(lineId, { qty })),
  setUseOffer: (lineId: number, useOffer: boolean) =>
    order(api.orderCartLine(lineId, { use_offer: useOffer })),
  remove: (lineId: number) => order(api.orderCartLine(lineId, { remove: true })),
  clear: (orderId: number) => checked(api.orderCartClear(orderId)),

  slots: async (orderId: number) =>
    records((await checked(api.orderSlots(orderId))).days).map((day) => toSlotDay(day)),
  /** Saves how, where and when the member gets the order. */
  setFulfilment(orderId: number, choice: FulfilmentChoice) {
    const { date, slot, note } = choice;
    const contact = { contact_name: choice.contactName, contact_phone: choice.contactPhone };
    return order(api.orderFulfilment(orderId, { date, slot, ...contact, note, ...wayOf(choice) }));
  },
  /** Returns the order with the price for this delivery or pickup. */
  quoteFulfilment: (orderId: number, way: FulfilmentWay) =>
    order(api.orderFulfilment(orderId, wayOf(way))),

  /** Returns the order with everything that the checkout needs. */
  review: (orderId: number) => order(api.orderReview(orderId)),
  answerTerms: (orderId: number, accepted: boolean) => order(api.orderTerms(orderId, accepted)),
  /** Sends the M-Pesa prompt, or sends it again. */
  pay: (orderId: number, phone: string, updatesOptIn: boolean) =>
    order(api.orderPay(orderId, phone, updatesOptIn)),
  /** With `check`, the server asks M-Pesa now. */
  status: (orderId: number, check = false) => order(api.orderStatus(orderId, check)),
  cancelPayment: (orderId: number) => order(api.orderCancelPayment(orderId)),

  get: (orderId: number) => order(api.orderGet(orderId)),
  cancel: (orderId: number, reason?: string) => order(api.orderCancel(orderId, reason)),
  /** Adds the order's items to the shop's cart again, and returns the cart. */
  reorder: (orderId: number) => order(api.orderReorder(orderId)),
  async list(tab: OrderTab, q?: string) {
    const reply = await checked(api.orderList(tab, q || undefined));
    const orders = records(reply.orders).map((sent) => toOrder(sent));
    return { counts: toCounts(reply.counts), orders };
  },
};

const toCounts = recordOf({
  active: count('active'),
  completed: count('completed'),
  cancelled: count('cancelled'),
});

const adding = new Set<number>();

/**
 * Adds one item to its shop's cart, and tells the member whether it worked. Further taps do nothing
 * until there is a reply.
 */
export async function addToCart(
  itemId: number,
  itemName: string,
  go: Navigate,
): Promise<Order | undefined> {
  if (adding.has(itemId)) return undefined;
  adding.add(itemId);
  const say = (title: string, message: string, { merchant }: Order) =>
    bvAlert(title, message, [
      { text: 'Keep shopping', style: 'cancel' },
      {
        text: 'View cart',
        onPress: () => go('community-cart', { merchantId: merchant.id }),
      },
    ]);
  try {
    const cart = await orderApi.add(itemId);
    if (!cart) throw new Error(NOT_DONE);
    const units = cart.lines.reduce((total, { qty }) => total + qty, 0);
    const items = units === 1 ? 'item' : 'items';
    say(`${itemName} added`, `${units} ${items} in your cart from ${cart.merchant.name}.`, cart);
    return cart;
  } catch (error) {
    // The item may be in the cart although the reply was lost. Another tap would add a second one.
    const cart = mayBeDone(error) ? await cartWith(itemId) : undefined;
    const line = cart?.lines.find((known) => known.itemId === itemId);
    if (!cart || !line) tellFailure('Not added', error);
    else {
      const holds = `Your cart from ${cart.merchant.name} holds ${line.qty} × ${itemName}.`;
      say('Check your cart', `We lost the connection for a moment. ${holds}`, cart);
    }
    return cart;
  } finally {
    adding.delete(itemId);
  }
}

/**
 * Returns the cart that contains an item, or `undefined` if there is none or the carts can't be
 * loaded.
 */
async function cartWith(itemId: number): Promise<Order | undefined> {
  try {
    const open = await orderApi.carts();
    const carts = await Promise.all(open.map(({ merchantId }) => orderApi.cart(merchantId)));
    return carts.find((cart) => cart?.lines.some((line) => line.itemId === itemId));
  } catch {
    return undefined;
  }
}
