/** @jest-environment node */

import { addDiamonds, balanceOf, takeDiamonds } from '@/local-server/areas/diamonds';
import { balance } from '@/local-server/areas/money';
import { itemById, merchantById } from '@/local-server/areas/shops';
import { changePool, poolOf } from '@/local-server/areas/shops/pool';
import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records, type Wire } from '@/utils/json';
import { slotEnd } from './fulfilment';
import {
  approveOrder,
  cancelOrder,
  handOver,
  makeReady,
  orderById,
  prepareOrder,
  recordRefund,
  updateOrder,
} from './life';
import type { Order } from './state';

/**
 * The helpers below read and change this account directly, so it has to be the one behind the
 * default client `member`. Otherwise the before and after balances would belong to somebody else.
 */
const MEMBER = 11;
const STAFF = 13;
/** Ribs cost KSh 1,100, or 250 less with 35 diamonds. */
const [SHOP, RIBS, RIBS_DIAMONDS] = [5, 501, 35];

/**
 * The tests share this server object. `pass` moves its clock forward by milliseconds, and
 * `printed` collects its output, including SMS texts.
 */
const { server, pass, printed, member, friend } = newServer('member', 'friend');

/**
 * Requests go out as `member` unless a test passes another client, which is how the ownership test
 * acts as `friend`.
 */
const call = async (path: string, params: object, ask = member): Promise<Wire> =>
  ask(`/api/v1/community/orders${path}`, params);

/** Makes a cart that only has to be paid for. */
async function fillCart(qty = 2): Promise<number> {
  // Adding goes into the draft cart that the member already has at this shop. A test that put ribs
  // or another item there first therefore ends up with the combined quantities, not with `qty`
  // alone.
  const cart = record((await call('/cart/add', { item_id: RIBS, qty })).order);
  const order_id = cart.id as number;
  // `slice(1)` skips the first day on offer, so the order gets the first slot of the second listed
  // day.
  const [day] = records((await call('/slots', { order_id })).days).slice(1);
  const slot = (day?.slots as string[] | undefined)?.[0];
  const contact = { contact_name: 'Amina', contact_phone: '0712 345 678', note: '' };
  const choice = { mode: 'pickup', date: day?.date, slot, ...contact };
  const slotReply = await call('/fulfilment', { order_id, ...choice });
  // Acceptance of the terms must be the one thing left here. If the slot or the contact were
  // refused, the helper would fail at this point rather than later in a test about something else.
  expect(records(record(slotReply.order).issues).map(({ code }) => code)).toEqual(['terms']);
  const reviewReply = await call('/review', { order_id, accept_terms: true });
  expect(record(reviewReply.order).issues).toEqual([]);
  return order_id;
}

/**
 * The phone number decides how the payment ends, so the returned order is not necessarily paid.
 * The default number pays, while 0712345004 leaves the order in review.
 */
async function placeOrder(phone = '0712345678'): Promise<Order> {
  const order_id = await fillCart();
  await call('/pay', { order_id, phone, updates_opt_in: true });
  // Paying only sends the prompt. These two polls run one after the other, and after them the
  // tests expect the payment to have a result.
  for (const check of [false, true]) await call('/status', { order_id, check });
  return orderById(server.world, order_id);
}

/**
 * Counts earned diamonds and leaves out Gold, because shops do not accept bonus diamonds.
 */
const diamonds = () => balanceOf(server.world, MEMBER).earned;
/**
 * Ledger amounts are in cents while bills are in shillings, so a bill of 1,950 appears here as
 * 195,000.
 */
const centsIn = (name: `order ${number}` | `shop ${number}` | 'fees kes') =>
  balance(server.world, name);

