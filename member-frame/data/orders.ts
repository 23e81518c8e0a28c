import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeNumberFrom,
  maybeTextFrom,
  media,
  nested,
  numberAsSent,
  numberFrom,
  oneOf,
  recordOf,
  textFrom,
  texts,
} from '@/api/fields';
import { showFailure } from '@/member-frame/kit/showFailure';
import { bvAlert } from '@/services/alert';
import { mayBeDone } from '@/utils/failure';
import { isRecord, records, type Wire } from '@/utils/json';
import { ORDER_STATES } from '@/utils/orderStates';
import type { Reply } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { acceptedReply, NOT_DONE } from './unwrap';

export type Order = ReturnType<typeof toOrder>;
export type OrderLine = ReturnType<typeof toLine>;
export type OrderIssue = ReturnType<typeof toIssue>;
export type TimelineStep = ReturnType<typeof toStep>;
type Fulfilment = ReturnType<typeof toFulfilment>;
export type FulfilmentOptions = ReturnType<typeof toOptions>;
export type SlotDay = ReturnType<typeof toSlotDay>;

const toOrderMerchant = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  addressText: textFrom('address_text'),
  phone: textFrom('phone'),
  latitude: numberAsSent('latitude'),
  longitude: numberAsSent('longitude'),
  verified: flag('verified'),
  photoUrl: media('photo_url'),
});

const toLine = recordOf({
  id: numberFrom('id'),
  itemId: numberFrom('item_id'),
  name: textFrom('name'),
  /** What the price is for, such as "a bunch". */
  unit: textFrom('unit'),
  photoUrl: media('photo_url'),
  qty: numberFrom('qty'),
  unitRegular: numberFrom('unit_regular'),
  /** The discount applies to only one unit of each line. */
  unitDiscount: numberFrom('unit_discount'),
  total: numberFrom('total'),
  offerId: maybeNumberFrom('offer_id'),
  useOffer: flag('use_offer'),
  diamonds: numberFrom('diamonds'),
  problem: maybeTextFrom('problem'),
  /** Undefined if the shop doesn't count its stock. */
  stockLeft: numberAsSent('stock_left'),
  /** Why the regular price applies although there is an offer: "used" or "declined". */
  offerNote: maybeTextFrom('offer_note'),
});

/** In shillings, except the diamonds. These are taken only when the payment is confirmed. */
const toAmounts = recordOf({
  regular: numberFrom('regular'),
  saving: numberFrom('saving'),
  vat: numberFrom('vat'),
  fee: numberFrom('fee'),
  total: numberFrom('total'),
  diamonds: numberFrom('diamonds'),
});

const toBalance = recordOf({ current: numberFrom('current'), projected: numberFrom('projected') });

const toOptions = recordOf({
  /** The shop delivers. */
  available: flag('available'),
  pickupAvailable: flag('pickup_available'),
  areaMode: oneOf('area_mode', 'radius', 'areas'),
  areas: texts('areas'),
  radiusKm: numberFrom('radius_km'),
  feeMode: oneOf('fee_mode', 'flat', 'free', 'distance'),
  flatFee: numberFrom('flat_fee'),
  baseFee: numberFrom('base_fee'),
  perKm: numberFrom('per_km'),
  minOrder: numberFrom('min_order'),
});

const toFulfilment = recordOf({
  mode: oneOf('mode', 'pickup', 'delivery'),
  /** "2026-03-05" */
  date: textFrom('date'),
  slot: textFrom('slot'),
  /** Day and slot in words. */
  label: textFrom('label'),
  summary: textFrom('summary'),
  contactName: textFrom('contact_name'),
  contactPhone: textFrom('contact_phone'),
  note: textFrom('note'),
  address: textFrom('address'),
  area: textFrom('area'),
  latitude: numberAsSent('latitude'),
  longitude: numberAsSent('longitude'),
  distanceKm: numberAsSent('distance_km'),
  options: nested('options', toOptions),
});

const toTerms = recordOf({ accepted: flag('accepted'), text: textFrom('text') });

const toPayment = recordOf({
  state: textFrom('state'),
  attemptId: maybeNumberFrom('attempt_id'),
  phoneMasked: textFrom('phone_masked'),
  phone: textFrom('phone'),
  /** Why the last prompt failed. */
  message: textFrom('message'),
  receipt: textFrom('receipt'),
  paidAt: textFrom('paid_at'),
  sentAt: textFrom('sent_at'),
});

const toStep = recordOf({
  key: textFrom('key'),
  label: textFrom('label'),
  done: flag('done'),
  at: textFrom('at'),
});

/** "due" until the money has been sent back, then "refunded". */
const toRefund = recordOf({ state: textFrom('state'), amount: numberFrom('amount') });

const toIssue = recordOf({ code: textFrom('code'), message: textFrom('message') });

const toCartSummary = recordOf({
  orderId: numberFrom('order_id'),
  merchantId: numberFrom('merchant_id'),
  merchantName: textFrom('merchant_name'),
  items: numberFrom('items'),
});

const toSlotDay = recordOf({
  date: textFrom('date'),
  slots: texts('slots'),
});

