/** @jest-environment node */

import { itemById, merchantById } from '@/local-server/areas/shops';
import { newServer } from '@/local-server/testServer';
import { record, records, type Wire } from '@/utils/json';

/** Sold by the shop of merchant@example.com. */
const PILAU = 101;
const ORDERS = '/api/v1/community/orders';
const SHOP = '/api/v1/community/merchant/me';
const STAFF = '/api/v1/admin/community';

const { server, pass, member, merchant: shop, staff } = newServer('member', 'merchant', 'staff');

// The tests share one server, so the stock is set back to 5. Each cart needs two units, whatever
// earlier orders have left.
beforeEach(() => {
  Object.assign(itemById(server.world, PILAU) ?? {}, { stock: 5 });
});

/**
 * Takes a cart through everything that checkout asks for: an item, a way to get it, a time slot
 * and accepted terms. It stops just before the payment and returns the order's id.
 */
async function fillCart(): Promise<number> {
  const { order } = await member(`${ORDERS}/cart/add`, { item_id: PILAU, qty: 2 });
  const order_id = record(order).id as number;
  // The second day on offer is used, and its first slot. The slots depend on the order, so they
  // can be asked for only once the cart exists.
  const day = records((await member(`${ORDERS}/slots`, { order_id })).days)[1];
  const slot = (day?.slots as string[] | undefined)?.[0];
  const choice = { mode: 'pickup', date: day?.date, slot, contact_name: 'Amina' };
  await member(`${ORDERS}/fulfilment`, { order_id, ...choice });
  await member(`${ORDERS}/review`, { order_id, accept_terms: true });
  return order_id;
}

const pay = (order_id: number, phone = '0712345678') =>
  member(`${ORDERS}/pay`, { order_id, phone });
const cancel = (order_id: number) => member(`${ORDERS}/cancel`, { order_id });

/**
 * Starts the payment and then looks at its status twice, one after the other: first a plain look,
 * then one that asks for a check.
 */
async function payOrder(order_id: number, phone?: string): Promise<void> {
  await pay(order_id, phone);
  for (const check of [false, true]) await member(`${ORDERS}/status`, { order_id, check });
}

/**
 * The name of the case, whether money arrives, and the steps that cancel the order. The boolean
 * decides how many timeline steps, which refund and which receipt the test expects.
 */
type Case = [string, boolean, (order_id: number) => Promise<unknown>];

const CASES: Case[] = [
  [
    'by the member before the payment',
    false,
    async (id) => {
      // The status is never asked for in between, so the order is cancelled while its prompt is
      // still open.
      await pay(id);
      await cancel(id);
    },
  ],
  [
    'by the shop after the payment',
    true,
    async (order_id) => {
      await payOrder(order_id);
      const refusal = { action: 'cant_fulfil', reason: 'too_busy' };
      await shop(`${SHOP}/order/action`, { order_id, ...refusal });
    },
  ],
  [
    'by staff, who were checking the payment',
    true,
    async (order_id) => {
      // This number leaves the payment for staff to check, so that they can cancel the order from
      // there.
      await payOrder(order_id, '0712345004');
      await staff(`${STAFF}/order/action`, { order_id, action: 'cancel', reason: 'Test' });
    },
  ],
  [
    'before an earlier prompt is approved',
    true,
    async (id) => {
      // Two prompts go out for one order. The order is cancelled first, and the 90 seconds after
      // that let the earlier prompt be approved. The money then arrives for a cancelled order and
      // has to be refunded.
      await pay(id, '0712345005');
      await pay(id, '0722345002');
      await cancel(id);
      await pass(90_000);
    },
  ],
];

test.each(CASES)(
  'an order cancelled %s looks the same to the member, the shop and staff',
  async (_, wasPaid, cancelOrder) => {
    const { world } = server;
    /** The figures that a cancelled order must not change. */
    const figures = async () => ({
      diamonds: (await member('/api/coin/wallet')).balance_earned,
      stock: itemById(world, PILAU)?.stock,
      shop: record(record((await shop(SHOP)).merchant).today).orders,
      staff: record((await staff(`${STAFF}/orders`, { status: 'all', scope: 'today' })).summary)
        .orders,
    });
    // Taken before the cart exists, so the comparison at the end covers the whole life of the
    // order. Comparing with earlier figures also keeps the cases independent of the orders that
    // previous ones left behind.
    const before = await figures();
    const order_id = await fillCart();
    await cancelOrder(order_id);

    const orders: Wire[] = [];
    for (const [ask, path] of [
      [member, `${ORDERS}/get`],
      [shop, `${SHOP}/order`],
      [staff, `${STAFF}/order`],
    ] as const) {
      orders.push(record((await ask(path, { order_id })).order));
    }
    const [memberOrder, shopOrder, staffOrder] = orders;
    for (const order of orders) {
      // The total stays at 600 after the cancellation, while the diamonds of the line go back to
      // 0.
      expect(order).toMatchObject({ state: 'cancelled', amounts: { total: 600 } });
      expect(records(order.lines)).toMatchObject([{ diamonds: 0, total: 600 }]);
      const steps = records(order.timeline).map(({ at }) => at);
      // The copy matters: `sort` rearranges its array in place, so sorting `steps` itself would
      // compare the array with itself and could never fail.
      expect(steps).toEqual([...steps].sort());
      expect(steps).toHaveLength(wasPaid ? 2 : 1);
    }
    const refund = wasPaid ? { state: 'due', amount: 600 } : undefined;
    const receipt = wasPaid ? expect.stringMatching(/^S/) : '';
    // Without a payment, the member and staff get no refund at all, but the shop gets the word
    // `none`.
    expect([memberOrder?.refund, staffOrder?.refund, shopOrder?.refund_state]).toEqual([
      refund,
      refund,
      refund?.state ?? 'none',
    ]);
    for (const order of orders) expect(order.payment).toMatchObject({ receipt });
    expect(memberOrder).toMatchObject({ amounts: { diamonds: 0 } });
    expect(staffOrder).toMatchObject({ platform_fee: 0, merchant_net: 0, review_reason: '' });
    expect(shopOrder).toMatchObject({ amounts: { platform_fee: 0, net: 0 } });
    // Diamonds, stock and both order counts are read again and must be back where they started.
    expect(await figures()).toEqual(before);
  },
);

