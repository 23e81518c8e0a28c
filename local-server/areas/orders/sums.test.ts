/** @jest-environment node */

import { balanceOf } from '@/local-server/areas/diamonds';
import { balance } from '@/local-server/areas/money';
import { Refusal } from '@/local-server/kernel/routes';
import { dice, quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { approveOrder, cancelOrder, handOver, makeReady, prepareOrder, recordRefund } from './life';
import type { Order } from './state';

const MEMBERS = [11, 12, 14];
const SHOP = 5;
const STEPS = 500;
/**
 * The last digits decide what M-Pesa does: pay, cancel, not answer, pay with a check by staff, or
 * pay late.
 */
const PHONES = ['678', '678', '678', '001', '002', '004', '005'].map((end) => `0712345${end}`);

// Plays 500 random turns of three members, the shop and staff, and compares the books after each
// one. The checks don't depend on which turn was played, so a mistake shows up right after the
// step that caused it.
test('whatever happens to orders, no shilling, diamond or item is lost or counted twice', () => {
  const roll = dice(2);
  const { world, ask, pass } = quietWorld();
  const { market } = world.state;
  const goods = market.items.filter(({ merchantId }) => merchantId === SHOP);
  // A known start for each item: the stock check below expects stock and reserved items to add up
  // to 40 again.
  for (const item of goods) item.stock = 40;
  // Without an end, no offer runs out halfway through the test.
  for (const offer of market.offers) delete offer.endsAt;
  const orders = () => world.state.orders.filter(({ merchantId }) => merchantId === SHOP);
  const call = (userId: number, path: string, params: object) =>
    ask(userId, `/api/v1/community/orders${path}`, params);

  function checkOut(userId: number, order_id: number): void {
    // Skips the first day. If no other day is left, the requests go out without a date and slot.
    // Their replies aren't checked, because a refusal is a normal result of a random turn.
    const [day] = records(call(userId, '/slots', { order_id }).days).slice(1);
    const slot = (day?.slots as string[] | undefined)?.[0];
    const choice = { mode: 'pickup', date: day?.date, slot, contact_name: 'Amina' };
    call(userId, '/fulfilment', { order_id, ...choice });
    call(userId, '/review', { order_id, accept_terms: true });
    // Three of the seven entries are the number that pays, so that enough orders get past the
    // payment.
    call(userId, '/pay', { order_id, phone: PHONES[roll(PHONES.length)] });
  }

  /** Does what the shop or staff do next. Sometimes they cancel the order. */
  function advanceOrder(order: Order): void {
    // Names the next action for a state. A state without an entry, such as a cart, finds nothing,
    // and the optional call then does nothing.
    const staff = { paid: prepareOrder, preparing: makeReady, review: approveOrder } as const;
    if (roll(5) === 0) cancelOrder(world, order, 'staff', '');
    else if (order.state === 'ready') handOver(world, order, order.code);
    else if (order.refund) recordRefund(world, order, 'SBX1', 13);
    else staff[order.state as keyof typeof staff]?.(world, order);
  }

  // Adds the diamonds spent in confirmed redemptions to those that members still have. If 30 of
  // 100 are spent, 70 + 30 is still 100, so the sum must never change.
  const diamonds = () => {
    const { made } = world.state.redemptions;
    const confirmedRedemptions = made.filter(({ state }) => state === 'confirmed');
    return (
      MEMBERS.reduce((sum, id) => sum + balanceOf(world, id).earned, 0) +
      confirmedRedemptions.reduce((sum, redemption) => sum + redemption.diamonds, 0)
    );
  };
  const before = diamonds();
  const endStates = new Set<string>();

  for (let step = 0; step < STEPS; step += 1) {
    const userId = MEMBERS[roll(MEMBERS.length)] as number;
    const ownOrders = orders().filter((order) => order.userId === userId);
    // Picks one of the member's latest four orders. Without any orders this is undefined, and the
    // turn adds to the cart instead.
    const order = ownOrders.at(-1 - roll(Math.min(4, ownOrders.length)));
    const order_id = order?.id ?? 0;
    const turn = roll(10);
    if (turn < 3 || !order) {
      call(userId, '/cart/add', { item_id: goods[roll(goods.length)]?.id, qty: 1 + roll(3) });
    } else if (turn < 5) checkOut(userId, order_id);
    else if (turn < 6) call(userId, ['/cancel', '/cancel-payment'][roll(2)] ?? '', { order_id });
    else if (turn < 7) expect(call(userId, '', { tab: 'active' }).error).toBeUndefined();
    else if (turn < 9) {
      try {
        advanceOrder(order);
      } catch (refusal) {
        // A refusal just means that the action doesn't suit the order's state. Any other error
        // must fail the test.
        if (!(refusal instanceof Refusal)) throw refusal;
      }
    } else pass(roll(100_000));

    for (const { id, state, steps, refund, bill } of orders()) {
      const paidPrompts = world.state.prompts.filter(
        ({ kind, about, ...prompt }) =>
          kind === 'order' && prompt.state === 'paid' && record(about).orderId === id,
      );
      // A paid order has exactly one paid prompt, for the total of its bill, and an unpaid order
      // has none. A second payment would make the list too long.
      expect(paidPrompts.map(({ amount }) => amount)).toEqual(steps.paid ? [bill?.total] : []);
      const isGone = state === 'collected' || refund?.at;
      // The money for an order is held under its own name, in hundredths: a payment of 390 shows
      // as 39000. It is back at 0 once the shop has been paid or the member refunded.
      expect(balance(world, `order ${id}`)).toBe(isGone ? 0 : (paidPrompts[0]?.amount ?? 0) * 100);
      if (isGone) endStates.add(state);
    }
    for (const { id, stock } of goods) {
      const soldLines = orders()
        .filter(({ state }) => state !== 'cancelled')
        .flatMap(({ lines }) => lines)
        .filter(({ itemId }) => itemId === id);
      // If 3 pieces are reserved, 37 must be left. Cancelled orders are left out, so their items
      // have to be back in stock.
      expect(soldLines.reduce((sum, line) => sum + (line.taken ?? 0), stock ?? 0)).toBe(40);
    }
    expect(diamonds()).toBe(before);
  }
  // Proves that the run reached both handovers and refunds. Otherwise the checks above could pass
  // without testing either.
  expect([...endStates].sort()).toEqual(['cancelled', 'collected']);
});
