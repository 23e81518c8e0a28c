/*
 * Builds the reply that shows an order to its member, from the stored order and the shop's current
 * data. `orderReply` prices the order with `billOf`, then lets one helper each shape the shop, the
 * lines, the fulfilment, the payment, the timeline and the note about cancelling. The helpers look
 * up what they need in the world and assign nothing to the order. Optional values leave the reply
 * as an empty string, or as a key that is missing, so a client has to accept both.
 */
import { balanceOf } from '@/local-server/areas/diamonds';
import { coverOf, itemById } from '@/local-server/areas/shops';
import { orderableStock } from '@/local-server/areas/shops/listings';
import { publicAddress, publicPhone } from '@/local-server/areas/shops/merchants';
import { extraFields } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';
import type { OrderState } from '@/utils/orderStates';
import { maskedPhone } from '@/utils/phone';
import { toServerTime } from '@/utils/time';
import { billOf, type Issue } from './bill';
import { delayOf } from './due';
import { distanceOf, hasOpenSlot, slotLabel } from './fulfilment';
import { memberCanCancel, merchantOf, numberOf } from './life';
import type { BilledLine, Order, Step } from './state';

/**
 * The `Record` type makes the compiler demand a label for each order state. These are the pickup
 * words, which `labelFor` may replace for a delivery.
 */
const LABELS: Record<OrderState, string> = {
  draft: 'Cart',
  pending_payment: 'Waiting for payment',
  paid: 'Confirmed',
  preparing: 'Being prepared',
  ready: 'Ready for pickup',
  collected: 'Collected',
  cancelled: 'Cancelled',
  review: 'Being checked',
};

/**
 * The timeline follows the order of this array. A step isn't a state: "accepted" exists only here,
 * and the step "paid" reads "Paid" where the state reads "Confirmed".
 */
const STEPS: [Step, string][] = [
  ['paid', 'Paid'],
  ['accepted', 'Accepted by the shop'],
  ['preparing', 'Being prepared'],
  ['ready', 'Ready for pickup'],
  ['collected', 'Collected'],
];

/** Deliveries have other labels for these steps. */
const DELIVERY_LABELS: Record<string, string> = { ready: 'On its way', collected: 'Delivered' };

/**
 * A delivery in "ready" becomes "On its way". For "paid" the delivery labels have no entry, so the
 * lookup gives undefined and the pickup label is used. The state label and the timeline both come
 * through here, so they change together.
 */
export const labelFor = ({ fulfilment }: Order, state: string, pickupLabel: string): string =>
  (fulfilment.mode === 'delivery' && DELIVERY_LABELS[state]) || pickupLabel;

const TERMS =
  'You pay the shop in advance by M-Pesa. You can cancel until the shop starts to prepare the ' +
  'order. We then send the whole amount back to your M-Pesa, and return your diamonds. Only show ' +
  'the code in your order when you have the goods: with it, the shop gets your money.';

/** Returns an order as its member sees it. */
export function orderReply(world: World, order: Order, issues: Issue[] = []) {
  const { state, refund } = order;
  // `lines` is taken out so that `amounts` holds just the sums of the bill. The lines are sent
  // separately, in the shape that `lineReply` gives them.
  const { lines, ...amounts } = billOf(world, order);
  // Includes Gold, like the number in the app's header, although members can't use Gold in shops.
  const { total } = balanceOf(world, order.userId);
  // The diamonds are only taken when the payment is confirmed.
  const isOpen = state === 'draft' || state === 'pending_payment' || state === 'review';
  // With a balance of 100 and an order that uses 30 diamonds, `projected` is 70 while the order is
  // open. Afterwards the balance itself is already 70, so subtracting again would count the
  // diamonds twice. The pickup code is held back as an empty string until the order is ready,
  // because whoever shows it confirms that the goods were received. `refund` counts as due until
  // it has a time.
  return {
    id: order.id,
    number: numberOf(order),
    state,
    state_label: labelFor(order, state, LABELS[state]),
    created_at: toServerTime(order.createdAt),
    merchant: merchantReply(world, order),
    lines: lines.map((line) => lineReply(world, line)),
    amounts,
    balance: { current: total, projected: isOpen ? total - amounts.diamonds : total },
    fulfilment: fulfilmentReply(world, order),
    terms: { accepted: order.termsAccepted, text: TERMS },
    payment: paymentReply(world, order),
    updates_opt_in: order.updatesOptIn,
    pickup_code: state === 'ready' ? order.code : '',
    timeline: timeline(order),
    ...extraFields({ unanswered: delayOf(world, order) === 'answer' }),
    can_cancel: memberCanCancel(order),
    cancel_note: cancelNote(world, order),
    refund: refund && { state: refund.at ? 'refunded' : 'due', amount: refund.amount },
    review_reason: order.reviewReason,
    issues,
  };
}

