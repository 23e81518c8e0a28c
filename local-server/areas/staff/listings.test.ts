/** @jest-environment node */

import { itemById } from '@/local-server/areas/shops';
import type { Item } from '@/local-server/areas/shops/state';
import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records, type Wire } from '@/utils/json';

const ROOT = '/api/v1/admin/community';
const SHOP = '/api/v1/community/merchant/me/listing';
/**
 * Shop 1 is approved, so its listings can go on sale. Shop 13 is not, so publishing there is
 * refused with `not_approved`.
 */
const [KITCHEN, JUICE] = [1, 13];

const { server, staff, member } = newServer('staff', 'member');

/**
 * The offer takes 150 - 120 = 30 off the price, a figure that several tests check. `admin_ref`
 * identifies the form: saves that repeat it change the same listing, so a test that needs a second
 * listing in the same shop sends another one.
 */
const SODA = {
  merchant_id: KITCHEN,
  admin_ref: 'listing-1',
  name: 'Tamarind soda',
  category: 'Groceries',
  track_stock: true,
  stock_qty: 24,
  price: 150,
  offer: { enabled: true, offer_price: 120, diamond_cost: 5, auto_publish: true },
};

/**
 * The merge is shallow: an `offer` in `changes` replaces the whole offer, so tests that alter one
 * field of it spread `SODA.offer` first.
 */
const save = (changes: object) => staff(`${ROOT}/listing/save`, { ...SODA, ...changes });
const act = (item_id: unknown, action: string) =>
  staff(`${ROOT}/listing/set-state`, { item_id, action });

/**
 * Reads the shop as a member, not as staff. The reply is turned into text so that a test can look
 * for a name or a field wherever it is nested.
 */
async function readShop(): Promise<string> {
  const { merchant } = await member('/api/v1/community/merchant', { merchant_id: KITCHEN });
  return JSON.stringify(merchant);
}

test('a new listing of an approved shop is on sale at once, until staff pause it', async () => {
  const { created, listing } = await save({});
  expect({ created, listing }).toMatchObject({
    created: true,
    listing: { status: 'active', offer: { offer_price: 120, discount_amount_kes: 30 } },
  });
  expect(await readShop()).toContain('Tamarind soda');
  const { id } = record(listing);
  await act(id, 'pause');
  expect(await readShop()).not.toContain('Tamarind soda');
  // Read before the resume below, because the check takes the last notification in the list.
  const { notifications } = server.world.state;
  expect(notifications.list.at(-1)).toMatchObject({
    title: 'Tamarind soda is off sale',
    url: `/merchant-listing?itemId=${id}`,
  });
  await act(id, 'resume');
  expect(await readShop()).toContain('Tamarind soda');
  // The listing is on sale again by now, so there is nothing to resume.
  expect(await act(id, 'resume')).toMatchObject({ error: 'wrong_state' });
});

test.each(['pause', 'archive'])(
  'if staff %s a listing, its shop cannot put it back on sale',
  async (action) => {
    const { id } = record((await save({ merchant_id: 1 })).listing);
    const shop = await signInAs(server, 'merchant');
    const ask = (path: string, params: object) => shop(`${SHOP}${path}`, params);
    const { photos } = itemById(server.world, 101) ?? {};
    // Written straight into the state because `SODA` has no photo or description. With both in
    // place, the shop's publish is refused here and works at the end, so what differs is what
    // staff did.
    Object.assign(itemById(server.world, Number(id)) ?? {}, { photos, description: 'Cold' });
    await act(id, action);
    // The shop tries three ways back: one listing, in bulk, and by saving with `publish`. The
    // first two replies aren't checked; the read of the shop below would show the soda if either
    // had worked.
    await ask('/state', { item_id: id, action: 'resume' });
    await ask('/bulk', { item_ids: [id], action: 'resume' });
    const published = await ask('/save', { item_id: id, publish: true });
    expect(published).toMatchObject({ message: expect.stringMatching(/Contact Brivano support/) });
    expect(await readShop()).not.toContain('Tamarind soda');
    await act(id, action === 'archive' ? 'restore' : 'resume');
    // After a resume by staff the listing is already on sale. Pausing it first makes the last
    // check depend on the shop's own publish.
    await ask('/state', { item_id: id, action: 'pause' });
    await ask('/save', { item_id: id, publish: true });
    expect(await readShop()).toContain('Tamarind soda');
  },
);

test('a listing that its shop had paused stays off sale if staff archive it', async () => {
  const { id } = record((await save({})).listing);
  // This is the object in the server's state, not a copy, so `item.state` shows the result of each
  // later request without another lookup.
  const item = itemById(server.world, Number(id)) as Item;
  Object.assign(item, { photos: itemById(server.world, 101)?.photos, description: 'Cold' });
  const shop = await signInAs(server, 'merchant');
  const ask = (path: string, params: object) => shop(`${SHOP}/${path}`, { item_id: id, ...params });
  await ask('state', { action: 'pause', reason: 'other' });
  expect(item.state).toBe('paused');
  // Archiving replaces the shop's own pause with a hold by staff. Without that, the shop could
  // publish an archived listing just as it ends a pause of its own.
  await act(id, 'archive');
  expect(await ask('save', { publish: true })).toMatchObject({ error: 'held' });
  expect(item.state).toBe('archived');
});

