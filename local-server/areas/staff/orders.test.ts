/** @jest-environment node */

import { balance } from '@/local-server/areas/money';
import { orderById } from '@/local-server/areas/orders/life';
import { expectWithin, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records, type Wire } from '@/utils/json';

/** Paid from a phone whose payments staff have to check. */
const DOUBTFUL = 7007;
/** Cancelled by its shop after the member had paid. */
const REFUND_DUE = 7002;
/** Paid, but not accepted yet by the shop of merchant@example.com. */
const FRESH = 7004;

/**
 * The tests count on finding the seeded orders unchanged: one of them cancels FRESH, and the next
 * starts with it paid and unaccepted. The world is therefore read through `server` inside the
 * tests instead of being kept out here.
 */
const { server, pass, staff } = newServer('staff');

/**
 * Signs in as staff unless another caller is passed, which the refusal test does.
 */
const ask = (path: string, params: object = {}, caller = staff): Promise<Wire> =>
  caller(`/api/v1/admin/community${path}`, params);

const act = async (order_id: number, action: string, more: object = {}): Promise<Wire> =>
  ask('/order/action', { order_id, action, ...more });

const actionsOf = ({ order }: Wire) => record(order).actions;

test('staff can take a doubtful order through to the end, and the shop is paid', async () => {
  const { world } = server;
  // Each reply lists what staff can do next, so the chain checks the new state and the offered
  // actions together. Cancelling stays possible until the order is handed over.
  expect(actionsOf(await ask('/order', { order_id: DOUBTFUL }))).toEqual(['resolve', 'cancel']);
  expect(actionsOf(await act(DOUBTFUL, 'resolve'))).toEqual(['preparing', 'cancel']);
  expect(actionsOf(await act(DOUBTFUL, 'preparing'))).toEqual(['ready', 'cancel']);
  expect(actionsOf(await act(DOUBTFUL, 'ready'))).toEqual(['collected', 'cancel']);
  const guess = () => act(DOUBTFUL, 'collected', { code: 'guess' });
  // Five wrong codes are answered as plain mistakes. The sixth try, after the loop, meets the
  // block instead.
  for (let tries = 0; tries < 5; tries += 1) {
    expect(await guess()).toMatchObject({ error: 'wrong_code' });
  }
  expect(await guess()).toMatchObject({
    message: 'Too many wrong codes. Try again in ten minutes.',
  });
  // Eleven minutes, so that the ten minutes named in the message are surely over and the right
  // code is accepted.
  await pass(11 * 60_000);
  const shop = `shop ${orderById(world, DOUBTFUL).merchantId}` as const;
  // Taken before the handover, as that is the step that credits the shop.
  const before = balance(world, shop);
  const { order } = await act(DOUBTFUL, 'collected', { code: orderById(world, DOUBTFUL).code });
  expect(order).toMatchObject({ settled: true, actions: [] });
  const { merchant_net, platform_fee, amounts } = record(order);
  // The reply gives whole units and the balance counts in cents, so a net of 450 must raise the
  // balance by 45,000.
  expect(balance(world, shop) - before).toBe(Number(merchant_net) * 100);
  expect(Number(merchant_net) + Number(platform_fee)).toBe(record(amounts).total);

  // The newest activity comes first. The sales equal this one order's total, so no other order was
  // handed over in the dashboard's default period.
  const { activity, metrics } = await ask('/dashboard');
  expect(records(activity)[0]).toMatchObject({ action: 'order_collected', res_id: DOUBTFUL });
  expect(metrics).toMatchObject({ sales_kes: record(amounts).total });
});

test('a refund is recorded once, and no other refund can have its M-Pesa reference', async () => {
  // The order is already cancelled, so no step of the normal course is left, only the refund.
  expect(actionsOf(await ask('/order', { order_id: REFUND_DUE }))).toEqual(['refunded']);
  // A blank reference is refused and must leave the refund open, or the next call could not record
  // it.
  expect(await act(REFUND_DUE, 'refunded', { reference: ' ' })).toMatchObject({ success: false });
  expect(await act(REFUND_DUE, 'refunded', { reference: 'SJK4X1' })).toMatchObject({
    order: { refund: { state: 'refunded' }, refund_reference: 'SJK4X1', actions: [] },
  });
  const refusal = async (reference: string) =>
    (await act(REFUND_DUE, 'refunded', { reference })).message;
  // The refusal has to say who recorded the refund, when, and with which reference. The day and
  // time are matched by their form, as they depend on the clock.
  const reason = /^Achieng .* refund on \d+ \w+, \d\d:\d\d, with the M-Pesa reference SJK4X1\.$/;
  expect(await refusal('SJK4X1')).toMatch(reason);
  // Another member of staff has sent the money too.
  expect(await refusal('SJK9Z9')).toMatch(/SJK4X1\. Did you send it too\? Ask M-Pesa to reverse/);

  // One M-Pesa payment can't be the refund of two orders.
  await act(FRESH, 'cancel', { reason: 'Sold out.' });
  // The same reference in small letters must still be recognised. The message names the order that
  // already has it, so that staff can look it up.
  expect(await act(FRESH, 'refunded', { reference: 'sjk4x1' })).toMatchObject({
    message: expect.stringContaining(`BV${REFUND_DUE}`),
  });
  // The refused attempt must not mark the refund as done, or the order would leave the list of
  // those that need action.
  expect(orderById(server.world, FRESH).refund?.at).toBeUndefined();
});

