import { isOpenDuring } from '@/local-server/areas/shops/hours';
import { publicAddress } from '@/local-server/areas/shops/merchants';
import type { Hours, Merchant } from '@/local-server/areas/shops/state';
import { DAY } from '@/local-server/kernel/days';
import type { World } from '@/local-server/kernel/world';
import { slotEnd, slotLabel } from './fulfilment';
import { memberCanCancel, merchantOf, notifyMember, notifyShop, numberOf } from './life';
import type { Order } from './state';

/** Orders that are overdue, or due at a time when the shop is now closed. */

/** Returns whether an order is paid and the shop still has to hand it over. */
const isOwed = ({ state }: Order): boolean =>
  state === 'paid' || state === 'preparing' || state === 'ready';

/**
 * Returns what is late: staff are still checking the payment, the shop hasn't accepted the order,
 * or it wasn't handed over within a day of its time.
 */
export function delayOf(world: World, order: Order): Order['toldOf'] {
  const lateMs = world.now() - slotEnd(order.fulfilment);
  if (order.state === 'review') return lateMs > 0 ? 'check' : undefined;
  // If nobody has the shop's account, its orders are prepared automatically.
  if (!isOwed(order) || !merchantOf(world, order).ownerId) return undefined;
  if (order.state === 'paid' && !order.steps.accepted) return lateMs > 0 ? 'answer' : undefined;
  return lateMs > DAY ? 'handover' : undefined;
}

/** Tells the member once about each delay, and also the shop if it has to do something. */
export function notifyOfDelays(world: World): void {
  for (const order of world.state.orders) {
    const delay = delayOf(world, order);
    if (!delay || order.toldOf === delay) continue;
    order.toldOf = delay;
    const [number, { name }] = [numberOf(order), merchantOf(world, order)];
    if (delay === 'check') {
      const words = `We are still checking your payment for order ${number}, but its pickup or delivery time has passed. You can cancel the order to get your money back.`;
      notifyMember(world, order, 'Order not confirmed', words);
    } else if (delay === 'answer') {
      const words = `${name} has not accepted order ${number} in time. Cancel it to get your money back.`;
      notifyMember(world, order, 'No answer from the shop', words);
      const shopWords = `Order ${number} is overdue. Choose “Can’t fulfil”, so that the customer gets the money back.`;
      notifyShop(world, order, 'Order not answered', shopWords);
    } else {
      const words = `Order ${number} was never handed over. Ask ${name}, or contact Brivano support.`;
      notifyMember(world, order, 'Order still open', words);
      const shopWords = `${number} was never handed over. If nobody was there to take it, choose “Can’t fulfil”. For help, contact Brivano support.`;
      notifyShop(world, order, 'Order still open', shopWords);
    }
  }
}

const isClosedFor = ({ date, slot }: Order['fulfilment'], hours: Hours): boolean =>
  date !== '' && !isOpenDuring(hours, Date.parse(date) / DAY, slot);

/** Returns orders that are due while the shop is closed, because its hours have changed since. */
export const dueWhileClosed = (world: World, merchant: Merchant): Order[] =>
  world.state.orders.filter(
    (order) =>
      order.merchantId === merchant.id &&
      isOwed(order) &&
      slotEnd(order.fulfilment) > world.now() &&
      isClosedFor(order.fulfilment, merchant.hours),
  );

/** Notifies customers who would otherwise go to the shop's old address. */
export function notifyOfAddress(world: World, merchant: Merchant, oldAddress: string): void {
  const address = publicAddress(merchant);
  if (address === oldAddress) return;
  for (const order of world.state.orders) {
    if (order.merchantId !== merchant.id || !isOwed(order)) continue;
    if (order.fulfilment.mode !== 'pickup') continue;
    const words = `Collect order ${numberOf(order)} from ${merchant.name} at its new address: ${address}.`;
    notifyMember(world, order, 'The shop has a new address', words);
  }
}

/** Notifies customers if the shop is now closed at the time when their order is due. */
export function notifyOfHours(world: World, merchant: Merchant, oldHours: Hours): void {
  for (const order of dueWhileClosed(world, merchant)) {
    if (isClosedFor(order.fulfilment, oldHours)) continue;
    const problem = `${merchant.name} is now closed when order ${numberOf(order)} is due (${slotLabel(order.fulfilment)}).`;
    const advice = memberCanCancel(order)
      ? 'Agree on another time with the shop, or cancel it to get your money back.'
      : 'Ask the shop when you can get it.';
    notifyMember(world, order, 'The shop has new hours', `${problem} ${advice}`);
  }
}