test('a copy of a listing that staff took off sale cannot be published, unless staff made the copy', async () => {
  const { id } = record((await save({})).listing);
  await act(id, 'pause');
  const shop = await signInAs(server, 'merchant');
  // Takes the reply to a duplicate request and returns the state that the copy ends in. It gives
  // both copies the same photos, description and stock, so the results differ only by who made the
  // copy.
  const publish = async ({ listing }: Wire) => {
    const item = itemById(server.world, Number(record(listing).id)) as Item;
    const { photos } = itemById(server.world, 101) ?? {};
    Object.assign(item, { photos, description: 'Cold', stock: 5 });
    await shop(`${SHOP}/save`, { item_id: item.id, publish: true });
    return item.state;
  };
  expect(await publish(await shop(`${SHOP}/duplicate`, { item_id: id }))).toBe('draft');
  expect(await publish(await staff(`${ROOT}/listing/duplicate`, { item_id: id }))).toBe('active');
});

test('saving the same form again after a lost reply changes the same listing', async () => {
  // Neither save sends an `item_id`, so the shared `admin_ref` is what leads the second one to the
  // first listing. The search total of 1 confirms that no second soda was made.
  const first = record((await save({})).listing);
  const second = record((await save({ price: 160 })).listing);
  expect(second).toMatchObject({ id: first.id, price: 160, offer: { offer_price: 120 } });
  expect(await staff(`${ROOT}/listings`, { q: 'tamarind' })).toMatchObject({ total: 1 });
  // The offer follows the new price, so the shop isn't told that the price has changed since.
  const offer = server.world.state.market.offers.find(({ itemId }) => itemId === first.id);
  // The form sends the price after the discount, and the state holds the discount. Keeping 120 at
  // the new price means 160 - 120 = 40, up from 30.
  expect(offer).toMatchObject({ discount: 40, priceThen: 160 });
});

test('a draft cannot be published before its shop is approved and it has an offer', async () => {
  // The offer is complete here, so the shop's approval is the one thing that holds this listing
  // back.
  const juice = record((await save({ merchant_id: JUICE })).listing);
  expect(juice.status).toBe('draft');
  expect(await act(juice.id, 'publish')).toMatchObject({ error: 'not_approved' });

  const plain = record((await save({ admin_ref: '2', offer: { enabled: false } })).listing);
  expect(plain).toMatchObject({ status: 'draft', offer: null });
  expect(await act(plain.id, 'publish')).toMatchObject({ error: 'no_offer' });
  // `item_id` now selects the listing, and `admin_ref` is cleared so that the default one isn't
  // sent. This save brings the offer from `SODA`, which removes the reason for `no_offer`.
  await save({ item_id: plain.id, admin_ref: undefined });
  expect(await act(plain.id, 'publish')).toMatchObject({ listing: { status: 'active' } });
  expect(await readShop()).toContain('"discount_amount_kes":30');
});

test('staff do not see an offer that the shop is still preparing, and can add another one', async () => {
  const shop = await signInAs(server, 'merchant');
  // The shop saves this without publishing it, so the offer stays a draft on a listing that is
  // already on sale.
  const draft = { discount_type: 'kes', discount_value: 50, max_redemptions: 3, start_mode: 'now' };
  await shop('/api/v1/community/merchant/me/offer/save', { ...draft, item_id: 102 });
  expect(await staff(`${ROOT}/listing`, { item_id: 102 })).toMatchObject({
    listing: { status: 'active', offer: null },
  });
  // Saving with the offer switched off must not delete the shop's draft. Matching against an array
  // also checks its length, so exactly one offer may be left.
  await save({ item_id: 102, admin_ref: undefined, offer: { enabled: false } });
  const offers = server.world.state.market.offers.filter(({ itemId }) => itemId === 102);
  expect(offers).toMatchObject([{ state: 'draft' }]);
  const { listing } = await save({ item_id: 102, admin_ref: undefined });
  expect(listing).toMatchObject({ offer: { state: 'active', offer_price: 120 } });
});

test('staff and the shop see the same state of an offer that is too large for the price', async () => {
  const { id } = record((await save({})).listing);
  // Set directly, without a save that would work out the discount again. The discount stays at 30,
  // which is more than the price of 25, so there is no offer price to show and staff get null.
  Object.assign(itemById(server.world, Number(id)) ?? {}, { price: 25 });
  const shop = await signInAs(server, 'merchant');
  const { offers } = await shop('/api/v1/community/merchant/me/offers', { status: 'paused' });
  expect(records(offers)).toMatchObject([{ item: { id, price: 25 }, status: 'paused' }]);
  const { listing } = await staff(`${ROOT}/listing`, { item_id: id });
  expect(listing).toMatchObject({ price: 25, offer: { state: 'paused', offer_price: null } });
});