test('the balance in an order is the one that members know, with Gold', async () => {
  // The gift goes into the promo bucket, so `total` is now at least 60 higher than the earned
  // diamonds. An order that showed earned diamonds alone would fail the comparison below.
  addDiamonds(server.world, MEMBER, 60, 'Gift', { bucket: 'promo' });
  const { total } = balanceOf(server.world, MEMBER);
  const order_id = await fillCart();
  const shownBalance = async () => record((await call('/get', { order_id })).order).balance;
  const leftDiamonds = total - RIBS_DIAMONDS;
  expect(await shownBalance()).toEqual({ current: total, projected: leftDiamonds });
  await call('/pay', { order_id, phone: '0712345678', updates_opt_in: true });
  for (const check of [false, true]) await call('/status', { order_id, check });
  // Once the 35 diamonds are really taken, the projection must not subtract them a second time, so
  // both numbers are equal.
  expect(await shownBalance()).toEqual({ current: leftDiamonds, projected: leftDiamonds });
});

test("the shop is paid only when it enters the code of the member's order", async () => {
  const before = diamonds();
  const order = await placeOrder();
  const { world } = server;
  // The member price applies to one of the two.
  expect(order).toMatchObject({ state: 'paid', bill: { total: 2 * 1_100 - 250, saving: 250 } });
  // The whole payment is held under the order itself until handover: 2 × 1,100 − 250 = 1,950
  // shillings.
  expect(centsIn(`order ${order.id}`)).toBe(195_000);
  expect(diamonds()).toBe(before - RIBS_DIAMONDS);

  // The order has to go through preparing and ready before it can be handed over, and the member's
  // pickup code is checked once it is ready.
  prepareOrder(world, order, 20);
  makeReady(world, order);
  const reply = record((await call('/get', { order_id: order.id })).order);
  expect(reply.pickup_code).toMatch(/^\d{6}$/);
  // Adding one always gives a different code, and the modulo and padding keep it at six digits:
  // 999999 becomes 000000, and 000041 becomes 000042.
  const wrongCode = String((Number(order.code) + 1) % 1_000_000).padStart(6, '0');
  expect(() => handOver(world, order, wrongCode)).toThrow('does not belong');
  // Both balances are read just before the handover, so the differences below contain nothing but
  // what this order pays out.
  const [shop, fees] = [centsIn(`shop ${SHOP}`), centsIn('fees kes')];
  // Amina, who collects the order, only has the SMS.
  const [code = ''] = printed.at(-1)?.match(/\d{3} \d{3}$/) ?? [];
  // The code from the SMS has a space in the middle, as in "123 456", so this also shows that
  // `handOver` accepts it as people read it. The SMS must be the last line printed.
  handOver(world, order, code);
  expect(centsIn(`order ${order.id}`)).toBe(0);
  // The 35 diamonds from the offer balance are worth KSh 45.50, which the shop earns too.
  expect(centsIn(`shop ${SHOP}`) - shop).toBe(185_250 + 4_550);
  // The fee is 5% of the 195,000 cents held. The remaining 185,250 go to the shop, which leaves
  // the order at zero.
  expect(centsIn('fees kes') - fees).toBe(9_750);
  // Even the right code fails the second time, so the shop cannot be paid twice for one order.
  expect(() => handOver(world, order, order.code)).toThrow('has changed since you opened it');
});

test('members get SMS updates only if they want them, and the owner is told when an item runs low', async () => {
  // The first order takes two and leaves 6, which is above the limit of 5. The second takes one
  // and leaves exactly 5, so reaching the limit is enough for a notice.
  Object.assign(itemById(server.world, RIBS) ?? {}, { stock: 8, lowStock: 5 });
  // The notice about low stock is meant for the owner, so the shop is given one here.
  Object.assign(merchantById(server.world, SHOP) ?? {}, { ownerId: 14 });
  const lowNotices = () =>
    server.world.state.notifications.list.filter(({ title }) => title === 'Running low');
  await placeOrder();
  expect(printed.join()).toMatch(/SMS to \+254712345678: Order confirmed\./);
  expect(lowNotices()).toEqual([]);
  // Emptying the array in place keeps the server and the test on the same array, and the next
  // check then sees the second order's output alone.
  printed.length = 0;
  const order_id = await fillCart(1);
  await call('/pay', { order_id, phone: '0712345678', updates_opt_in: false });
  for (const check of [false, true]) await call('/status', { order_id, check });
  expect(printed.join()).not.toContain('Order confirmed');
  expect(lowNotices()).toMatchObject([{ url: `/merchant-listing?itemId=${RIBS}` }]);
});

