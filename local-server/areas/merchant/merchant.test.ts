/** @jest-environment node */

import { balance } from '@/local-server/areas/money';
import { approveOrder, cancelOrder, orderById } from '@/local-server/areas/orders/life';
import { liveOffers, merchantById } from '@/local-server/areas/shops';
import { type Ask, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records } from '@/utils/json';

const ME = '/api/v1/community/merchant/me';
/** Paid, but not accepted yet. */
const NEW = 7005;
/** Paid, but staff are checking the payment. */
const CHECKED = 7007;

const { server, pass, merchant } = newServer('merchant');

/**
 * Every step acts on the same order, so the calls in a test must follow the order in which a shop
 * works.
 */
const step = (action: string, extras: object = {}) =>
  merchant(`${ME}/order/action`, { order_id: NEW, action, ...extras });

test('a shop takes an order from new to collected, step by step, and earns its share', async () => {
  // The order isn't accepted yet, so the reply is about its state and not about the code.
  expect(await step('handover', { code: '123456' })).toMatchObject({ error: 'wrong_state' });
  expect(record((await step('accept')).order)).toMatchObject({
    state: 'accepted',
    actions: ['preparing', 'cant_fulfil'],
  });
  // The refusal still carries the order, so the shop's screen can catch up with its real state.
  expect(await step('accept')).toMatchObject({ error: 'wrong_state', order: { id: NEW } });
  // A day has 24 * 60 = 1,440 minutes, so this is one minute too many.
  expect(await step('preparing', { eta_minutes: 1441 })).toMatchObject({ error: 'invalid_eta' });
  await step('preparing', { eta_minutes: 20 });
  const { order } = await step('ready');
  // The code is taken from the world because the shop must not get it from a reply. The customer
  // has to show it.
  const { code } = orderById(server.world, NEW);
  expect(JSON.stringify(order)).not.toContain(code);
  // Uses up all five tries. The replies still say that the code is wrong, and the block shows at
  // the next try.
  for (let tries = 0; tries < 5; tries += 1) {
    expect(await step('handover', { code: '1' })).toMatchObject({ error: 'wrong_code' });
  }
  // After five wrong codes, even the right one is refused for a while.
  expect(await step('handover', { code })).toMatchObject({
    message: 'Too many wrong codes. Try again in ten minutes.',
    order: { state: 'ready' },
  });
  // One minute more than the ten that the message asks for.
  await pass(11 * 60_000);

  const before = balance(server.world, 'shop 1');
  expect(await step('handover', { code })).toMatchObject({ order: { state: 'collected' } });
  // Balances are in hundredths of a shilling. 350 * 95 = 33,250 is KSh 332.50, which is 95% of KSh
  // 350.
  expect(balance(server.world, 'shop 1') - before).toBe(350 * 95);
  // After a lost reply, the shop tries again and sees that the order is handed over.
  expect(await step('handover', { code })).toMatchObject({ order: { state: 'collected' } });
  // The repeated call succeeded but must not pay the shop again, so the difference is still the
  // same.
  expect(balance(server.world, 'shop 1') - before).toBe(350 * 95);
});

test('if a shop cannot fulfil an order, the order is cancelled with its reason and refunded', async () => {
  // Every plain object inherits a toString, so a careless lookup in a table of reasons would find
  // this one. It must be refused like any unknown reason.
  expect(await step('cant_fulfil', { reason: 'toString' })).toMatchObject({
    error: 'invalid_reason',
  });
  const reply = await step('cant_fulfil', { reason: 'out_of_stock', note: 'Sorry!' });
  // The note is added to the text of the chosen reason. With no actions left, the shop can't take
  // the order any further.
  expect(reply.order).toMatchObject({
    state: 'cancelled',
    actions: [],
    refund_state: 'due',
    cancel: { reason: 'An item is out of stock. Sorry!' },
  });
});

test('a helper runs the shop without seeing its money', async () => {
  const friend = await signInAs(server, 'friend');
  // An invitation alone gives no access. The friend must accept it first.
  expect(await friend(ME)).toMatchObject({ error: 'not_merchant' });
  const invites = '/api/v1/community/merchant/staff-invites';
  const [{ id: invite_id } = {}] = records((await friend(invites)).invites);
  expect(await friend(`${invites}/respond`, { invite_id, accept: true })).toMatchObject({
    state: 'working',
  });
  const { merchant: shop } = await friend(ME);
  expect(shop).toMatchObject({ id: 1, role: 'staff' });
  expect((await merchant(ME)).merchant).toHaveProperty('wallet_kes');

  // Merges the fields of three replies into one object, so that a single list of names can be
  // checked against all of them. Only the names matter at the top level, because a later reply
  // replaces fields of the same name.
  const fieldsFor = async (ask: Ask) => ({
    ...record((await ask(ME)).merchant),
    ...record(record((await ask(`${ME}/order`, { order_id: NEW })).order).amounts),
    ...record((await ask(`${ME}/listing/detail`, { item_id: 101 })).listing),
  });
  const earningFields = ['wallet_kes', 'net', 'platform_fee', 'sales', 'offer'];
  const [ownerFields, helperFields] = [await fieldsFor(merchant), await fieldsFor(friend)];
  // The owner must have every one of these fields. Without this check, a renamed field would make
  // the check of the helper pass for the wrong reason.
  expect(earningFields.filter((name) => name in ownerFields)).toEqual(earningFields);
  expect(earningFields.filter((name) => name in helperFields)).toEqual([]);
  // This figure is nested in another object, so the check of the names above doesn't reach it.
  expect([record(ownerFields.today).sales_kes, record(helperFields.today).sales_kes]).toEqual([
    expect.any(Number),
    undefined,
  ]);
});

