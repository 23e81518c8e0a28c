/** @jest-environment node */

import { itemById, merchantById } from '@/local-server/areas/shops';
import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { list, record, records } from '@/utils/json';

const ME = '/api/v1/community/merchant/me';
/**
 * The tests rely on the starting data for these: the shop under test owns the first four, and the
 * last one belongs to another shop.
 */
const [PILAU, LIVE, SOLD_OUT, PAUSED, OTHER_SHOP] = [101, 111, 112, 113, 201];
const PHOTO = { name: 'a.png', mimetype: 'image/png', data: 'iVBORw0KGgo=' };

const { server, merchant } = newServer('merchant');

const save = (params: object) => merchant(`${ME}/listing/save`, params);
const setState = (item_id: unknown, action: string, more: object = {}) =>
  merchant(`${ME}/listing/state`, { item_id, action, ...more });
/**
 * Asks as the owner, so the reply also has the offer.
 */
const detail = async (item_id: number) =>
  record((await merchant(`${ME}/listing/detail`, { item_id })).listing);

/**
 * Returns what a member sees of the shop as one text, so that a test can look for a name without
 * knowing where it stands in the reply.
 */
async function shopText(): Promise<string> {
  const member = await signInAs(server, 'member');
  return JSON.stringify((await member('/api/v1/community/merchant', { merchant_id: 1 })).merchant);
}

test('a listing can be filled in step by step, and is published when nothing is missing', async () => {
  const { listing, created } = await save({ name: 'Ginger tea', type: 'product' });
  expect({ listing, created }).toMatchObject({ created: true, listing: { status: 'draft' } });
  const item_id = record(listing).id;
  const refusal = await save({ item_id, publish: true });
  expect(list(refusal.problems)).toEqual(
    expect.arrayContaining(['Set a price.', 'Add at least one photo.']),
  );
  // The message repeats the first problem, for screens that show just one line.
  expect(refusal.message).toBe(list(refusal.problems)[0]);

  await save({ item_id, category: 'Groceries', description: 'Fresh.', photos: [PHOTO, PHOTO] });
  await save({ item_id, price: 90, compare_at_price: 80, track_stock: true, stock_qty: 0 });
  // Two problems are left: the earlier price of 80 isn't above the price of 90, and tracked stock
  // is 0. The next call removes both.
  expect(list((await save({ item_id, publish: true })).problems)).toHaveLength(2);
  await save({ item_id, compare_at_price: null, stock_qty: 4 });
  // After a lost reply, the shop publishes it again.
  for (const _ of [1, 2]) {
    // The second round finds the listing active, so the route skips publishing and gives the same
    // reply instead of an error.
    expect(await save({ item_id, publish: true })).toMatchObject({
      created: false,
      listing: { name: 'Ginger tea', status: 'active', photo_count: 2, stock_qty: 4 },
    });
  }
  expect(await shopText()).toContain('Ginger tea');
});

test('a published listing cannot lose details that it needs', async () => {
  // Each of these takes away a detail that the listing had before. A price of 0 gets past the
  // check for the lowest price, which looks at prices between 0 and 1, and is refused as a missing
  // detail.
  for (const brokenDetail of [{ name: ' ' }, { price: 0 }, { fulfil_pickup: false }]) {
    expect(await save({ item_id: LIVE, ...brokenDetail })).toMatchObject({ error: 'incomplete' });
  }
  // An empty description is allowed. The stock stays at 3 because the call doesn't mention it.
  expect(await save({ item_id: LIVE, description: '', price: 170 })).toMatchObject({
    listing: { description: '', price: 170, stock_qty: 3 },
  });
  expect(await save({ item_id: LIVE, photos: Array(6).fill(PHOTO) })).toMatchObject({
    error: 'too_many',
  });
  // A listing of another shop gets the same error as an id that doesn't exist.
  expect(await save({ item_id: OTHER_SHOP, price: 1 })).toMatchObject({
    error: 'listing_not_found',
  });
});