test('cancelling an order returns the diamonds at once, and the money when staff have sent it', async () => {
  const before = diamonds();
  const { id } = await placeOrder();
  const reply = record((await call('/cancel', { order_id: id })).order);
  expect(reply).toMatchObject({ state: 'cancelled', refund: { state: 'due', amount: 1_950 } });
  // The diamonds are back while the refund is still due, so they do not wait for staff.
  expect(diamonds()).toBe(before);
  const order = orderById(server.world, id);
  // Recording the transfer is what takes the money out of the order's balance. The reference must
  // then block a second recording, or the refund would be booked twice.
  recordRefund(server.world, order, 'SBX1', STAFF);
  expect(centsIn(`order ${id}`)).toBe(0);
  expect(() => recordRefund(server.world, order, 'SBX1', STAFF)).toThrow('SBX1.');
});

test('after a failed payment, the items move to the newer cart, and its terms must be accepted again', async () => {
  const oldId = await fillCart();
  // With this number the payment fails, but not before the status calls further down. Until then
  // the old order keeps its ribs, and the next item starts a separate cart.
  await call('/pay', { order_id: oldId, phone: '0712345001', updates_opt_in: false });
  await call('/cart/add', { item_id: 502 });
  const order_id = await fillCart(1);
  // Polling the old order brings in the failure and releases its items. Its two ribs join the one
  // in the newer cart, which makes three.
  for (const _ of [1, 2]) await call('/status', { order_id: oldId });
  const mergedCart = {
    id: order_id,
    state: 'draft',
    payment: { message: 'The payment was cancelled on the phone.' },
    lines: [
      { item_id: 502, qty: 1 },
      { item_id: RIBS, qty: 3 },
    ],
    issues: [{ code: 'terms' }],
  };
  // A page that still shows the old order gets the newer cart too.
  for (const id of [order_id, oldId]) {
    expect(await call('/review', { order_id: id })).toMatchObject({ order: mergedCart });
  }
  // The merged order must not remain as a second cart for the same shop.
  const { carts } = await call('/carts', {});
  expect(records(carts).filter(({ merchant_id }) => merchant_id === SHOP)).toHaveLength(1);
});

test('another phone is not asked to pay for more than the member agreed to', async () => {
  const order_id = await fillCart();
  await call('/pay', { order_id, phone: '0712345678' });
  // The first prompt is still open, so this item is not part of what the member agreed to pay.
  await call('/cart/add', { item_id: 502 });
  // A different phone needs a new prompt, and by now the order holds both items. The acceptance
  // covered the ribs alone, so the call is refused until the terms are accepted again.
  const otherReply = await call('/pay', { order_id, phone: '0722345678' });
  expect(otherReply).toMatchObject({ error: 'terms', order: { lines: { length: 2 } } });
});

test('a second press sends the same prompt again, and cancelling the order keeps the new cart', async () => {
  const order_id = await fillCart();
  const payParams = { order_id, phone: '0712 345 678', updates_opt_in: true };
  const firstOrder = record((await call('/pay', payParams)).order);
  const secondOrder = record((await call('/pay', payParams)).order);
  // The same attempt id shows that the second press did not start another payment.
  expect(record(secondOrder.payment).attempt_id).toBe(record(firstOrder.payment).attempt_id);
  await call('/cart/add', { item_id: 502 });
  const cancelledOrder = record((await call('/cancel', { order_id })).order);
  expect(cancelledOrder).toMatchObject({ state: 'cancelled', amounts: { total: 1_950 } });
  // No money had arrived when the order was cancelled, so there is nothing to refund.
  expect(cancelledOrder.refund).toBeUndefined();
  const cart = record((await call('/cart', { merchant_id: SHOP })).order);
  expect(cart.lines).toMatchObject([{ item_id: 502 }]);
});

