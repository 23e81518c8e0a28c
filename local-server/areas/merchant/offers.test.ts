/** @jest-environment node */

import { addDiamonds } from '@/local-server/areas/diamonds';
import { balance, moveMoney } from '@/local-server/areas/money';
import { merchantById } from '@/local-server/areas/shops';
import { changePool, poolOf } from '@/local-server/areas/shops/pool';
import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records } from '@/utils/json';

const ME = '/api/v1/community/merchant/me';
const SHOP = 1;
/** Chicken biryani, KSh 480, without an offer. */
const ITEM = 102;

/**
 * Valid except for the last day, which save fills in because it depends on the server's clock.
 */
const DRAFT = {
  item_id: ITEM,
  discount_type: 'kes',
  discount_value: 130,
  max_redemptions: 20,
  start_mode: 'now',
  starts_at: null,
  ends_at: '',
};

const { server, pass, merchant } = newServer('merchant');
/** Returns the date in Kenya in `ahead` days. */
let day: (ahead: number) => string;

// The clock is read once before each test, so the dates stay the same when a test lets time pass.
beforeEach(() => {
  const now = server.world.now();
  // Kenya is three hours ahead of UTC, hence the 3. At 22:00 UTC it is already 01:00 on the next
  // day there, and the first ten characters give that date.
  day = (ahead) => new Date(now + (ahead * 24 + 3) * 3600_000).toISOString().slice(0, 10);
});

/**
 * The changes come last, so a test can also replace the last day, even with an empty one.
 */
const save = async (changes: object) =>
  merchant(`${ME}/offer/save`, { ...DRAFT, ends_at: day(10), ...changes });
const changeOffer = (offer_id: unknown, action: string) =>
  merchant(`${ME}/offer/state`, { offer_id, action });

// The item costs KSh 480: a saving of 130 leaves 350, and 25% is 120. The diamonds fit one rate,
// rounded up: 130 costs 100, and 120 * 100 / 130 = 92.3 becomes 93. Rows without a quote must be
// refused, such as a saving of the whole price or an item of another shop.
test.each([
  [{ discount_value: 130 }, { discount: 130, customer_price: 350, diamonds: 100 }],
  [
    { discount_type: 'pct', discount_value: 25 },
    { discount: 120, diamonds: 93 },
  ],
  [{ discount_value: 480 }, undefined],
  [{ discount_type: 'pct', discount_value: 100 }, undefined],
  [{ discount_value: 0 }, undefined],
  [{ discount_value: -5 }, undefined],
  [{ item_id: 201 }, undefined],
])('a saving of %j is quoted correctly, or refused', async (terms, quote) => {
  const reply = await merchant(`${ME}/offer/quote`, { ...DRAFT, ...terms });
  if (quote) expect(reply.quote).toMatchObject(quote);
  else expect(reply).toMatchObject({ success: false, message: expect.any(String) });
});

test('an offer runs from its start to its last day, and members who saved the shop are told when it starts', async () => {
  // Pairs each notice with the member who gets it, so the test can see both that it was sent once
  // and to whom.
  const notices = () =>
    server.world.state.notifications.list
      .filter(({ title }) => title.startsWith('KSh 130 off at'))
      .map(({ userId, url }) => [userId, url]);
  const reply = await save({ start_mode: 'schedule', starts_at: `${day(2)}T09:30` });
  const { id, starts_at, ends_at } = record(reply.offer);
  // 20 uses at KSh 130 each can save customers KSh 2,600 at most.
  expect(reply.offer).toMatchObject({ status: 'draft', diamonds: 100, max_savings_kes: 2_600 });
  // The times are sent in UTC. 09:30 in Kenya is 06:30, and the last day runs to 23:59:59 in
  // Kenya, which is 20:59:59.
  expect([starts_at, ends_at]).toEqual([`${day(2)} 06:30:00`, `${day(10)} 20:59:59`]);
  // A draft isn't running, so it can't be paused.
  expect(await changeOffer(id, 'pause')).toMatchObject({ error: 'wrong_state' });

  const publish = () => merchant(`${ME}/offer/publish`, { offer_id: id, confirm: true });
  expect((await publish()).offer).toMatchObject({ status: 'scheduled' });
  // Publishing again after a lost reply gives the same answer and no error.
  expect((await publish()).offer).toMatchObject({ status: 'scheduled' });
  // Once an offer is published, its terms can't be saved again.
  expect(await save({ offer_id: id })).toMatchObject({ error: 'wrong_state' });
  const status = async () => record((await merchant(`${ME}/offer`, { offer_id: id })).offer).status;
  expect(notices()).toEqual([]);
  // Three days later, the start on the second day at 09:30 is past. The next step makes it eleven
  // days, which is after the end of the tenth.
  await pass(3 * 24 * 3600_000);
  expect(await status()).toBe('active');
  await pass(8 * 24 * 3600_000);
  expect(await status()).toBe('ended');
  // One notice in total, although the offer has started and ended by now.
  expect(notices()).toEqual([[11, `/community-merchant?merchantId=${SHOP}`]]);
});