test('an offer cannot be published if its shop has too few diamonds for it', async () => {
  const offer = { ...SODA.offer, diamond_cost: 1_000_000 };
  // The balance is checked for a new listing and for the existing listing 101.
  expect(await save({ offer })).toMatchObject({ error: 'balance' });
  expect(await save({ item_id: 101, offer })).toMatchObject({ error: 'balance' });
  // Without `auto_publish` the save is accepted at the same cost. The balance is then checked when
  // staff publish, so saving first is no way round it.
  const later = { ...offer, auto_publish: false };
  const { id } = record((await save({ offer: later })).listing);
  expect(await act(id, 'publish')).toMatchObject({ error: 'balance' });
  expect(await readShop()).not.toContain('Tamarind soda');
});

test('staff see half a kilo in stock, but members cannot order it', async () => {
  // Half a kilo is more than nothing, so staff see 'low' and not an empty stock. The cart request
  // names no quantity and is refused with `out_of_stock`.
  const { listing } = await save({ stock_qty: 0.5, unit: 'kg' });
  expect(listing).toMatchObject({ stock_qty: 0.5, stock_state: 'low' });
  const adding = { item_id: record(listing).id };
  expect(await member('/api/v1/community/orders/cart/add', adding)).toMatchObject({
    error: 'out_of_stock',
  });
});

// Several rows sit on a limit. An offer price of 150 equals the price and leaves no discount, and
// 0 would make the item free. In the rows with dates, one offer ends before it starts and the
// other has already ended.
test.each([
  [{ price: 0 }],
  [{ stock_qty: -1 }],
  [{ offer: { ...SODA.offer, offer_price: 150 } }],
  [{ offer: { ...SODA.offer, offer_price: 0 } }],
  [{ offer: { ...SODA.offer, diamond_cost: 0 } }],
  [{ offer: { ...SODA.offer, starts_at: '2026-10-31 21:00:00', ends_at: '2026-10-01 20:59:59' } }],
  [{ offer: { ...SODA.offer, ends_at: '2020-01-31 20:59:59' } }],
  [{ photos: [{ name: 'x.jpg', mimetype: 'image/jpeg', data: 'bm8=' }] }],
])('a refused save changes nothing: %j', async (changes) => {
  // A deep copy is needed: a plain reference would change along with the state, and the comparison
  // at the end would pass whatever the saves did.
  const before = structuredClone(server.world.state.market);
  // Each row is tried on an existing listing and then on a new one, since a save could leave a
  // half-made change in either case.
  expect(await save({ item_id: 101, ...changes })).toMatchObject({ success: false });
  expect(await save(changes)).toMatchObject({ success: false });
  expect(server.world.state.market).toEqual(before);
});

test('a new photo replaces the cover, and sending it again adds no copy', async () => {
  const photos = ['iVBORw0KGgo=', 'iVBORw0KGgoA'].map((data) => ({
    name: 'new.png',
    mimetype: 'image/png',
    data,
  }));
  // The list now holds the old cover and then `second.jpg`. The new photos take the place of the
  // cover alone, so `second.jpg` must still come last.
  const item = server.world.state.market.items.find(({ id }) => id === 101);
  item?.photos.push('/media/second.jpg');
  await save({ item_id: 101, photos });
  // Sent again after a lost reply.
  const { listing } = await save({ item_id: 101, photos });
  expect(record(listing).photo_url).toMatch(/png$/);
  expect(item?.photos).toEqual([
    expect.stringMatching(/png$/),
    expect.stringMatching(/png$/),
    '/media/second.jpg',
  ]);
  // Three photos and three more make six. Saving again with one photo brings the list down to
  // five.
  item?.photos.push('/media/3.jpg', '/media/4.jpg', '/media/5.jpg');
  await save({ item_id: 101, photos: photos.slice(0, 1) });
  expect(item?.photos).toHaveLength(5);
});

test('lists are filtered, searched and sorted, with a count for each filter', async () => {
  // The IDs keep the order of the reply, so the same helper serves for checking both filters and
  // sorting.
  const ask = async (filter: object) => {
    const reply = await staff(`${ROOT}/listings`, { merchant_id: KITCHEN, ...filter });
    const rows = records(reply.listings);
    return { counts: reply.counts, rows, ids: rows.map(({ id }) => id) };
  };
  const all = await ask({ sort: 'price' });
  const low = await ask({ status: 'low_stock' });
  // The counts are compared with the lengths of the lists themselves, so a count that follows a
  // different rule from its filter fails here.
  expect(all.counts).toMatchObject({ all: all.ids.length, archived: 1, low_stock: low.ids.length });
  expect(low.ids).toEqual(expect.arrayContaining([111, 112]));
  // Sorting goes by what a member would pay: the offer price if there is one, otherwise the full
  // price. The soda would sort as 120, not 150.
  const paid = all.rows.map(({ price, offer }) => Number(record(offer).offer_price ?? price));
  // Sorts a copy, because `sort` works in place and would otherwise make the two sides equal
  // whatever the server sent.
  expect(paid).toEqual([...paid].sort((a, b) => a - b));
  // The search ignores case.
  expect((await ask({ q: 'PILAU' })).ids).toEqual([101]);
});