test('the member is told why an order was refused, and whom to contact while it is being prepared', async () => {
  // Asks the server each time, so the note reflects the order and the shop at that moment.
  const cancelNote = async (order_id: number) =>
    record((await member(`${ORDERS}/get`, { order_id })).order).cancel_note;
  const changeOrder = (order_id: number, action: string, more = {}) =>
    shop(`${SHOP}/order/action`, { order_id, action, ...more });

  const refusedId = await fillCart();
  await payOrder(refusedId);
  expect(await cancelNote(refusedId)).toBe('');
  // The note contains a closing quotation mark. The notice puts the reason in quotation marks of
  // its own, so the mark must turn into ’ there.
  await changeOrder(refusedId, 'cant_fulfil', { reason: 'too_busy', note: 'Pole” Pole!' });
  expect(await cancelNote(refusedId)).toMatch(/too many orders.* Pole!$/);
  const lastNotice = async () =>
    records((await member('/api/v1/community/notifications')).notifications)[0]?.body;
  // Otherwise, the shop could write in our name.
  expect(await lastNotice()).toMatch(
    /is cancelled\. The shop’s reason: “[^”]* Pole’ Pole!” Your money/,
  );

  // When staff cancel, the note speaks in our name instead of the shop's, and the notice gives the
  // reason without quotation marks.
  const stoppedId = await fillCart();
  await payOrder(stoppedId);
  const reason = 'The shop has closed';
  await staff(`${STAFF}/order/action`, { order_id: stoppedId, action: 'cancel', reason });
  expect(await cancelNote(stoppedId)).toBe(`Our reason: ${reason}`);
  expect(await lastNotice()).toContain(`is cancelled. ${reason}.`);

  const preparedId = await fillCart();
  await payOrder(preparedId);
  await changeOrder(preparedId, 'accept');
  await changeOrder(preparedId, 'preparing', { eta_minutes: 30 });
  expect(await cancelNote(preparedId)).toMatch(/Call the shop/);
  expect(await cancel(preparedId)).toMatchObject({ error: 'cannot_cancel' });
  // The change shows in an order that already exists. With the phone number hidden, the member is
  // sent to support instead.
  Object.assign(merchantById(server.world, 1) ?? {}, { hidesPhone: true });
  expect(await cancelNote(preparedId)).toMatch(/Contact Brivano support/);
});

test('a shop can withdraw the full amount that its order shows', async () => {
  // Two at KSh 180, less KSh 100 and the 5% fee, are KSh 247. The 25 diamonds from the offer
  // balance add KSh 32.50.
  Object.assign(itemById(server.world, PILAU) ?? {}, { price: 180 });
  const order_id = await fillCart();
  await payOrder(order_id);
  const changeOrder = (action: string, more: object = { eta_minutes: 30 }) =>
    shop(`${SHOP}/order/action`, { order_id, action, ...more });
  const earnings = async () => Number(record((await shop(`${SHOP}/payout`)).payout).available_kes);
  // Read after the payment, so the difference below holds only what the steps up to the handover
  // add.
  const before = await earnings();
  // The net amount is read before the shop accepts, so the test compares an early promise with the
  // later earnings.
  const { amounts } = record((await shop(`${SHOP}/order`, { order_id })).order);
  for (const action of ['accept', 'preparing', 'ready']) await changeOrder(action);
  // The shop needs this code for the handover, and the test gets it from the member's view of the
  // order.
  const { pickup_code } = record((await member(`${ORDERS}/get`, { order_id })).order);
  await changeOrder('handover', { code: pickup_code });
  expect(record(amounts).net).toBe(279.5);
  expect((await earnings()) - before).toBe(279.5);
});
