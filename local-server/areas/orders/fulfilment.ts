import { DAY, HOUR } from '../../kernel/days';
import { Refusal } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { kilometres } from '../market';
import type { Merchant } from '../market/state';
import type { Fulfilment } from './state';

const SLOTS = ['09:00-11:00', '11:00-13:00', '13:00-15:00', '15:00-17:00', '17:00-19:00'];

/** Kenya is three hours ahead of UTC all year. */
const kenyanDate = (ms: number): string => new Date(ms + 3 * HOUR).toISOString().slice(0, 10);

const startOf = (date: string, slot: string): number =>
  Date.parse(`${date}T${slot.slice(0, 5)}:00+03:00`);

/** The coming week; a shop needs an hour to get an order ready. */
export function openDays(world: World): { date: string; slots: string[] }[] {
  const now = world.now();
  return [0, 1, 2, 3, 4, 5, 6]
    .map((days) => kenyanDate(now + days * DAY))
    .map((date) => ({ date, slots: SLOTS.filter((slot) => startOf(date, slot) > now + HOUR) }))
    .filter(({ slots }) => slots.length > 0);
}

export const isOpen = (world: World, date: string, slot: string): boolean =>
  openDays(world).some((day) => day.date === date && day.slots.includes(slot));

export function checkSlot(world: World, date: string, slot: string): void {
  if (isOpen(world, date, slot)) return;
  throw new Refusal('slot_expired', 'That time is no longer open. Choose another one.');
}

/** "Thu 24 Dec, 09:00–11:00" */
export function slotLabel({ date, slot }: Fulfilment): string {
  if (!date || !slot) return '';
  const day = new Date(`${date}T12:00:00Z`).toUTCString();
  const [weekday = '', number, month] = day.split(' ');
  return `${weekday.slice(0, 3)} ${Number(number)} ${month}, ${slot.replace('-', '–')}`;
}

export function distanceOf(merchant: Merchant, { mode, at }: Fulfilment): number | undefined {
  return mode === 'delivery' && at ? kilometres(at, merchant) : undefined;
}

export function feeOf(merchant: Merchant, fulfilment: Fulfilment): number {
  const { delivers, delivery } = merchant;
  if (fulfilment.mode !== 'delivery' || !delivers || delivery.feeMode === 'free') return 0;
  if (delivery.feeMode === 'flat') return delivery.flatFee;
  const distance = distanceOf(merchant, fulfilment) ?? 0;
  return Math.round(delivery.baseFee + delivery.perKm * distance);
}

/** What keeps the shop from handing over the goods in the chosen way, as code and words. */
export function wayIssue(
  merchant: Merchant,
  fulfilment: Fulfilment,
  goods: number,
): [code: string, message: string] | undefined {
  const { delivers, delivery, name } = merchant;
  if (fulfilment.mode === 'pickup') {
    if (merchant.pickup) return undefined;
    return ['no_pickup', `${name} has no counter. Choose delivery.`];
  }
  if (!delivers) return ['no_delivery', `${name} does not deliver. Choose pickup.`];
  if (goods < delivery.minOrder) {
    return [
      'min_order',
      `${name} delivers orders of KSh ${delivery.minOrder.toLocaleString('en-KE')} or more.`,
    ];
  }
  const byArea = delivery.areaMode === 'areas';
  if (byArea && !fulfilment.area) {
    return ['area_missing', 'Choose the area to deliver to.'];
  }
  if (byArea && !delivery.areas.includes(fulfilment.area)) {
    return ['out_of_area', `${name} does not deliver to that area.`];
  }
  const distance = distanceOf(merchant, fulfilment);
  if (distance === undefined) {
    const isNeeded = !byArea || delivery.feeMode === 'distance';
    return isNeeded
      ? ['location_missing', 'Set your location, so that the shop knows how far it is.']
      : undefined;
  }
  if (!byArea && distance > delivery.radiusKm) {
    return ['out_of_area', `${name} delivers within ${delivery.radiusKm} km of the shop.`];
  }
  return undefined;
}