test('staff can take over an order that its shop has not accepted in time, and the shop is told about each step', async () => {
  const isWaiting = async () => {
    const { orders } = await ask('/orders', { status: 'needs_action' });
    return records(orders).some(({ id }) => id === FRESH);
  };
  // A shop with an owner gets time to answer first, so a freshly paid order is not yet a task for
  // staff.
  expect(await isWaiting()).toBe(false);
  await pass(5 * 24 * 3600_000);
  expect(await isWaiting()).toBe(true);
  await act(FRESH, 'preparing');
  await act(FRESH, 'ready');
  await act(FRESH, 'collected', { code: orderById(server.world, FRESH).code });
  // Picks out the notices about steps that staff took, by how their text ends. Comparing the whole
  // list also proves their order, and that each step was told once.
  const news = server.world.state.notifications.list.filter(({ body }) => /Brivano\.$/.test(body));
  expect(news.map(({ userId, body }) => [userId, body])).toEqual(
    ['being prepared', 'ready', 'handed over'].map((step) => [
      14,
      `BV${FRESH} was marked as ${step} by Brivano.`,
    ]),
  );
});

test('staff see paid orders that were never handed over, until they are refunded', async () => {
  const openIds = async () =>
    records((await ask('/orders', { status: 'needs_action' })).orders).map(({ id }) => id);
  // Ready for the member since yesterday.
  expect(await openIds()).not.toContain(7003);
  await pass(5 * 24 * 3600_000);
  expect(await openIds()).toContain(7003);
  // Cancelling ends the order but leaves its refund due, so it takes both calls to get it off the
  // list.
  await act(7003, 'cancel', { reason: 'Nobody came.' });
  await act(7003, 'refunded', { reference: 'SJK4X1' });
  expect(await openIds()).not.toContain(7003);
});

test.each(['member', 'merchant', 'employer'])('a %s is refused', async (login) => {
  const other = await signInAs(server, login);
  // A copy as text, since the order object itself could be changed by the requests. It shows that
  // the refused `resolve`, which is a valid step for this order, had no effect.
  const before = JSON.stringify(orderById(server.world, DOUBTFUL));
  const tries = [
    ask('/dashboard', {}, other),
    ask('/orders', {}, other),
    ask('/order', { order_id: DOUBTFUL }, other),
    ask('/order/action', { order_id: DOUBTFUL, action: 'resolve' }, other),
  ];
  for (const reply of await Promise.all(tries)) expect(reply.error).toBe('access_denied');
  expect(JSON.stringify(orderById(server.world, DOUBTFUL))).toBe(before);
});

test('10,000 orders of 5,000 shops are searched within a second', async () => {
  const { orders, market } = server.world.state;
  // A deep copy, so that changing the date leaves FRESH alone. FRESH is not waiting for staff yet,
  // but its copies must be, as the count of more than 10,000 below shows.
  const model = structuredClone(orderById(server.world, FRESH));
  model.fulfilment.date = '2026-01-02';
  const shop = market.merchants.find(({ id }) => id === model.merchantId);
  if (!shop) throw new Error('The order has no shop.');
  for (let id = 20_000; id < 25_000; id += 1) {
    market.merchants.push({ ...shop, id, name: `Duka ${id}` });
  }
  for (let id = 30_000; id < 40_000; id += 1) {
    // Spreads the orders evenly, two to a shop: 30,077 and 35,077 both leave 77 when divided by
    // 5,000, so both go to shop 20,077. Using the id as the time makes BV30000 the oldest of all.
    orders.push({ ...model, id, merchantId: 20_000 + (id % 5_000), createdAt: id });
  }
  const search = (params: object) => expectWithin(1_000, () => ask('/orders', params));
  const unfiltered = await search({ sort: 'oldest' });
  expect(unfiltered.total).toBeGreaterThan(10_000);
  expect(records(unfiltered.orders)[0]).toMatchObject({ number: 'BV30000' });
  expect(record(unfiltered.counts).needs_action).toBeGreaterThan(10_000);
  // Finds the two orders of shop 20,077 by its name, whatever the case. The counts cover the
  // search results under all filters, not just the chosen one.
  const matches = await search({ q: 'duka 20077', status: 'needs_action' });
  expect(matches).toMatchObject({ total: 2, counts: { all: 2, ready: 0 } });
});
