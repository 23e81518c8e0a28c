/** @jest-environment node */

import { merchantById } from '@/local-server/areas/shops';
import { proposeChange } from '@/local-server/areas/shops/merchants';
import { DAY } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { merchantOf, orderById } from './life';

const ORDERS = '/api/v1/community/orders';
const SHOP = '/api/v1/community/merchant/me';
/** A new order, and one that is ready, both at a member's shop. */
const [NEW, READY] = [7005, 7003];

/**
 * Every call builds a world of its own, so a test can move the clock or change a shop without
 * affecting the others. `now` sets the starting time where a test depends on the hour.
 */
function setUp(now?: number) {
  const server = quietWorld(now);
  const { world, ask, pass } = server;
  const findOrder = (id: number) => orderById(world, id);
  const { ownerId } = merchantOf(world, findOrder(NEW));
  return {
    ...server,
    ownerId,
    findOrder,
    // Reads the notices straight from the world. The `=` before the id keeps 7003 from matching a
    // link that ends in 17003.
    notices: (userId: number, title: string, id: number) =>
      world.state.notifications.list.filter(
        (notice) =>
          notice.userId === userId && notice.title === title && notice.url?.endsWith(`=${id}`),
      ),
    memberOrder: (id: number) =>
      record(ask(findOrder(id).userId, `${ORDERS}/get`, { order_id: id }).order),
    /** Moves the clock to `ms` after the end of the order's time slot. */
    passSlot(id: number, ms: number): void {
      // The end of the slot is its last five characters: `11:00-13:00` gives `13:00`, read as
      // Kenyan time. Subtracting the present time turns that moment into a distance, so a second
      // call for the same order goes on from where the clock stands.
      const { date, slot } = findOrder(id).fulfilment;
      pass(Date.parse(`${date}T${slot.slice(-5)}:00+03:00`) + ms - world.now());
      // The requests come after the jump, so they see the new time. Looking twice would also
      // reveal a notice that is sent again on every look, as the tests expect exactly one.
      for (let look = 0; look < 2; look += 1) ask(ownerId, '/notifications/unread-count');
    },
  };
}

test("if the shop doesn't accept an order in time, both are told and the member can get the money back", async () => {
  const { passSlot, ask, askAndWait, findOrder, ownerId, memberOrder, notices } = setUp();
  const { userId } = findOrder(NEW);
  // One millisecond before the end nothing has changed yet. The next call moves the clock by just
  // two milliseconds, to the other side of the limit.
  passSlot(NEW, -1);
  expect(memberOrder(NEW)).toMatchObject({ unanswered: false, cancel_note: '' });
  passSlot(NEW, 1);
  expect(notices(userId, 'No answer from the shop', NEW)).toHaveLength(1);
  expect(notices(ownerId, 'Order not answered', NEW)).toHaveLength(1);
  expect(memberOrder(NEW)).toMatchObject({
    unanswered: true,
    can_cancel: true,
    cancel_note: expect.stringMatching(/hasn’t answered in time/),
  });
  // Otherwise, the member could no longer cancel it.
  const acceptance = { order_id: NEW, action: 'accept' };
  // The shop's late attempt to accept leaves it with a single action, which is to say that it
  // can't fulfil the order.
  expect(await askAndWait(ownerId, `${SHOP}/order/action`, acceptance)).toMatchObject({
    order: { actions: ['cant_fulfil'] },
  });
  ask(userId, `${ORDERS}/cancel`, { order_id: NEW });
  expect(memberOrder(NEW)).toMatchObject({ unanswered: false, refund: { state: 'due' } });
});

test('if a payment is still being checked when the order is due, the member can get the money back', () => {
  const { passSlot, ask, findOrder, memberOrder, notices } = setUp();
  const { userId } = findOrder(NEW);
  // The state is set by hand, so no payment has to be played through first.
  findOrder(NEW).state = 'review';
  passSlot(NEW, -1);
  expect(memberOrder(NEW)).toMatchObject({ can_cancel: false, cancel_note: '' });
  passSlot(NEW, 1);
  expect(notices(userId, 'Order not confirmed', NEW)).toHaveLength(1);
  expect(memberOrder(NEW)).toMatchObject({
    can_cancel: true,
    cancel_note: expect.stringMatching(/^We haven’t checked your payment in time/),
  });
  const approval = { order_id: NEW, action: 'resolve' };
  // Account 13 acts as staff here. Once the slot is over, staff can't confirm the payment either,
  // so the order can't go ahead while the member is being offered the money back.
  expect(ask(13, '/api/v1/admin/community/order/action', approval)).toMatchObject({
    error: 'too_late',
  });
  ask(userId, `${ORDERS}/cancel`, { order_id: NEW });
  expect(memberOrder(NEW)).toMatchObject({ state: 'cancelled', refund: { state: 'due' } });
});