test.each([
  [{ ends_at: '' }, 'incomplete'],
  [{ max_redemptions: 0 }, 'incomplete'],
  [{ ends_at: '2020-01-01' }, 'bad_dates'],
  [{ ends_at: '2031-02-30' }, 'bad_dates'],
  [{ start_mode: 'schedule', starts_at: '2020-01-01T08:00' }, 'bad_dates'],
  // This listing already has an offer.
  [{ item_id: 101, discount_value: 50 }, 'other_offer'],
  // This listing is a draft.
  [{ item_id: 114, discount_value: 1 }, 'not_on_sale'],
])('an offer with %j cannot be published', async (changes, error) => {
  const reply = await save(changes);
  const params = { offer_id: record(reply.offer).id, confirm: true };
  // Some of these are refused when the draft is saved, and others only when it is published. The
  // error is taken from whichever call refuses first.
  expect(reply.error ? reply : await merchant(`${ME}/offer/publish`, params)).toMatchObject({
    error,
  });
});

test('an offer pauses when the offer balance is empty, and resumes after a top-up', async () => {
  const { id } = record((await save({})).offer);
  await merchant(`${ME}/offer/publish`, { offer_id: id, confirm: true });
  // Taking away exactly what the pool holds leaves it at 0, whatever it started with.
  changePool(server.world, SHOP, { kind: 'redemption', diamonds: -poolOf(server.world, SHOP) });
  const offer = async () => (await merchant(`${ME}/offer`, { offer_id: id })).offer;
  expect(await offer()).toMatchObject({ status: 'paused', paused_reason: 'funding' });
  // The owner can't resume by hand while the balance can't pay for a single use.
  expect(await changeOffer(id, 'resume')).toMatchObject({ error: 'balance' });

  const params = { amount_kes: 130, method: 'mpesa', phone: '0712 345 678' };
  const { txn } = await merchant(`${ME}/offer-balance/topup`, params);
  expect(txn).toMatchObject({ state: 'pending', diamonds: 100 });
  const readStatus = () => merchant(`${ME}/offer-balance/status`, { txn_id: record(txn).id });
  // The payment is still pending at the first look and done at the second, so the two calls must
  // stay in this order.
  expect(await readStatus()).toMatchObject({ txn: { state: 'pending' }, balance: { diamonds: 0 } });
  expect(await readStatus()).toMatchObject({ txn: { state: 'done' }, balance: { diamonds: 100 } });
  // No call to resume was made: the top-up alone set the offer running again.
  expect(await offer()).toMatchObject({ status: 'active' });
});

test('the owner is told once that the offer balance no longer covers an offer', async () => {
  const { world } = server;
  const { id } = record((await save({})).offer);
  await merchant(`${ME}/offer/publish`, { offer_id: id, confirm: true });
  // Enough to use this offer once and the smaller one once.
  changePool(world, SHOP, { kind: 'redemption', diamonds: 125 - poolOf(world, SHOP) });
  const friend = await signInAs(server, 'friend');
  // Gives the friend enough diamonds for both offers, so that a refusal can't come from the
  // customer's side.
  addDiamonds(world, 12, 200, 'Test');
  const notices = () =>
    world.state.notifications.list.filter(({ title }) => title === 'Your offer balance ran out');
  const { scan_token } = await friend('/api/v1/community/scan', {
    qr_payload: merchantById(world, SHOP)?.counterCode,
  });
  for (const offer_id of [5101, id]) {
    // Runs before each use. In the second round it shows that the first use, which leaves enough
    // for the other offer, sends no notice.
    expect(notices()).toEqual([]);
    const redeemParams = { offer_id, idempotency_key: `of ${offer_id}`, scan_token };
    expect(await friend('/api/v1/community/redeem', redeemParams)).toMatchObject({ success: true });
  }
  // The notice goes to the owner and not to the customer whose use emptied the balance.
  expect(notices()).toMatchObject([{ userId: 14, url: '/merchant-offer-topup' }]);
});