// Each row breaks one condition after the first prompt was sent. In the diamonds row, a balance of
// 100 would lose 100 − 35 + 6 = 71, leaving 29, which is 6 short of the 35 needed. The last row
// empties the shop's offer balance by subtracting all of it.
test.each<[what: string, happen: () => void, message: RegExp]>([
  [
    'an item is sold out',
    () => Object.assign(itemById(server.world, RIBS) ?? {}, { stock: 0 }),
    /sold out/,
  ],
  [
    'the shop has closed',
    () => Object.assign(merchantById(server.world, SHOP) ?? {}, { state: 'suspended' }),
    /no orders right now/,
  ],
  [
    'the member has too few diamonds',
    () => void takeDiamonds(server.world, MEMBER, diamonds() - RIBS_DIAMONDS + 6, 'Sent'),
    /6 more earned diamonds .* You can’t use Gold \(bonus diamonds\) in shops/,
  ],
  [
    'a member price has ended',
    () =>
      changePool(server.world, SHOP, { kind: 'redemption', diamonds: -poolOf(server.world, SHOP) }),
    /member price in this order has ended/,
  ],
])('the prompt is not sent again if %s', async (_, makeProblem, message) => {
  const order_id = await fillCart();
  const payParams = { order_id, phone: '0712 345 002', updates_opt_in: true };
  await call('/pay', payParams);
  // Counting the printed lines before the second press makes it possible to prove that no further
  // prompt went out.
  const lineCount = printed.length;
  makeProblem();
  const refusal = await call('/pay', payParams);
  // The order stays pending rather than returning to a draft, because the first prompt is still
  // open on the phone.
  expect(refusal).toMatchObject({ success: false, order: { state: 'pending_payment' } });
  expect(refusal.message).toMatch(message);
  expect(printed).toHaveLength(lineCount);
});

test('a payment for an order that has changed waits for staff, who can approve it', async () => {
  // `Object.assign` returns the item itself, so `ribs.stock` keeps showing the live stock
  // throughout the test.
  const ribs = Object.assign(itemById(server.world, RIBS) ?? {}, { stock: 3 });
  const order_id = await fillCart();
  await call('/pay', { order_id, phone: '0712345678', updates_opt_in: true });
  // The diamonds disappear between the prompt and the payment, so the money arrives for an order
  // that can no longer be completed as agreed.
  takeDiamonds(server.world, MEMBER, diamonds(), 'Spent elsewhere');
  await call('/status', { order_id });
  const reply = record((await call('/status', { order_id })).order);
  expect(reply).toMatchObject({ state: 'review', can_cancel: false });
  expect(reply.review_reason).toMatch('diamonds');
  // Nobody else can buy them in the meantime.
  expect(ribs.stock).toBe(1);
  const order = orderById(server.world, order_id);
  const approve = () => approveOrder(server.world, order);
  // A refused approval must leave the order in review with its reason, so that staff can try again
  // once the member has enough diamonds.
  expect(approve).toThrow(`The member has 0 of the ${RIBS_DIAMONDS} diamonds`);
  expect(order).toMatchObject({ state: 'review', reviewReason: expect.stringMatching('diamonds') });
  addDiamonds(server.world, MEMBER, RIBS_DIAMONDS, 'Earned');
  approve();
  expect(order).toMatchObject({ state: 'paid', bill: { total: 1_950, diamonds: RIBS_DIAMONDS } });
  expect(diamonds()).toBe(0);
  // The two ribs were already set aside while the order was in review, so approval must not deduct
  // them again. Cancelling then puts them back: 1 + 2 = 3.
  expect(ribs.stock).toBe(1);
  cancelOrder(server.world, order, 'staff', 'Test');
  expect(order.refund?.amount).toBe(1_950);
  expect(ribs.stock).toBe(3);
});