test('a live listing that never had a photo can be changed without one', async () => {
  const beansId = 103;
  // Changes the stored item directly, because a save without photos keeps the old ones.
  Object.assign(itemById(server.world, beansId) ?? {}, { photos: [] });
  expect(await save({ item_id: beansId, price: 0.5 })).toMatchObject({ error: 'invalid_price' });
  // The missing photo was already missing before the call, so it isn't a new fault. The stock of
  // 2.5 is rounded down to 2.
  expect(
    await save({ item_id: beansId, price: 160, track_stock: true, stock_qty: 2.5 }),
  ).toMatchObject({ listing: { price: 160, stock_qty: 2, photo_count: 0 } });
});

test('a listing without its own preparation time uses the time of its shop', async () => {
  const shop = merchantById(server.world, 1);
  for (const prepMinutes of [30, 45]) {
    Object.assign(shop ?? {}, { prepMinutes });
    // The listing is saved with the same 30 minutes as the shop, so no time of its own is stored.
    // That is why it shows 45 once the shop changes to 45.
    if (prepMinutes === 30) await save({ item_id: LIVE, prep_minutes: 30 });
    expect(await detail(LIVE)).toMatchObject({ prep_minutes: prepMinutes });
  }
});

test('pausing a listing also pauses its offer, until the chosen time in Kenya', async () => {
  const { world } = server;
  // The text is cut from a UTC time but read as Kenyan time, which is three hours ahead. Four
  // hours from now in UTC is therefore one hour from now, less the seconds that were cut off.
  const resumeTime = new Date(world.now() + 4 * 3600_000).toISOString().slice(0, 16);
  const pause = (resume_at: string) =>
    setState(PILAU, 'pause', { reason: 'restocking', resume_at });
  expect(await pause('2020-01-01T08:00')).toMatchObject({ error: 'invalid_time' });
  // There is no month 13, so this tests a date that can't be read, not one in the past.
  expect(await pause('2027-13-01T08:00')).toMatchObject({ error: 'invalid_time' });
  expect(await pause(resumeTime)).toMatchObject({ listing: { status: 'paused' } });
  expect(await detail(PILAU)).toMatchObject({
    pause_reason: 'restocking',
    offer: { status: 'paused' },
  });
  // The argument is worked out while the spy still calls the real clock, so the clock then stands
  // still one hour later. By then the pause is over, and no call was needed to end it.
  jest.spyOn(world, 'now').mockReturnValue(world.now() + 3600_000);
  expect(await detail(PILAU)).toMatchObject({ status: 'active', offer: { status: 'active' } });
});

test('when several listings are paused at once, those that cannot be paused are reported', async () => {
  // The second LIVE must be dropped. Otherwise it would fail as already paused, and appear in both
  // lists.
  const item_ids = [LIVE, PAUSED, OTHER_SHOP, LIVE];
  expect(await merchant(`${ME}/listing/bulk`, { item_ids, action: 'pause' })).toMatchObject({
    done: [LIVE],
    failed: [
      { message: expect.stringContaining('paused') },
      { message: 'We could not find that listing.' },
    ],
  });
});

test('a listing no longer needs attention after it was restocked', async () => {
  const ask = (status: string, q = '') => merchant(`${ME}/listings`, { status, q });
  const before = await ask('attention');
  expect(records(before.listings).map(({ id }) => id)).toEqual([LIVE, SOLD_OUT]);
  await merchant(`${ME}/listing/stock`, { item_id: SOLD_OUT, stock_qty: 40 });
  // The search ignores upper and lower case, and doesn't narrow the counts: they cover all
  // listings of the shop.
  expect(await ask('all', 'PICKLE')).toMatchObject({
    counts: { attention: 1, archived: 1 },
    listings: [{ stock_state: 'ok', stock_qty: 40 }],
  });
});
