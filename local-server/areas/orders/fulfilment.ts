/*
 * Works out when and how a shop can hand over an order. Opening windows and preparation time
 * combine into the slots of `openDays`, and the other slot checks search that same list, so
 * offering and accepting a slot follow one rule. The rest derives the distance, the delivery fee
 * and the first reason against the chosen way. Nothing here changes an order, but slot results
 * depend on the clock and can differ between two calls.
 */
import { distanceTo, itemById, merchantById } from '@/local-server/areas/shops';
import { windowsOn } from '@/local-server/areas/shops/hours';
import type { Merchant } from '@/local-server/areas/shops/state';
import { kenyanDay, kenyanMidnight } from '@/local-server/kernel/days';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { kenyanDate } from '@/utils/time';
import type { Fulfilment, Order } from './state';

const MINUTE = 60_000;
const USUAL_MINUTES = 60;
/**
 * With 09:20 now and 60 minutes of preparation, goods are ready at 10:20, so a slot ending at
 * 11:00 has 40 minutes left and stays. With 75 minutes only 25 are left, and it drops out.
 */
const LEFT_MS = 30 * MINUTE;

type Goods = Pick<Order, 'merchantId' | 'lines'>;

/**
 * Reads the last five characters of the slot as its end in Kenyan time: 11:00 is 08:00 UTC.
 * Without a date or slot the result is NaN, for which comparisons such as "later than now" are
 * false.
 */
export const slotEnd = ({ date, slot }: Pick<Fulfilment, 'date' | 'slot'>): number =>
  Date.parse(`${date}T${slot.slice(-5)}:00+03:00`);

/** How long the shop needs until the last item is ready. */
function preparationMs(world: World, { prepMinutes }: Merchant, { lines }: Goods): number {
  // A shop's 0 counts as not set and becomes 60 minutes, while an item's own 0 is kept below.
  const usualMinutes = prepMinutes || USUAL_MINUTES;
  const minutes = lines.map(({ itemId }) => itemById(world, itemId)?.prepMinutes ?? usualMinutes);
  // Takes the slowest item, not the sum: 20 and 45 minutes give 45. `Math.max` of nothing would be
  // -Infinity, so an order without lines uses the shop's usual time.
  return Math.max(...(minutes.length > 0 ? minutes : [usualMinutes])) * MINUTE;
}

/** Returns the time slots of the next seven days in which the shop can hand over the order. */
export function openDays(world: World, order: Goods): { date: string; slots: string[] }[] {
  const merchant = merchantById(world, order.merchantId) as Merchant;
  const readyAt = world.now() + preparationMs(world, merchant, order);
  const today = kenyanDay(world.now());
  return [0, 1, 2, 3, 4, 5, 6]
    .map((daysAhead) => {
      const date = kenyanDate(kenyanMidnight(today + daysAhead));
      const slots = windowsOn(merchant.hours, today + daysAhead);
      // The current slot counts too, if enough of it is left to collect the order.
      return { date, slots: slots.filter((slot) => slotEnd({ date, slot }) - readyAt >= LEFT_MS) };
    })
    .filter(({ slots }) => slots.length > 0);
}

export const hasOpenSlot = (world: World, order: Order): boolean =>
  isSlotOpen(world, order, order.fulfilment.date, order.fulfilment.slot);

/**
 * Compares exact strings, so a slot must be spelled as `windowsOn` spells it.
 */
const isSlotOpen = (world: World, order: Goods, date: string, slot: string): boolean =>
  openDays(world, order).some((day) => day.date === date && day.slots.includes(slot));

export const SLOT_GONE = 'That time is no longer available. Choose another one.';

export function checkSlot(world: World, order: Goods, date: string, slot: string): void {
  if (isSlotOpen(world, order, date, slot)) return;
  throw new Refusal('slot_expired', SLOT_GONE);
}

/** "Thu 24 Dec, 09:00–11:00" */
export function slotLabel({ date, slot }: Fulfilment): string {
  if (!date || !slot) return '';
  // Noon in UTC keeps the calendar day as given. `toUTCString` starts with "Thu, 24 Dec", so the
  // comma is cut off below.
  const day = new Date(`${date}T12:00:00Z`).toUTCString();
  const [weekday = '', number, month] = day.split(' ');
  return `${weekday.slice(0, 3)} ${Number(number)} ${month}, ${slot.replace('-', '–')}`;
}

export function distanceOf(merchant: Merchant, { mode, at }: Fulfilment): number | undefined {
  return mode === 'delivery' && at ? distanceTo(at, merchant) : undefined;
}

export function deliveryFeeOf(merchant: Merchant, fulfilment: Fulfilment): number {
  const { delivers, delivery } = merchant;
  if (fulfilment.mode !== 'delivery' || !delivers || delivery.feeMode === 'free') return 0;
  if (delivery.feeMode === 'flat') return Math.round(delivery.flatFee);
  // An unknown distance counts as 0 and leaves just the base fee, until `fulfilmentIssue` asks for
  // the location. A base fee of 100 and 20 per km over 3.4 km give 168.
  const distance = distanceOf(merchant, fulfilment) ?? 0;
  return Math.round(delivery.baseFee + delivery.perKm * distance);
}

/**
 * Returns why the shop can't hand over the order in the chosen way: a code and a text for the
 * member.
 */
export function fulfilmentIssue(
  merchant: Merchant,
  fulfilment: Fulfilment,
  goodsTotal: number,
): [code: string, message: string] | undefined {
  const { delivers, delivery, name } = merchant;
  if (fulfilment.mode === 'pickup') {
    if (merchant.pickup) return undefined;
    return ['no_pickup', `${name} doesn’t offer pickup. Choose delivery.`];
  }
  if (!delivers) return ['no_delivery', `${name} does not deliver. Choose pickup.`];
  if (goodsTotal < delivery.minOrder) {
    return [
      'min_order',
      `${name} delivers orders of KSh ${delivery.minOrder.toLocaleString('en-KE')} or more.`,
    ];
  }
  const isByArea = delivery.areaMode === 'areas';
  if (isByArea && !fulfilment.area) {
    return ['area_missing', 'Choose the area to deliver to.'];
  }
  if (isByArea && !delivery.areas.includes(fulfilment.area)) {
    return ['out_of_area', `${name} does not deliver to that area.`];
  }
  const distance = distanceOf(merchant, fulfilment);
  if (distance === undefined) {
    // A shop that delivers by area at a flat or free rate needs no location. The radius check and
    // the distance fee do.
    const isNeeded = !isByArea || delivery.feeMode === 'distance';
    return isNeeded
      ? ['location_missing', 'Set your location, so that the shop knows how far away you are.']
      : undefined;
  }
  if (!isByArea && distance > delivery.radiusKm) {
    return ['out_of_area', `${name} delivers within ${delivery.radiusKm} km of the shop.`];
  }
  return undefined;
}