test('a member price can only be used once, even while staff are checking the payment', async () => {
  const { world } = server;
  // This phone number belongs to somebody else.
  const order = await placeOrder('0712345004');
  expect(order).toMatchObject({ state: 'review', bill: { saving: 250 } });
  const [{ offerId = 0 } = {}] = order.bill?.lines ?? [];
  const { counterCode } = merchantById(world, SHOP) ?? {};
  // Redeeming at the counter needs a token from scanning the shop's code. With a valid token, the
  // refusal below comes from the offer already being used by the order in review.
  const { scan_token } = await member('/api/v1/community/scan', { qr_payload: counterCode });
  const redeemParams = { offer_id: offerId, idempotency_key: 'k', scan_token };
  expect(await member('/api/v1/community/redeem', redeemParams)).toMatchObject({
    success: false,
    error: 'already_redeemed',
  });
  // The second order still goes through, but at the regular price for both ribs.
  expect(await placeOrder()).toMatchObject({ state: 'paid', bill: { saving: 0 } });
  const before = diamonds();
  approveOrder(world, order);
  // Diamonds are not taken while an order is in review. Approval takes them, so the balance falls
  // by 35 here.
  expect(diamonds()).toBe(before - RIBS_DIAMONDS);
});

describe('a payment that is approved after the member gave up', () => {
  // Sends a prompt that is approved late, gives up through `path`, lets `meanwhile` change things,
  // and then lets a minute pass so that the payment arrives. The returned reply is how the member
  // sees the order afterwards.
  async function payAfter(path: string, meanwhile?: () => Promise<unknown>) {
    const order_id = await fillCart();
    await call('/pay', { order_id, phone: '0712345005', updates_opt_in: true });
    await call(path, { order_id });
    await meanwhile?.();
    await pass(60_000);
    const reply = record((await call('/get', { order_id })).order);
    // Another check takes no more money.
    await call('/status', { order_id, check: true });
    // The full amount stays on the order whether it was placed, sent to review or cancelled,
    // because even a refund that is due has not been sent yet.
    expect(centsIn(`order ${order_id}`)).toBe(195_000);
    return reply;
  }

  test('places the order if the cart has not changed', async () => {
    const before = diamonds();
    expect(await payAfter('/cancel-payment')).toMatchObject({ state: 'paid' });
    expect(diamonds()).toBe(before - RIBS_DIAMONDS);
  });

  test('places the order for the chosen time, even if a cart could no longer have that time', async () => {
    const reply = await payAfter('/cancel-payment', async () => {
      // A preparation time of a week (7 × 24 × 60 = 10,080 minutes) makes the chosen slot too
      // early for a cart, which therefore loses its date and slot.
      Object.assign(itemById(server.world, RIBS) ?? {}, { prepMinutes: 7 * 24 * 60 });
      const { order } = await call('/cart', { merchant_id: SHOP });
      expect(order).toMatchObject({ fulfilment: { date: '', slot: '' } });
    });
    const time = { label: expect.stringMatching(/\d\d:\d\d–\d\d:\d\d$/) };
    expect(reply).toMatchObject({ state: 'paid', fulfilment: time });
  });

  test('waits for staff if the cart has changed, and leaves the new items in a cart', async () => {
    const reply = await payAfter('/cancel-payment', () => call('/cart/add', { item_id: 502 }));
    // The order in review contains what the prompt asked for, not what the cart held when the
    // payment arrived.
    expect(reply).toMatchObject({ state: 'review', lines: [{ item_id: RIBS, qty: 2 }] });
    // No open page tells the member where the money is, so a notification does.
    const { notifications } = await member('/api/v1/community/notifications', {});
    expect(records(notifications)[0]).toMatchObject({ title: 'Your payment is being checked' });
    const cart = record((await call('/cart', { merchant_id: SHOP })).order);
    expect(cart).toMatchObject({ state: 'draft', lines: [{ item_id: 502 }] });
  });

  // Jest spreads each row into arguments, so the extra brackets are needed to pass the phone
  // numbers as one array.
  test.each([[['0712345005']], [['0712345005', '0722345002']]])(
    'waits for staff if the items are now in another cart, and removes them from it: %j',
    async (phones) => {
      const oldId = await fillCart();
      for (const phone of phones) await call('/pay', { order_id: oldId, phone });
      await call('/cart/add', { item_id: 502 });
      await call('/cancel-payment', { order_id: oldId });
      const cart = async () => record((await call('/cart', { merchant_id: SHOP })).order);
      // Giving up moves the ribs into the newer cart beside the other item. The late payment must
      // take them out again, or the member could pay for them twice.
      expect(await cart()).toMatchObject({ lines: { length: 2 } });
      await pass(60_000);
      expect(await cart()).toMatchObject({ lines: [{ item_id: 502 }], payment: { state: 'none' } });
      expect(await call('/get', { order_id: oldId })).toMatchObject({
        order: { id: oldId, state: 'review', lines: [{ item_id: RIBS, qty: 2 }] },
      });
      expect(centsIn(`order ${oldId}`)).toBe(195_000);
    },
  );

  test('leaves the new items in a cart, even while another prompt asks for all of them', async () => {
    const reply = await payAfter('/cancel-payment', async () => {
      await call('/cart/add', { item_id: RIBS });
      const { order } = await call('/cart/add', { item_id: 502 });
      // The second prompt covers three ribs and the other item. The late payment is for two ribs,
      // so one rib and the other item remain in the cart.
      const secondReply = await call('/pay', { order_id: record(order).id, phone: '0722345002' });
      expect(secondReply.order).toMatchObject({ state: 'pending_payment' });
    });
    expect(reply).toMatchObject({ state: 'review', lines: [{ item_id: RIBS, qty: 2 }] });
    const cart = record((await call('/cart', { merchant_id: SHOP })).order);
    expect(cart).toMatchObject({ lines: [{ item_id: RIBS, qty: 1 }, { item_id: 502 }] });
  });

  test('reaches staff for each of two carts that were merged', async () => {
    const ids: number[] = [];
    for (const qty of [1, 2]) {
      ids.push(await fillCart(qty));
      await call('/pay', { order_id: ids.at(-1), phone: '0712345005' });
    }
    // Giving up on the newer order first turns it back into a cart, which the older one then
    // joins. `toReversed` returns a copy, so `ids` keeps the order that the amounts below rely on.
    for (const order_id of ids.toReversed()) await call('/cancel-payment', { order_id });
    await pass(60_000);
    const staff = await signInAs(server, 'staff');
    const { orders: placedOrders } = await staff('/api/v1/admin/community/orders', {});
    expect(records(placedOrders).map(({ id }) => id)).toEqual(expect.arrayContaining(ids));
    // Both bills include the member price: 1,100 − 250 = 850 shillings for one, and 1,950 for two.
    expect(ids.map((id) => centsIn(`order ${id}`))).toEqual([85_000, 195_000]);
  });

  test('is refunded if the order was already paid for, and the notification opens the order', async () => {
    const order_id = await fillCart();
    await call('/pay', { order_id, phone: '0712345005' });
    // The second phone pays first, so the approval from the first phone arrives for an order that
    // is already settled.
    await call('/pay', { order_id, phone: '0722345678' });
    for (const check of [false, true]) await call('/status', { order_id, check });
    await pass(60_000);
    const { notifications } = await member('/api/v1/community/notifications', {});
    const notice = records(notifications).find(({ title }) => /way back/.test(`${title}`));
    expect(notice).toMatchObject({ url: `/community-order?orderId=${order_id}` });
  });

  test('is refunded if the order was cancelled', async () => {
    const before = diamonds();
    // This cancels the whole order instead of just the payment, so the late money cannot place it
    // again and becomes a refund that is due.
    const reply = await payAfter('/cancel');
    expect(reply).toMatchObject({ state: 'cancelled', refund: { state: 'due', amount: 1_950 } });
    expect(diamonds()).toBe(before);
  });
});