/** Returns why the shop or staff cancelled the order, or what the member can do about it now. */
function cancelNote(world: World, order: Order): string {
  const { state, cancelled } = order;
  // A cancelled order always returns here, so the advice below is about orders that can still go
  // on. A member who cancelled needs no reason, hence the empty text.
  if (cancelled) {
    const { by, reason } = cancelled;
    return by === 'member' ? '' : `${by === 'shop' ? 'The shop’s' : 'Our'} reason: ${reason}`;
  }
  const delay = delayOf(world, order);
  // These two delays come before the others because here the advice is to cancel, not to call
  // someone.
  if (delay === 'answer' || delay === 'check') {
    const outcome =
      delay === 'answer' ? 'The shop hasn’t answered' : 'We haven’t checked your payment';
    return `${outcome} in time. Cancel the order to get your money back.`;
  }
  // `merchantReply` sends the same phone, so the note suggests a call only if the reply also
  // contains a number.
  const canCall = publicPhone(merchantOf(world, order)) !== '';
  const help = canCall ? 'Call the shop' : 'Contact Brivano support';
  if (delay) {
    // A delivery that is "ready" is on its way, so "waiting for you" would be wrong. It gets the
    // other sentence.
    const isWaiting = state === 'ready' && order.fulfilment.mode === 'pickup';
    const progress = isWaiting ? 'It is waiting for you' : 'You should have this order by now';
    return `${progress}. ${canCall ? 'Call the shop, or contact' : 'Contact'} Brivano support if something is wrong.`;
  }
  // Without a delay, a note is needed only once the shop is at work. A paid order that is still on
  // time gets an empty note.
  if (state !== 'preparing' && state !== 'ready') return '';
  const progress = state === 'ready' ? 'has prepared' : 'is already preparing';
  return `The shop ${progress} this order. ${help} if something is wrong.`;
}

function merchantReply(world: World, order: Order) {
  const merchant = merchantOf(world, order);
  // The coordinates are spread in, so for a shop without pickup the two keys are missing from the
  // reply altogether.
  return {
    id: merchant.id,
    name: merchant.name,
    address_text: publicAddress(merchant),
    phone: publicPhone(merchant),
    ...(merchant.pickup && { latitude: merchant.lat, longitude: merchant.lng }),
    verified: !!merchant.verifiedAt,
    photo_url: coverOf(merchant),
  };
}

function lineReply(world: World, line: BilledLine) {
  // Name, prices and diamonds come from the billed line, but `stock_left` is looked up in the
  // shop's item whenever the reply is built.
  return {
    id: line.id,
    item_id: line.itemId,
    name: line.name,
    unit: line.unit,
    photo_url: line.photo,
    qty: line.qty,
    unit_regular: line.regular,
    unit_discount: line.discount,
    total: line.total,
    offer_id: line.offerId,
    use_offer: line.useOffer,
    diamonds: line.diamonds,
    stock_left: orderableStock(itemById(world, line.itemId)),
    offer_note: line.offerNote,
  };
}

function fulfilmentReply(world: World, order: Order) {
  // If the chosen time has passed, the cart shows none, so that the member chooses again. The order
  // itself keeps it, in case a payment still arrives.
  const isSlotGone = order.state === 'draft' && !hasOpenSlot(world, order);
  // The spread makes a copy, so blanking the date and slot leaves the order untouched. The label
  // below is made from this copy and therefore agrees with the blanked fields.
  const fulfilment = { ...order.fulfilment, ...(isSlotGone && { date: '', slot: '' }) };
  const merchant = merchantOf(world, order);
  const { delivery, delivers } = merchant;
  const label = slotLabel(fulfilment);
  // If the label is empty, the summary is empty too, instead of a lone "Pickup". The delivery
  // terms are added only for a shop that delivers.
  return {
    mode: fulfilment.mode,
    date: fulfilment.date,
    slot: fulfilment.slot,
    label,
    summary: label && `${fulfilment.mode === 'delivery' ? 'Delivery' : 'Pickup'} ${label}`,
    contact_name: fulfilment.contactName,
    contact_phone: fulfilment.contactPhone,
    note: fulfilment.note,
    address: fulfilment.address,
    area: fulfilment.area,
    latitude: fulfilment.at?.lat,
    longitude: fulfilment.at?.lng,
    distance_km: distanceOf(merchant, fulfilment),
    options: {
      available: delivers,
      pickup_available: merchant.pickup,
      ...(delivers && {
        area_mode: delivery.areaMode,
        areas: delivery.areas,
        radius_km: delivery.radiusKm,
        fee_mode: delivery.feeMode,
        flat_fee: delivery.flatFee,
        base_fee: delivery.baseFee,
        per_km: delivery.perKm,
        min_order: delivery.minOrder,
      }),
    },
  };
}

function paymentReply(world: World, { promptId }: Order) {
  // An order points to its latest prompt only, so earlier attempts don't appear. A cart without a
  // prompt gets just the state "none".
  const prompt = world.state.prompts.find(({ id }) => id === promptId);
  if (!prompt) return { state: 'none' };
  const { phone, endedAt } = prompt;
  return {
    state: prompt.state,
    attempt_id: prompt.id,
    phone,
    phone_masked: maskedPhone(phone),
    message: prompt.message,
    receipt: prompt.receipt,
    sent_at: toServerTime(prompt.sentAt),
    paid_at: prompt.state === 'paid' && endedAt ? toServerTime(endedAt) : '',
  };
}

/** Returns the steps that are done, and those still to come unless the order was cancelled. */
export function timeline(order: Order) {
  const { steps, cancelled } = order;
  // Whether a step is done depends on its recorded time, not on the order's state, so a skipped
  // step stays open even if a later one is done.
  const entries = STEPS.map(([key, label]) => {
    const at = steps[key];
    return { key, label: labelFor(order, key, label), done: !!at, at: at ? toServerTime(at) : '' };
  });
  // For a cancelled order the open steps are dropped, which also removes the empty times that
  // would sort first. The sort compares text, so it relies on `toServerTime` writing times whose
  // alphabetical order is their order in time. If the order was cancelled at 10:00 and paid at
  // 10:05, "Cancelled" comes before "Paid".
  if (!cancelled) return entries;
  const end = { key: 'cancelled', label: 'Cancelled', done: true, at: toServerTime(cancelled.at) };
  // A payment can arrive after the order was cancelled.
  return [...entries.filter(({ done }) => done), end].sort((a, b) => a.at.localeCompare(b.at));
}