/** A cart is an order in the state "draft". */
export const toOrder = recordOf({
  id: numberFrom('id'),
  /** The order number that members see. */
  number: textFrom('number'),
  /** "other" is a state that the app doesn't know. */
  state: oneOf('state', 'other', ...ORDER_STATES),
  stateLabel: textFrom('state_label'),
  createdAt: textFrom('created_at'),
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
  pickupCode: textFrom('pickup_code'),
  timeline: listOf('timeline', toStep),
  /** The shop didn't reply in time. */
  unanswered: flag('unanswered'),
  canCancel: flag('can_cancel'),
  cancelNote: textFrom('cancel_note'),
  refund: nested('refund', toRefund),
  /** Why staff have to check the order. */
  reviewReason: textFrom('review_reason'),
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
export { Refused as OrderError } from '@/utils/reply';

export const orderOf = (reply: Wire): Order | undefined =>
  isRecord(reply.order) ? toOrder(reply.order) : undefined;

const readOrder = async (response: Promise<Reply | null>) => orderOf(await acceptedReply(response));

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
  carts: async () => records((await acceptedReply(api.orderCarts())).carts).map(toCartSummary),
  cart: (merchantId: number) => readOrder(api.orderCart(merchantId)),
  add: (itemId: number, qty = 1) => readOrder(api.orderCartAdd(itemId, qty)),
  setQty: (lineId: number, qty: number) => readOrder(api.orderCartLine(lineId, { qty })),
  setUseOffer: (lineId: number, useOffer: boolean) =>
    readOrder(api.orderCartLine(lineId, { use_offer: useOffer })),
  remove: (lineId: number) => readOrder(api.orderCartLine(lineId, { remove: true })),
  clear: (orderId: number) => acceptedReply(api.orderCartClear(orderId)),

  slots: async (orderId: number) =>
    records((await acceptedReply(api.orderSlots(orderId))).days).map(toSlotDay),
  /** Saves how, where and when the member gets the order. */
  setFulfilment(orderId: number, choice: FulfilmentChoice) {
    const { date, slot, note } = choice;
    const contact = { contact_name: choice.contactName, contact_phone: choice.contactPhone };
    return readOrder(
      api.orderFulfilment(orderId, { date, slot, ...contact, note, ...wayOf(choice) }),
    );
  },
  /** Returns the order with the price for this delivery or pickup. */
  quoteFulfilment: (orderId: number, fulfilment: FulfilmentWay) =>
    readOrder(api.orderFulfilment(orderId, wayOf(fulfilment))),

  /** Returns the order with everything that the checkout needs. */
  review: (orderId: number) => readOrder(api.orderReview(orderId)),
  answerTerms: (orderId: number, hasAccepted: boolean) =>
    readOrder(api.orderTerms(orderId, hasAccepted)),
  /** Sends the M-Pesa prompt, or sends it again. */
  pay: (orderId: number, phone: string, updatesOptIn: boolean) =>
    readOrder(api.orderPay(orderId, phone, updatesOptIn)),
  /** With `check`, the server asks M-Pesa now. */
  status: (orderId: number, check = false) => readOrder(api.orderStatus(orderId, check)),
  cancelPayment: (orderId: number) => readOrder(api.orderCancelPayment(orderId)),

  get: (orderId: number) => readOrder(api.orderGet(orderId)),
  cancel: (orderId: number, reason?: string) => readOrder(api.orderCancel(orderId, reason)),
  /** Adds the order's items to the shop's cart again, and returns the cart. */
  reorder: (orderId: number) => readOrder(api.orderReorder(orderId)),
  async list(tab: OrderTab, q?: string) {
    const reply = await acceptedReply(api.orderList(tab, q || undefined));
    const orders = records(reply.orders).map(toOrder);
    return { counts: toCounts(reply.counts), orders };
  },
};

const toCounts = recordOf({
  active: numberFrom('active'),
  completed: numberFrom('completed'),
  cancelled: numberFrom('cancelled'),
});

const addingIds = new Set<number>();

/**
 * Adds one item to its shop's cart, and tells the member whether it worked. Further taps do nothing
 * until there is a reply.
 */
export async function addToCart(
  itemId: number,
  itemName: string,
  go: Navigate,
): Promise<Order | undefined> {
  if (addingIds.has(itemId)) return undefined;
  addingIds.add(itemId);
  const showCartAlert = (title: string, message: string, { merchant }: Order) =>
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
    const count = cart.lines.reduce((total, { qty }) => total + qty, 0);
    const noun = count === 1 ? 'item' : 'items';
    const contents = `${count} ${noun} in your cart from ${cart.merchant.name}.`;
    showCartAlert(`${itemName} added`, contents, cart);
    return cart;
  } catch (error) {
    // The item may be in the cart although the reply was lost. Another tap would add a second one.
    const cart = mayBeDone(error) ? await cartWith(itemId) : undefined;
    const line = cart?.lines.find((one) => one.itemId === itemId);
    if (!cart || !line) showFailure('Not added', error);
    else {
      const contents = `Your cart from ${cart.merchant.name} holds ${line.qty} × ${itemName}.`;
      showCartAlert('Check your cart', `We lost the connection for a moment. ${contents}`, cart);
    }
    return cart;
  } finally {
    addingIds.delete(itemId);
  }
}

/**
 * Returns the cart that contains an item, or `undefined` if there is none or the carts can't be
 * loaded.
 */
async function cartWith(itemId: number): Promise<Order | undefined> {
  try {
    const summaries = await orderApi.carts();
    const carts = await Promise.all(summaries.map(({ merchantId }) => orderApi.cart(merchantId)));
    return carts.find((cart) => cart?.lines.some((line) => line.itemId === itemId));
  } catch {
    return undefined;
  }
}