test('everybody who runs a shop is told about new and cancelled orders', async () => {
  const friend = await signInAs(server, 'friend');
  const invites = '/api/v1/community/merchant/staff-invites';
  const [{ id: invite_id } = {}] = records((await friend(invites)).invites);
  await friend(`${invites}/respond`, { invite_id, accept: true });
  const order = orderById(server.world, CHECKED);
  // The approval causes the notice of a new order and the cancellation causes the second one. The
  // list has the latest first, so they are expected the other way round.
  approveOrder(server.world, order);
  cancelOrder(server.world, order, 'member', '');
  // A shop that still has the order on its screen may try to accept it after the customer
  // cancelled.
  expect(
    await merchant(`${ME}/order/action`, { order_id: CHECKED, action: 'accept' }),
  ).toMatchObject({
    message: 'The order is cancelled.',
    order: { actions: [], cancel: { reason: 'The customer cancelled the order.' } },
  });
  for (const ask of [merchant, friend]) {
    const { notifications } = await ask('/api/v1/community/notifications');
    expect(records(notifications).slice(0, 2)).toMatchObject([
      { title: 'Order cancelled', body: 'BV7007 was cancelled by the customer.' },
      { title: 'New order', body: 'BV7007 is paid.' },
    ]);
  }

  // Others in the shop may be delivering an order that one of them cancels.
  const cancellation = { order_id: 7003, action: 'cant_fulfil', reason: 'nobody' };
  // The owner cancels this one, so the helper is the one who needs to hear of it.
  await merchant(`${ME}/order/action`, cancellation);
  const lastNotice = async (ask: Ask) =>
    records((await ask('/api/v1/community/notifications')).notifications)[0]?.body;
  expect(await lastNotice(friend)).toBe('BV7003 was cancelled by Hassan Ali.');
  // The latest notice is still the one from before, which shows that the person who cancels isn't
  // told about it.
  expect(await lastNotice(merchant)).toBe('BV7007 was cancelled by the customer.');
});

test('other members cannot see the orders of a shop', async () => {
  const member = await signInAs(server, 'member');
  for (const path of ['', '/orders', '/order', '/order/action']) {
    // One set of parameters serves all the paths. They are valid for the shop itself, so the
    // refusal must come from who is asking.
    const params = { order_id: NEW, status: 'all', action: 'accept' };
    expect(await member(ME + path, params)).toMatchObject({ error: 'not_merchant' });
  }
  // An order of another shop.
  expect(await merchant(`${ME}/order`, { order_id: 7001 })).toMatchObject({
    error: 'order_not_found',
  });
});

test('the shop is told once about a discount to give at its counter', async () => {
  const { world } = server;
  const member = await signInAs(server, 'member');
  const [offer] = liveOffers(world, 1);
  // Scanning the code at the counter gives the token that the discount is redeemed with.
  const { scan_token } = await member('/api/v1/community/scan', {
    qr_payload: merchantById(world, 1)?.counterCode,
  });
  // Both calls send the same key, as a phone does when it tries again after a lost reply.
  const redeemParams = { offer_id: offer?.id, idempotency_key: 'once', scan_token };
  const before = balance(world, 'shop 1');
  expect(await member('/api/v1/community/redeem', redeemParams)).toMatchObject({ success: true });
  await member('/api/v1/community/redeem', redeemParams);
  const { notifications } = await merchant('/api/v1/community/notifications');
  const notices = records(notifications).filter(({ title }) => title === 'Discount to give');
  // The expected list has one entry, so a second notice would fail here too.
  expect(notices).toMatchObject([
    { body: expect.stringMatching(/^Take KSh \d+ off .* for Wanjiku Kamau\./) },
  ]);
  // Turns hundredths of a shilling into shillings. The difference covers both calls, so it fits
  // the amount in the notice only if the second call moved no money.
  const earned = ((balance(world, 'shop 1') - before) / 100).toFixed(2);
  expect(notices[0]?.body).toContain(`KSh ${earned} of it has moved`);
});

test('a customer with an earlier paid order is not new, even if that order is not collected yet', async () => {
  const { orders } = server.world.state;
  const order = orderById(server.world, NEW);
  const otherOrders = orders.filter(({ id }) => id !== NEW);
  // A deep copy, so that the two orders share no nested data. It has its own id and is one
  // millisecond older, which makes it the earlier order.
  const earlierOrder = { ...structuredClone(order), id: 1, createdAt: order.createdAt - 1 };
  const customer = async () =>
    record(record((await merchant(`${ME}/order`, { order_id: NEW })).order).customer_detail);
  for (const [state, count] of [
    ['ready', 1],
    ['cancelled', 0],
  ] as const) {
    // Takes out the customer's other orders, which would add to the count.
    const unrelatedOrders = otherOrders.filter(({ userId }) => userId !== order.userId);
    // The list is built anew for each state, so the copy from the first round doesn't count in the
    // second.
    server.world.state.orders = [...unrelatedOrders, order, { ...earlierOrder, state }];
    expect(await customer()).toMatchObject({ previous_orders: count });
  }
});
