import { DAY } from '../../kernel/days';
import type { World } from '../../kernel/world';
import { isOpenDuring } from '../market/hours';
import { shownAddress } from '../market/merchants';
import type { Hours, Merchant } from '../market/state';
import { endOf, slotLabel } from './fulfilment';
import { memberCanCancel, merchantOf, numberOf, tell, tellShop } from './life';
import type { Order } from './state';

/** Orders whose chosen time is over, or has become one at which nobody is there. */

/** Paid for, and with the shop. */
const isOwed = ({ state }: Order): boolean =>
  state === 'paid' || state === 'preparing' || state === 'ready';

/**
 * What is wrong with an order by now: staff still check its payment, no answer from its shop, or no
 * handover a day later.
 */
export function delayOf(world: World, order: Order): Order['toldOf'] {
  const since = world.now() - endOf(order.fulfilment);
  if (order.state === 'review') return since > 0 ? 'check' : undefined;
  // Where nobody has the shop's account, its work is done by itself.
  if (!isOwed(order) || !merchantOf(world, order).ownerId) return undefined;
  if (order.state === 'paid' && !order.steps.accepted) return since > 0 ? 'answer' : undefined;
  return since > DAY ? 'handover' : undefined;
}

/** Both sides hear of it once. */
export function tellOfDelays(world: World): void {
  for (const order of world.state.orders) {
    const delay = delayOf(world, order);
    if (!delay || order.toldOf === delay) continue;
    order.toldOf = delay;
    const [number, { name }] = [numberOf(order), merchantOf(world, order)];
    if (delay === 'check') {
      const words = `We are still checking your payment for order ${number}, but its pickup or delivery time has passed. You can cancel the order to get your money back.`;
      tell(world, order, 'Order not confirmed', words);
    } else if (delay === 'answer') {
      const words = `${name} has not accepted order ${number} in time. Cancel it to get your money back.`;
      tell(world, order, 'No answer from the shop', words);
      const asked = `Order ${number} is overdue. Accept it, or choose “Can’t fulfil”.`;
      tellShop(world, order, 'Order not answered', asked);
    } else {
      const words = `Order ${number} was never handed over. Ask ${name}, or contact Brivano support.`;
      tell(world, order, 'Order still open', words);
      const asked = `${number} was never handed over. If nobody was there to take it, choose “Can’t fulfil”. For help, contact Brivano support.`;
      tellShop(world, order, 'Order still open', asked);
    }
  }
}

const isClosedFor = ({ date, slot }: Order['fulfilment'], hours: Hours): boolean =>
  date !== '' && !isOpenDuring(hours, Date.parse(date) / DAY, slot);

/** What is due while the shop is closed: its hours have changed since it was ordered. */
export const dueWhileClosed = (world: World, merchant: Merchant): Order[] =>
  world.state.orders.filter(
    (order) =>
      order.merchantId === merchant.id &&
      isOwed(order) &&
      endOf(order.fulfilment) > world.now() &&
      isClosedFor(order.fulfilment, merchant.hours),
  );

/** Customers who would now come to where the shop was. */
export function tellOfPlace(world: World, merchant: Merchant, before: string): void {
  const address = shownAddress(merchant);
  if (address === before) return;
  for (const order of world.state.orders) {
    if (order.merchantId !== merchant.id || !isOwed(order)) continue;
    if (order.fulfilment.mode !== 'pickup') continue;
    const words = `Collect order ${numberOf(order)} from ${merchant.name} there: ${address}.`;
    tell(world, order, 'The shop has a new address', words);
  }
}

/** Customers who would now come to a closed shop. */
export function tellOfHours(world: World, merchant: Merchant, before: Hours): void {
  for (const order of dueWhileClosed(world, merchant)) {
    if (isClosedFor(order.fulfilment, before)) continue;
    const due = `${merchant.name} is now closed when order ${numberOf(order)} is due (${slotLabel(order.fulfilment)}).`;
    const way = memberCanCancel(order)
      ? 'Agree on another time with the shop, or cancel it to get your money back.'
      : 'Ask the shop when you can have it.';
    tell(world, order, 'The shop has new hours', `${due} ${way}`);
  }
}