test('a shop without an owner prepares an order automatically, and keeps it until its time slot is over', async () => {
  const { id, fulfilment } = await placeOrder();
  // Moves the clock before reading, so each call adds to the time already passed: 0, 20 and then
  // 40 seconds after the order was placed.
  const orderAfter = async (advanceMs: number) => {
    await pass(advanceMs);
    return record((await call('/get', { order_id: id })).order);
  };
  expect(await orderAfter(0)).toMatchObject({ state: 'paid' });
  expect(await orderAfter(20_000)).toMatchObject({ state: 'preparing' });
  expect((await orderAfter(20_000)).pickup_code).toMatch(/^\d{6}$/);
  // Measured from the current time, this lands exactly on the end of the slot, when the order must
  // still be waiting with its code. A quarter of an hour later it counts as collected.
  const leftMs = slotEnd(fulfilment) - server.world.now();
  expect((await orderAfter(leftMs)).pickup_code).toMatch(/^\d{6}$/);
  expect(await orderAfter(15 * 60_000)).toMatchObject({ state: 'collected', pickup_code: '' });
});

test('wrong codes do not stop an order from being handed over automatically', async () => {
  const order = await placeOrder();
  const { world } = server;
  prepareOrder(world, order);
  makeReady(world, order);
  // Twenty minutes after the slot is later than the quarter of an hour allowed in the test above,
  // so the automatic handover is already due.
  await pass(slotEnd(order.fulfilment) + 20 * 60_000 - world.now());
  // The error text is left open because repeated failures may be answered differently. What
  // matters is that none of them blocks `updateOrder` from completing the order.
  for (let tries = 0; tries < 6; tries += 1) {
    expect(() => handOver(world, order, 'wrong')).toThrow();
  }
  expect(updateOrder(world, order).state).toBe('collected');
  expect(centsIn(`order ${order.id}`)).toBe(0);
});