test('if nobody collects an order, both are told a day later and the shop can cancel it', async () => {
  const { passSlot, askAndWait, findOrder, ownerId, memberOrder, notices } = setUp();
  const { userId } = findOrder(READY);
  // An order that is ready gets a full day after its slot, unlike one without an answer, which is
  // late as soon as the slot ends.
  passSlot(READY, DAY - 1);
  expect(notices(userId, 'Order still open', READY)).toEqual([]);
  passSlot(READY, DAY + 1);
  expect(notices(userId, 'Order still open', READY)).toHaveLength(1);
  expect(notices(ownerId, 'Order still open', READY)).toHaveLength(1);
  expect(memberOrder(READY).cancel_note).toMatch(/^It is waiting for you\./);
  const shopOrder = (await askAndWait(ownerId, `${SHOP}/order`, { order_id: READY })).order;
  expect(shopOrder).toMatchObject({ delayed: true, actions: ['handover', 'cant_fulfil'] });
  const cancellation = { order_id: READY, action: 'cant_fulfil' };
  // Being too busy is no valid reason for an order that is already prepared. The same action with
  // the reason `nobody` goes through below, and the member still gets a refund.
  expect(
    await askAndWait(ownerId, `${SHOP}/order/action`, { ...cancellation, reason: 'too_busy' }),
  ).toMatchObject({
    error: 'invalid_reason',
  });
  await askAndWait(ownerId, `${SHOP}/order/action`, { ...cancellation, reason: 'nobody' });
  expect(memberOrder(READY)).toMatchObject({
    state: 'cancelled',
    cancel_note: 'The shop’s reason: Nobody was there to take it.',
    refund: { state: 'due' },
  });
});

test('closing a day shows the shop its orders for that day, and tells each customer once', async () => {
  const { askAndWait, findOrder, ownerId, notices, world } = setUp();
  const { userId, fulfilment, merchantId } = findOrder(NEW);
  // Turns the date into the key that the opening hours use: the text starts with a weekday such as
  // `Mon`, which becomes `mon`. Noon in UTC falls on the same date in Kenya.
  const day = new Date(`${fulfilment.date}T12:00:00Z`).toUTCString().slice(0, 3).toLowerCase();
  // Saves the shop's present hours with only this day replaced, and returns the orders that are
  // due while it is closed.
  const saveHours = async (isClosed: boolean) => {
    const { hours } = merchantById(world, merchantId) ?? {};
    const values = {
      hours: { ...hours, [day]: { open: '07:00', close: '21:00', closed: isClosed } },
    };
    return record((await askAndWait(ownerId, `${SHOP}/store/save`, { values })).store)
      .due_while_closed;
  };
  expect(await saveHours(false)).toEqual([]);
  expect(await saveHours(true)).toContain(NEW);
  // Saving the same closed day again still lists the order, but the check below allows only one
  // notice for it.
  expect(await saveHours(true)).toContain(NEW);
  expect(notices(userId, 'The shop has new hours', NEW)).toEqual([
    expect.objectContaining({ body: expect.stringMatching(/cancel it to get your money back/) }),
  ]);
});

test("customers who still have to collect an order are told the shop's new address", () => {
  const { ask, findOrder, notices, world } = setUp();
  const { merchantId, userId } = findOrder(READY);
  const shop = merchantOf(world, findOrder(READY));
  const values = { address: 'Tom Mboya Street 4' };
  proposeChange(world, shop, shop.ownerId, values);
  // The new request is the last in the list, and its id is needed to approve it.
  const [change] = world.state.market.changes.slice(-1);
  const review = { request_id: change?.id, action: 'approve' };
  ask(13, '/api/v1/admin/community/store-changes/review', review);
  // The customer hears of the address once staff have approved it, and the notice contains the new
  // address itself.
  expect(notices(userId, 'The shop has a new address', READY)).toEqual([
    expect.objectContaining({ body: expect.stringContaining('Tom Mboya Street 4') }),
  ]);
  // Staff now save a different detail of the same shop. The count must stay at one, as the address
  // hasn't changed again.
  const params = { merchant_id: merchantId, about: 'Home cooking' };
  ask(13, '/api/v1/admin/community/merchant/save', params);
  expect(notices(userId, 'The shop has a new address', READY)).toHaveLength(1);
});

test('an order can be collected in the current time slot if enough of it is left', () => {
  // The kitchen opens at seven, has slots of two hours, and needs half an hour to prepare an order.
  const firstSlot = (minutesPastEleven: number) => {
    // Eight o'clock in UTC is eleven in Kenya. Minutes above 59 roll over into the next hour, so
    // 119 means 12:59 and 121 means 13:01.
    const { ask, findOrder, world } = setUp(Date.UTC(2026, 0, 5, 8, minutesPastEleven));
    Object.assign(merchantById(world, 1) ?? {}, { prepMinutes: 30 });
    const { userId } = findOrder(NEW);
    const cart = record(ask(userId, `${ORDERS}/cart/add`, { item_id: 101 }).order);
    const [today] = records(ask(userId, `${ORDERS}/slots`, { order_id: cart.id }).days);
    return (today?.slots as string[] | undefined)?.[0];
  };
  // At 11:18 the slot has 102 minutes left, enough for the 30 that the kitchen needs. At 12:59
  // only one minute is left, so the next slot comes first. At 13:01 that slot has begun but can
  // still be chosen.
  expect([firstSlot(18), firstSlot(119), firstSlot(121)]).toEqual([
    '11:00-13:00',
    '13:00-15:00',
    '13:00-15:00',
  ]);
});