test('owners cannot use their own offers to turn offer diamonds into earnings', async () => {
  const { world } = server;
  const { id } = record((await save({})).offer);
  await merchant(`${ME}/offer/publish`, { offer_id: id, confirm: true });
  // The owner can afford the offer, so the refusal below is about whose shop it is.
  addDiamonds(world, 14, 100, 'Test');
  const balances = () => [balance(world, `shop ${SHOP}`), poolOf(world, SHOP)];
  const before = balances();
  const { scan_token } = await merchant('/api/v1/community/scan', {
    qr_payload: merchantById(world, SHOP)?.counterCode,
  });
  const redeemParams = { offer_id: id, idempotency_key: 'own', scan_token };
  // The attempt through the counter fails outright, while the order below is accepted but gets no
  // saving.
  expect(await merchant('/api/v1/community/redeem', redeemParams)).toMatchObject({
    error: 'own_shop',
  });
  const { order } = await merchant('/api/v1/community/orders/cart/add', { item_id: ITEM, qty: 1 });
  expect(order).toMatchObject({ amounts: { saving: 0 } });
  // Compares the shop's earnings and its offer balance together, so money that moved from one to
  // the other would show.
  expect(balances()).toEqual(before);
});

test('a payment counts even if the owner left the page before approving it', async () => {
  const { id } = record((await save({})).offer);
  await merchant(`${ME}/offer/publish`, { offer_id: id, confirm: true });
  changePool(server.world, SHOP, { kind: 'redemption', diamonds: -poolOf(server.world, SHOP) });
  const params = { amount_kes: 130, method: 'mpesa', phone: '0712 345 005' };
  await merchant(`${ME}/offer-balance/topup`, params);
  // The payment status is never asked for here. Letting a minute pass must be enough for the
  // payment to arrive.
  await pass(60_000);
  expect(await changeOffer(id, 'resume')).toMatchObject({ offer: { status: 'active' } });
});

test('the history adds up to the balance, even with failed payments in it', async () => {
  const { world } = server;
  const topUp = (params: object) => merchant(`${ME}/offer-balance/topup`, params);
  const earnings = () => balance(world, `shop ${SHOP}`);
  // Adds KSh 902.50 to the earnings, so there is enough for the top-up below.
  moveMoney(world, 'outside kes', `shop ${SHOP}`, 90_250, 'Orders');
  const before = earnings();
  // Rounded down to whole shillings, so one shilling more is certain to be above the earnings.
  const max = Math.floor(before / 100);
  expect(await topUp({ amount_kes: max + 1, method: 'earnings' })).toMatchObject({
    error: 'earnings',
  });
  // The earnings would cover this amount, so it is refused for being too small.
  expect(await topUp({ amount_kes: 99, method: 'earnings' })).toMatchObject({ success: false });
  expect(await topUp({ amount_kes: 260, method: 'earnings' })).toMatchObject({
    txn: { state: 'done', diamonds: 200 },
  });
  // KSh 260 is 26,000 hundredths. The two refused top-ups took nothing.
  expect(before - earnings()).toBe(26_000);
  // M-Pesa has too little money for this phone number.
  await topUp({ amount_kes: 500, method: 'mpesa', phone: '0712 345 003' });
  // Gives the payment time to fail, so that it stands in the history as failed and not as pending.
  await pass(60_000);

  const reply = record((await merchant(`${ME}/offer-balance`)).balance);
  const history = records(reply.history);
  expect(history[0]).toMatchObject({ state: 'failed', amount_kes: 500 });
  expect(history.map(({ kind }) => kind)).toEqual(expect.arrayContaining(['gift', 'redemption']));
  const doneEntries = history.filter(({ state }) => state === 'done');
  // The failed payment has to be left out, because its diamonds never reached the balance.
  expect(doneEntries.reduce((sum, { diamonds }) => sum + Number(diamonds), 0)).toBe(reply.diamonds);
});

test('an empty list of offers also says that the shop is paused', async () => {
  // Changes the shop directly in the world, because its owner has no call here to suspend it.
  Object.assign(merchantById(server.world, SHOP) ?? {}, { state: 'suspended' });
  const emptyList = { offers: [], shop_paused: true };
  expect(await merchant(`${ME}/offers`, { status: 'ended' })).toMatchObject(emptyList);
});

test('helpers see neither the offers of a shop nor its sales', async () => {
  for (const helper of server.world.state.market.helpers) {
    // Makes the friend a working helper at once, without accepting an invitation first.
    Object.assign(helper, { state: 'working', userId: 12 });
  }
  const friend = await signInAs(server, 'friend');
  const offerPaths = ['', '/quote', '/save', '/publish', '/state'].map((path) => `/offer${path}`);
  for (const path of ['/insights', '/offers', ...offerPaths]) {
    // The offer exists and the friend does work here, so the refusal can only come from the role.
    expect(await friend(ME + path, { offer_id: 5101 })).toMatchObject({ error: 'owner_only' });
  }
  for (const path of ['', '/topup', '/status']) {
    expect(await friend(`${ME}/offer-balance${path}`)).toMatchObject({ error: 'owner_only' });
  }
});