test('a cart is priced and checked again every time', async () => {
  const order_id = await fillCart(3);
  const item = itemById(server.world, RIBS);
  // All three values change after the terms were accepted. The new sum is 3 × 1,200 = 3,600, less
  // 250, plus 16% VAT on 3,350, which is 536, giving 3,886.
  if (item) Object.assign(item, { price: 1_200, stock: 2, vatOnTop: true });
  const refusal = await call('/pay', { order_id, phone: '0712345678', updates_opt_in: true });
  expect(refusal).toMatchObject({
    error: 'stock',
    message: 'Goat ribs, 1 kg: only 2 left.',
    order: { state: 'draft', amounts: { regular: 3_600, saving: 250, vat: 536, total: 3_886 } },
  });
  const secondRefusal = await call('/cart/add', { item_id: RIBS });
  expect(secondRefusal).toMatchObject({ error: 'out_of_stock' });
  // Three days later the chosen slot has passed as well, so both problems are reported together
  // instead of just the first.
  await pass(3 * 24 * 3600_000);
  const lateOrder = record((await call('/review', { order_id })).order);
  expect(lateOrder.issues).toMatchObject([
    { code: 'stock' },
    { code: 'slot', message: 'That time is no longer available. Choose another one.' },
  ]);
});

test('a shop gives only as many member prices as its offer balance covers', async () => {
  // These need 25 and 10 diamonds.
  const [pilau, chapati, shop] = [101, 103, 1];
  // Sets the offer balance to exactly 30, whatever it was. The first price uses 25, and the 5 left
  // do not cover the 10 for the second, so that item is sold at its regular price.
  changePool(server.world, shop, { kind: 'redemption', diamonds: 30 - poolOf(server.world, shop) });
  await call('/cart/add', { item_id: pilau }, friend);
  const { order } = await call('/cart/add', { item_id: chapati }, friend);
  expect(order).toMatchObject({ amounts: { saving: 100, diamonds: 25 } });
});

test('members are never asked to pay more than the price they have seen', async () => {
  const order_id = await fillCart();
  const pay = () => call('/pay', { order_id, phone: '0712345678', updates_opt_in: true });
  // The member agreed to 1,950, but the order would now cost 2 × 1,200 − 250 = 2,150.
  Object.assign(itemById(server.world, RIBS) ?? {}, { price: 1_200 });
  // Browsers automatically repeat a call whose reply was lost.
  for (const _ of [1, 2]) {
    expect(await pay()).toMatchObject({
      error: 'price_changed',
      message: 'The price has changed. You now pay KSh 2,150 and 35 diamonds.',
      order: { state: 'draft', amounts: { total: 2_150 } },
    });
  }
  // A lower price needs no new consent: 2 × 1,000 − 250 = 1,750 is less than the member agreed to,
  // so the prompt is sent.
  Object.assign(itemById(server.world, RIBS) ?? {}, { price: 1_000 });
  expect(await pay()).toMatchObject({
    order: { state: 'pending_payment', amounts: { total: 1_750 } },
  });
});

