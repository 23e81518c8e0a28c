import { accountById } from '@/local-server/areas/accounts';
import { sendText as send } from '@/local-server/areas/codes';
import { balanceOf } from '@/local-server/areas/diamonds';
import { moveMoney, shillings } from '@/local-server/areas/money';
import { notify, quoted } from '@/local-server/areas/notifications';
import { addPayments } from '@/local-server/areas/payments';
import {
  discountOf,
  offerProblem,
  payDiscount,
  redeemOffer,
  reverseRedemption,
} from '@/local-server/areas/redemptions';
import { itemById, merchantById, offerById } from '@/local-server/areas/shops';
import { isRunningLow } from '@/local-server/areas/shops/listings';
import { jobOf, notifyOwner, notifyTeam } from '@/local-server/areas/shops/merchants';
import type { Merchant } from '@/local-server/areas/shops/state';
import { kenyanClock } from '@/local-server/kernel/days';
import { byId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { Refusal } from '@/local-server/kernel/routes';
import { sixDigits } from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';
import { isRunning, type OrderState } from '@/utils/orderStates';
import { kenyanPhone } from '@/utils/phone';
import { sameContent } from '@/utils/same';
import { kenyanTime } from '@/utils/time';
import { billOf, cartIssues, checkoutIssues } from './bill';
import { backToCart, keepUnpaidLines, orderWithItems } from './cart';
import { slotEnd } from './fulfilment';
import type { Bill, Order, Step } from './state';

/** Brivano's share of what a shop sells. */
const FEE = 0.05;

const CENTS = 100;

const SHOP_STEP_MS = 20_000;
const COLLECT_MS = 15 * 60_000;

export const numberOf = ({ id }: Order): string => `BV${id}`;

/** Returns whether the member has paid for an order and gets no refund. */
export const isPurchase = ({ state, steps }: Order): boolean =>
  steps.paid !== undefined && state !== 'cancelled';

/** Returns whether the member has paid for an order at the shop where the worker works. */
export function isCustomerOf(world: World, workerId: number, userId: number): boolean {
  const merchantId = jobOf(world, workerId)?.merchant.id;
  return world.state.orders.some(
    (order) => order.merchantId === merchantId && order.userId === userId && order.steps.paid,
  );
}

export function orderById(world: World, id: number): Order {
  const order = byId(world.state.orders, id);
  if (!order) throw new Refusal('order_not_found', 'We could not find that order.');
  return order;
}

export const merchantOf = (world: World, { merchantId }: Order) =>
  merchantById(world, merchantId) as Merchant;

const purseOf = ({ id }: Order) => `order ${id}` as const;

interface Purchase {
  orderId: number;
  /** What the member was asked to pay for. */
  bill: Bill;
}

const orderPage = (orderId: number): string => `/community-order?orderId=${orderId}`;

const payment = addPayments<Purchase>('order', {
  page: ({ orderId }) => orderPage(orderId),
  onPaid(world, { id: promptId, amount, phone, about }) {
    const order = orderById(world, about.orderId);
    if (order.steps.paid) throw new Refusal('already_paid', 'This order is already paid for.');
    moveMoney(world, 'outside kes', purseOf(order), amount * CENTS, `Order ${numberOf(order)}`);
    order.steps.paid = world.now();
    order.code = sixDigits();
    const hasChanged =
      order.state !== 'cancelled' && !sameContent(billOf(world, order), about.bill);
    if (hasChanged) {
      order.state = 'review';
      keepUnpaidLines(world, order, about.bill);
    }
    // The member may have approved an earlier prompt, not the latest.
    order.promptId = promptId;
    if (order.state === 'cancelled') {
      Object.assign(order, { refund: { amount }, bill: withoutDiamonds(about.bill) });
      notifyMember(
        world,
        order,
        'Your money is on its way back',
        `Order ${numberOf(order)} was cancelled before your payment arrived. We will send the money back to your M-Pesa.`,
      );
      return;
    }
    order.bill = about.bill;
    const doubt = hasChanged
      ? 'The member changed the cart before the payment arrived.'
      : doubtOf(world, order, phone);
    if (!doubt) return confirmOrder(world, order);
    order.state = 'review';
    order.reviewReason = doubt;
    takeStock(world, order);
    const words = `The money for order ${numberOf(order)} has arrived. We are checking one detail. You do not need to pay again.`;
    notifyMember(world, order, 'Your payment is being checked', words);
  },
  onFailed(world, { about }) {
    const order = orderById(world, about.orderId);
    if (order.state === 'pending_payment') backToCart(world, order);
  },
});

/** Why staff have to check a payment, by the code of the issue that came up after the prompt. */
const DOUBTS: Record<string, string> = {
  stock: 'An item was sold out before the payment arrived.',
  diamonds: 'The member no longer has enough diamonds for the member price.',
  closed: 'The shop closed before the payment arrived.',
};

/** Returns why staff have to check a payment before the shop gets the order, or an empty text. */
function doubtOf(world: World, order: Order, phone: string): string {
  if (phone.endsWith('004')) return 'The M-Pesa name is not the member’s.';
  if (hasLostOffer(world, order))
    return 'A member offer in the order ended before the payment arrived.';
  const doubts = cartIssues(world, order).map(({ code }) => DOUBTS[code]);
  return doubts.find(Boolean) ?? '';
}

function hasLostOffer(world: World, order: Order): boolean {
  const customer = accountById(world, order.userId) as Account;
  return offersOf(world, order).some((offer) => offerProblem(world, customer, offer, order));
}

const offersOf = (world: World, order: Order) =>
  billOf(world, order).lines.flatMap(({ discount, offerId }) =>
    discount > 0 ? (offerById(world, offerId ?? 0) ?? []) : [],
  );

/** Gives a paid order to the shop: takes the diamonds for it, and reserves its items. */
function confirmOrder(world: World, order: Order): void {
  const merchant = merchantOf(world, order);
  const customer = accountById(world, order.userId) as Account;
  let diamonds = 0;
  for (const offer of offersOf(world, order)) {
    // If an offer ended before staff approved the order, the member keeps its price without paying
    // diamonds.
    if (offerProblem(world, customer, offer, order)) continue;
    const key = `order ${order.id} offer ${offer.id}`;
    order.redemptionIds.push(redeemOffer(world, customer, merchant, offer, key).id);
    diamonds += offer.diamonds;
  }
  order.bill = { ...billOf(world, order), diamonds };
  takeStock(world, order);
  order.state = 'paid';
  const body = `${merchant.name} has your order ${numberOf(order)}.`;
  notifyMember(world, order, 'Order confirmed', body);
  notifyShop(world, order, 'New order', `${numberOf(order)} is paid.`);
}

/**
 * Reserves the items of an order, also while staff check the payment. Items that are sold out at
 * that time are reserved when staff approve the order.
 */
function takeStock(world: World, order: Order): void {
  for (const line of order.lines) {
    const item = itemById(world, line.itemId);
    if (item?.stock === undefined) continue;
    const { taken = 0 } = line;
    const units = Math.min(line.qty - taken, item.stock);
    line.taken = taken + units;
    const wasLow = isRunningLow(item);
    item.stock -= units;
    if (wasLow || !isRunningLow(item)) continue;
    const page = `merchant-listing?itemId=${item.id}` as const;
    notifyOwner(
      world,
      merchantOf(world, order),
      page,
      'Running low',
      `${item.name}: ${item.stock} left.`,
    );
  }
}

function returnStock(world: World, order: Order): void {
  for (const { itemId, taken = 0 } of order.lines) {
    const item = itemById(world, itemId);
    if (item?.stock !== undefined) item.stock += taken;
  }
}

export function notifyMember(world: World, order: Order, title: string, body: string): void {
  const { id, userId, updatesOptIn, fulfilment } = order;
  notify(world, userId, 'order', title, body, { url: orderPage(id) });
  const phone = fulfilment.contactPhone || accountById(world, userId)?.phone;
  if (updatesOptIn && phone) send(world, phone, `${title}. ${body}`);
}

export function notifyShop(
  world: World,
  order: Order,
  title: string,
  body: string,
  doneBy?: number,
): void {
  const url = `/merchant-order?orderId=${order.id}`;
  notifyTeam(world, merchantOf(world, order), 'shop_order', title, body, { url, doneBy });
}

/** Sends the payment prompt. While it is pending, another press sends the same prompt again. */
export function payOrder(world: World, order: Order, phone: string): void {
  if (order.state === 'pending_payment' && order.promptId) {
    const prompt = world.state.prompts.find(({ id }) => id === order.promptId);
    if (prompt?.phone === kenyanPhone(phone)) {
      checkStillValid(world, order);
      payment.resendPrompt(world, order.userId, order.promptId);
      return;
    }
    stopPaying(world, order);
    payOrder(world, orderWithItems(world, order), phone);
    return;
  }
  if (order.state !== 'draft') throw new Refusal('not_a_cart', 'This order is already placed.');
  const [issue] = checkoutIssues(world, order);
  if (issue) throw new Refusal(issue.code, issue.message);
  const bill = billOf(world, order);
  const { seen: seenPrice = bill } = order;
  if (bill.total > seenPrice.total || bill.diamonds > seenPrice.diamonds) {
    const message = `The price has changed. You now pay ${priceText(bill)}.`;
    throw new Refusal('price_changed', message);
  }
  const prompt = payment.sendPrompt(world, order.userId, {
    phone,
    amount: bill.total,
    what: `order ${numberOf(order)} at ${merchantOf(world, order).name}`,
    about: { orderId: order.id, bill },
  });
  Object.assign(order, { state: 'pending_payment', promptId: prompt.id, bill });
}

/**
 * Throws if the order can no longer be fulfilled as agreed: its payment would have to be refunded.
 */
function checkStillValid(world: World, order: Order): void {
  const [issue] = cartIssues(world, order);
  if (issue) throw new Refusal(issue.code, issue.message);
  if (!hasLostOffer(world, order)) return;
  const message =
    'A member price in this order has ended. Cancel the payment to see the new price.';
  throw new Refusal('price_changed', message);
}

const priceText = ({ total, diamonds }: Bill): string =>
  `${shillings(total)}${diamonds ? ` and ${diamonds} diamonds` : ''}`;

/** Updates an order with what has happened since the last check, and returns it. */
export function updateOrder(world: World, { id, userId, promptId, steps: { paid } }: Order): Order {
  if (promptId && !paid) payment.check(world, userId, promptId);
  const order = orderById(world, id);
  const { fulfilment, steps } = order;
  // If nobody has the shop's account, its orders are prepared automatically.
  if (merchantOf(world, order).ownerId) return order;
  const msSince = (at = 0) => world.now() - at;
  if (order.state === 'paid' && msSince(steps.paid) >= SHOP_STEP_MS) prepareOrder(world, order);
  else if (order.state === 'preparing' && msSince(steps.preparing) >= SHOP_STEP_MS)
    makeReady(world, order);
  else if (
    order.state === 'ready' &&
    // Members need the code until their time slot is over.
    msSince(Math.max(steps.ready ?? 0, slotEnd(fulfilment))) >= COLLECT_MS
  ) {
    completeOrder(world, order);
  }
  return order;
}

export function stopPaying(world: World, order: Order): void {
  if (order.state !== 'pending_payment' || !order.promptId) {
    throw new Refusal('not_waiting', 'This order is not waiting for a payment.');
  }
  payment.cancel(world, order.userId, order.promptId);
}

function setState(world: World, order: Order, from: OrderState[], to: Step & OrderState): void {
  if (!from.includes(order.state)) {
    throw new Refusal('wrong_state', 'The order has changed since you opened it. Check it again.');
  }
  order.state = to;
  order.steps[to] = world.now();
}

/** Records that the shop will prepare the order. */
export function acceptOrder(world: World, order: Order): void {
  if (order.state !== 'paid' || order.steps.accepted) {
    throw new Refusal('wrong_state', 'The order has changed since you opened it. Check it again.');
  }
  order.steps.accepted = world.now();
  const body = `${merchantOf(world, order).name} has accepted your order ${numberOf(order)}.`;
  notifyMember(world, order, 'Order accepted', body);
}

export function prepareOrder(world: World, order: Order, minutes?: number): void {
  setState(world, order, ['paid'], 'preparing');
  order.steps.accepted ??= world.now();
  if (minutes) order.readyEta = world.now() + minutes * 60_000;
  const eta = order.readyEta
    ? ` Expected ready time: ${kenyanTime(order.readyEta).slice(11)}.`
    : '';
  const body = `The shop has started preparing order ${numberOf(order)}.${eta}`;
  notifyMember(world, order, 'Order being prepared', body);
}

/**
 * The message contains the code, because the person who collects the order may have no account or
 * no data left.
 */
export function makeReady(world: World, order: Order): void {
  setState(world, order, ['preparing'], 'ready');
  const [title, words] =
    order.fulfilment.mode === 'delivery'
      ? ['Order on its way', 'is on its way. Once you have it, give the rider this code:']
      : ['Order ready', 'is ready. Show this code at the counter:'];
  const code = order.code.replace(/^\d{3}/, '$& ');
  notifyMember(world, order, title, `Order ${numberOf(order)} ${words} ${code}`);
}

/**
 * Completes an order if the code is right, which proves that the member has the goods. Only then is
 * the shop paid.
 */
export function handOver(world: World, order: Order, code: string): void {
  if (order.state === 'ready') {
    const message = 'Too many wrong codes. Try again in ten minutes.';
    limitTries(world, `handover ${order.id}`, 5, 10 * 60_000, message);
    if (code.replace(/\s/g, '') !== order.code) {
      throw new Refusal('wrong_code', 'That code does not belong to this order.');
    }
  }
  completeOrder(world, order);
}

function completeOrder(world: World, order: Order): void {
  setState(world, order, ['ready'], 'collected');
  const { fee, sale } = sharesOf(world, order);
  const why = `Order ${numberOf(order)}`;
  moveMoney(world, purseOf(order), `shop ${order.merchantId}`, sale, why);
  moveMoney(world, purseOf(order), 'fees kes', fee, why);
  for (const redemption of redemptionsOf(world, order)) payDiscount(world, redemption);
  notifyMember(world, order, 'Order complete', `You have received order ${numberOf(order)}.`);
}

const redemptionsOf = ({ state }: World, { redemptionIds }: Order) =>
  state.redemptions.made.filter(({ id }) => redemptionIds.includes(id));

/**
 * Returns amounts in cents: Brivano's fee, the shop's part of the payment (`sale`), and everything
 * that the shop earns (`net`), including discounts that its offer balance has paid. All are 0 if
 * the order was cancelled.
 */
export function sharesOf(world: World, order: Order) {
  if (order.state === 'cancelled') return { fee: 0, sale: 0, net: 0 };
  const total = billOf(world, order).total * CENTS;
  const fee = Math.round(total * FEE);
  const sale = total - fee;
  const discounts = redemptionsOf(world, order).map(discountOf);
  return { fee, sale, net: discounts.reduce((sum, one) => sum + one, sale) };
}

export const memberCanCancel = ({ state, toldOf }: Order): boolean =>
  state === 'pending_payment' || state === 'paid' || (state === 'review' && toldOf === 'check');

/** Cancels an order. If it was paid, the refund is due until staff have sent it. */
export function cancelOrder(
  world: World,
  order: Order,
  by: 'member' | 'shop' | 'staff',
  reason: string,
  /** The member of the shop's team who cancelled it. */
  workerId?: number,
): void {
  if (!isRunning(order.state) || (by === 'member' && !memberCanCancel(order))) {
    throw new Refusal('cannot_cancel', 'This order can no longer be cancelled.');
  }
  const previousState = order.state;
  Object.assign(order, {
    state: 'cancelled',
    cancelled: { at: world.now(), by, reason },
  });
  if (previousState === 'pending_payment' && order.promptId) {
    payment.cancel(world, order.userId, order.promptId);
  }
  if (order.steps.paid) order.refund = { amount: billOf(world, order).total };
  order.reviewReason = '';
  returnStock(world, order);
  for (const redemption of redemptionsOf(world, order)) reverseRedemption(world, redemption);
  order.bill = withoutDiamonds(billOf(world, order));
  const sentence = reason.replace(/[^.!?]$/, '$&.');
  const why = {
    member: '',
    shop: ` The shop’s reason: ${quoted(sentence)}`,
    staff: ` ${sentence}`,
  }[by];
  const refundNote = order.refund ? ' Your money is on its way back to your M-Pesa.' : '';
  const body = `Order ${numberOf(order)} is cancelled.${why}${refundNote}`;
  notifyMember(world, order, 'Order cancelled', body);
  // The shop doesn't know about an order until its payment is confirmed.
  if (previousState === 'pending_payment' || previousState === 'review') return;
  // Somebody else in the shop may be packing the order, or delivering it.
  const worker = accountById(world, workerId ?? 0)?.name ?? 'the shop';
  const actor = { member: 'the customer', shop: worker, staff: 'Brivano' }[by];
  const words = `${numberOf(order)} was cancelled by ${actor}.`;
  notifyShop(world, order, 'Order cancelled', words, workerId);
}

const withoutDiamonds = (bill: Bill): Bill => ({
  ...bill,
  diamonds: 0,
  lines: bill.lines.map((line) => ({ ...line, diamonds: 0 })),
});

/** Approves an order after staff have checked its payment. */
export function approveOrder(world: World, order: Order): void {
  if (order.state !== 'review') {
    throw new Refusal('wrong_state', 'This order no longer needs a check.');
  }
  if (slotEnd(order.fulfilment) < world.now()) {
    throw new Refusal(
      'too_late',
      'The pickup or delivery time has passed. Cancel the order and send the money back.',
    );
  }
  const customer = accountById(world, order.userId) as Account;
  const { earned } = balanceOf(world, customer.id);
  const needed = offersOf(world, order)
    .filter((offer) => !offerProblem(world, customer, offer, order))
    .reduce((sum, { diamonds }) => sum + diamonds, 0);
  if (earned < needed) {
    const words = `The member has ${earned} of the ${needed} diamonds for the member price.`;
    throw new Refusal('no_diamonds', words);
  }
  order.reviewReason = '';
  confirmOrder(world, order);
}

/** Records that staff have sent a refund by M-Pesa. Throws if another one was already recorded. */
export function recordRefund(world: World, order: Order, reference: string, staffId: number): void {
  const { refund } = order;
  if (!refund) throw new Refusal('wrong_state', 'No refund is due for this order.');
  const isSameReference = (code?: string) => code?.toUpperCase() === reference.toUpperCase();
  if (refund.at) {
    const actor = accountById(world, refund.by ?? 0)?.name ?? 'A colleague';
    const message = `${actor} recorded this refund on ${kenyanClock(refund.at)}, with the M-Pesa reference ${refund.reference}.`;
    const question = isSameReference(refund.reference)
      ? ''
      : ' Did you send it too? Ask M-Pesa to reverse yours.';
    throw new Refusal('wrong_state', message + question);
  }
  const otherOrder = world.state.orders.find((one) => isSameReference(one.refund?.reference));
  if (otherOrder) {
    const words = `This is the M-Pesa reference of the refund for ${numberOf(otherOrder)}. Each refund has its own.`;
    throw new Refusal('reference_used', words);
  }
  const why = `Refund of ${numberOf(order)}`;
  moveMoney(world, purseOf(order), 'outside kes', refund.amount * CENTS, why);
  Object.assign(refund, { reference, at: world.now(), by: staffId });
  const body = `${shillings(refund.amount)} for order ${numberOf(order)}.`;
  notifyMember(world, order, 'Refund sent', body);
}