test('ordering again shows in the cart which items have run out', async () => {
  // One rib is already in the cart when `placeOrder` adds two, so the order contains three.
  for (const item_id of [502, RIBS]) await call('/cart/add', { item_id });
  const { id: order_id } = await placeOrder();
  const ribs = itemById(server.world, RIBS);
  Object.assign(ribs ?? {}, { stock: 1 });
  const cart = record((await call('/reorder', { order_id })).order);
  expect(cart).toMatchObject({ lines: { length: 2 }, issues: [{ code: 'stock' }] });
  const line_id = records(cart.lines).find((line) => line.item_id === RIBS)?.id;
  const issues = async (qty: number) =>
    record((await call('/cart/line', { line_id, qty })).order).issues;
  // The array is evaluated from left to right, so the line is set to 2 first, which exceeds the
  // stock of 1, and then to 1, which fits.
  expect([await issues(2), await issues(1)]).toMatchObject([[{ code: 'stock' }], []]);

  // Ordering again never reduces what is in the cart.
  Object.assign(ribs ?? {}, { stock: 5 });
  // The cart gets four ribs while five are in stock. Reordering the three from the old order must
  // then leave four, although the stock has dropped to one.
  await issues(4);
  Object.assign(ribs ?? {}, { stock: 1 });
  const newCart = record((await call('/reorder', { order_id })).order);
  expect(records(newCart.lines).find(({ id }) => id === line_id)).toMatchObject({ qty: 4 });
});

test('a price with cents is rounded to whole shillings', async () => {
  // The half shilling is rounded up: 1,100 less the 250 saving gives 850.
  Object.assign(itemById(server.world, RIBS) ?? {}, { price: 1_099.5 });
  const order_id = await fillCart(1);
  expect(await call('/pay', { order_id, phone: '0712345678' })).toMatchObject({
    order: { state: 'pending_payment', amounts: { total: 850 } },
  });
});

test('the delivery fee depends on the distance, and is known before delivery is chosen', async () => {
  const order_id = await fillCart();
  // Returns the fee followed by the issue codes, so a single comparison covers the price and
  // whether delivery is possible.
  const quote = async (way: object) => {
    const { order } = await call('/fulfilment', { order_id, mode: 'delivery', ...way });
    const { amounts, issues } = record(order);
    return [record(amounts).fee, ...records(issues).map(({ code }) => code)];
  };
  // Without a location there is already a fee of 80 to show, together with the issue that asks for
  // one.
  expect(await quote({})).toEqual([80, 'location_missing']);
  expect(await quote({ latitude: -1.2301, longitude: 36.8851 })).toEqual([205]);
  expect(await quote({ latitude: -1.9, longitude: 36.8 })).toEqual([
    expect.any(Number),
    'out_of_area',
  ]);
  // After these delivery quotes the order is still set to pickup, so no fee has been added to what
  // the member pays.
  expect(record((await call('/review', { order_id })).order)).toMatchObject({
    fulfilment: { mode: 'pickup' },
    amounts: { fee: 0 },
  });
});

test('members cannot read or change the orders of others', async () => {
  const { id } = await placeOrder();
  for (const path of ['/get', '/status', '/cancel', '/reorder', '/slots', '/pay']) {
    // The order does exist, but the reply is the same as for an unknown id, so it does not reveal
    // that somebody else has it.
    expect(await call(path, { order_id: id }, friend)).toMatchObject({
      error: 'order_not_found',
    });
  }
  // This call names a line and no order, so ownership has to be checked through the line as well.
  const line_id = orderById(server.world, 7006).lines[0]?.id;
  const reply = await call('/cart/line', { line_id, qty: 9 }, friend);
  expect(reply).toMatchObject({ error: 'line_not_found' });
});
