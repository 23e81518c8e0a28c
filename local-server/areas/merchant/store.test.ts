/** @jest-environment node */

import { accountById } from '@/local-server/areas/accounts';
import { itemById, merchantById } from '@/local-server/areas/shops';
import { openLabel, windowsOn } from '@/local-server/areas/shops/hours';
import { decideChange } from '@/local-server/areas/shops/merchants';
import type { Hours, Item, Merchant } from '@/local-server/areas/shops/state';
import { DAY, HOUR } from '@/local-server/kernel/days';
import type { Account } from '@/local-server/kernel/world';
import { type Ask, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { list, record, records, text } from '@/utils/json';

const ME = '/api/v1/community/merchant/me';
const INVITES = '/api/v1/community/merchant/staff-invites';
const PHOTO = { name: 'a.png', mimetype: 'image/png', data: 'iVBORw0KGgo=' };
const FRIEND = '0700 000 012';

const { server, merchant, friend } = newServer('merchant', 'friend');

/**
 * Leaving photos out differs from passing an empty list: the tests that choose which photos to
 * keep pass a list even if nothing is uploaded.
 */
const save = (values: object, photos?: object[]) =>
  merchant(`${ME}/store/save`, { values, photos });
const readStore = async () => record((await merchant(`${ME}/store`)).store);
/**
 * Looks the shop up at each call, so an assertion sees the state after the latest save.
 */
const shop = () => merchantById(server.world, 1) as Merchant;

test('changes to checked details wait for staff, and later changes to other details keep them waiting', async () => {
  const { name, category_id, address, latitude, longitude } = await readStore();
  // The checked details as they are now. Sending them again asks for no change, which the second
  // save below depends on.
  const current = { name, category_id, address, latitude, longitude };
  const requested = { ...current, name: 'Zawadi Kitchen', address: 'Kenyatta Avenue, Nakuru' };
  // One save is split: the text about the shop applies at once, while the name in the reply is
  // still the old one and the new name waits in pending_change.
  expect(await save({ ...requested, about: 'Open late.' })).toMatchObject({
    sent_for_review: true,
    store: {
      name,
      about: 'Open late.',
      pending_change: {
        changes: [
          { label: 'Name', from: name, to: 'Zawadi Kitchen' },
          { label: 'Location', from: address, to: 'Kenyatta Avenue, Nakuru' },
        ],
      },
    },
  });
  // This sends the old name and address again, yet both waiting changes remain. Nothing new was
  // asked for, so sent_for_review is false.
  expect(await save({ ...current, about: 'Open later.' })).toMatchObject({
    sent_for_review: false,
    store: { about: 'Open later.', pending_change: { changes: [{}, {}] } },
  });
  const [change] = server.world.state.market.changes.filter(({ merchantId }) => merchantId === 1);
  // The condition is there for the type. If no change were found, nothing would be approved and
  // the next expectation would fail.
  if (change) decideChange(server.world, change, true, '');
  expect(await readStore()).toMatchObject({
    name: 'Zawadi Kitchen',
    address: 'Kenyatta Avenue, Nakuru',
    pending_change: null,
  });
});

test('a shop that moves within its town keeps the town, even if the new address leaves it out', async () => {
  // The address names no town, and the approved one must end with Nairobi.
  await save({ address: 'Ngong Road, Kilimani', latitude: -1.2998, longitude: 36.7811 });
  const [change] = server.world.state.market.changes.filter(({ merchantId }) => merchantId === 1);
  if (change) decideChange(server.world, change, true, '');
  expect(await readStore()).toMatchObject({ address: 'Ngong Road, Kilimani, Nairobi' });
});

test('a refused save changes nothing, and photos are kept by their ids', async () => {
  const firstPhoto = text(list((await readStore()).photos)[0]);
  // Photos are known by the number in the a parameter of their URL: a URL ending in ?a=7 gives 7.
  // Without that parameter the result is NaN.
  const idOf = (photo: unknown) => Number(/[?&]a=(\d+)/.exec(text(photo))?.[1]);
  // Each refused save also has a valid new text, so the check of about below shows that no part of
  // a refused save is kept.
  expect(await save({ about: 'New', phone: '12' })).toMatchObject({ error: 'invalid_phone' });
  // Keeping no photo and uploading none would leave the shop without photos.
  expect(await save({ about: 'New', keep_photo_ids: [] }, [])).toMatchObject({
    error: 'photo_missing',
  });
  expect((await readStore()).about).not.toBe('New');

  // The kept photo comes first and the upload second, so the second entry is the new photo.
  const uploadReply = await save({ keep_photo_ids: [idOf(firstPhoto)] }, [PHOTO]);
  const [, secondPhoto] = list(record(uploadReply.store).photos);
  // Leaving out the first id removes that photo, and just the second remains.
  const reply = await save({ keep_photo_ids: [idOf(secondPhoto)] }, []);
  expect(record(reply.store).photos).toEqual([secondPhoto]);
  // One kept photo and six uploads make seven, so kept photos and uploads count together.
  expect(await save({ keep_photo_ids: [idOf(secondPhoto)] }, Array(6).fill(PHOTO))).toMatchObject({
    error: 'too_many',
  });
});

/**
 * These terms are accepted as they are. The radius is not a number, but the areas mode doesn't
 * need it, and the list of areas has an empty entry and a repeated one. Each case below changes a
 * field or two to make the terms impossible.
 */
const TERMS = {
  fulfil_pickup: true,
  fulfil_delivery: true,
  prep_minutes: 30,
  delivery_area_mode: 'areas',
  delivery_radius_km: '..',
  delivery_areas: 'Kilimani, Lavington,, Kilimani',
  delivery_fee_mode: 'flat',
  delivery_fee: '150',
  delivery_base_fee: '',
  delivery_per_km: '',
  min_order: '',
};

// Some cases just switch the mode, which makes a field matter that was harmless before: with
// radius, the unreadable distance is refused, and with distance, the empty base fee and fee per km
// are.
test.each([
  [{ fulfil_pickup: false, fulfil_delivery: false }, 'Offer pickup, delivery or both.'],
  [{ delivery_areas: ' , ' }, 'Name at least one area you deliver to.'],
  [{ delivery_area_mode: 'radius' }, 'Set how far you deliver.'],
  [{ delivery_area_mode: 'radius', delivery_radius_km: '0' }, 'Set how far you deliver.'],
  [{ delivery_fee: '' }, 'Set the delivery fee, or choose free delivery.'],
  [{ delivery_fee_mode: 'distance' }, 'Set the base fee and the fee per km.'],
  [{ min_order: '1.2.3' }, 'Enter the smallest order in KSh.'],
  [{ prep_minutes: null }, 'Enter the preparation time in minutes, up to a week.'],
])('delivery terms that nobody could order with are refused: %j', async (oddTerms, message) => {
  expect(await save({ ...TERMS, ...oddTerms })).toMatchObject({ message });
  // The shop starts with radius while TERMS asks for areas, so in the cases that keep areas this
  // shows that a refused save left the old terms in place.
  expect(shop().delivery.areaMode).toBe('radius');
});

test('a cart uses new delivery terms and opening hours as soon as they are saved', async () => {
  const member = await signInAs(server, 'member');
  const cart = await member('/api/v1/community/orders/cart/add', { item_id: 101 });
  const order_id = record(cart.order).id;
  // Adds the cart's id to each request, so the calls below name just what they change.
  const ask = (path: string, params: object = {}) =>
    member(`/api/v1/community/orders${path}`, { order_id, ...params });
  await save(TERMS);
  const toKilimani = { mode: 'delivery', area: 'Kilimani' };
  // The cart was made before the terms were saved, and it still gets the new flat fee, sent as
  // text and returned as the number 150.
  expect(await ask('/fulfilment', toKilimani)).toMatchObject({
    order: { amounts: { fee: 150 } },
  });

  const day = { open: '10:00', close: '15:30', closed: false };
  const shut = { closed: true };
  const hours = { mon: day, tue: day, wed: day, thu: day, fri: day, sat: shut, sun: shut };
  const slots = async () => records((await ask('/slots')).days);
  await save({ hours });
  const openDays = await slots();
  expect(openDays.length).toBeGreaterThan(3);
  // Slots last two hours from opening, and the last is cut short at closing time: 10:00 to 15:30
  // gives two full slots and one of 90 minutes.
  expect(openDays.at(-1)?.slots).toEqual(['10:00-12:00', '12:00-14:00', '14:00-15:30']);
  const { date } = openDays.at(-1) ?? {};
  const slotParams = { mode: 'pickup', date, slot: '14:00-15:30', contact_name: 'Amina' };
  expect(await ask('/fulfilment', slotParams)).toMatchObject({ success: true });
  // Saturday and Sunday are already shut, so this closes the whole week and takes away the slot
  // that the cart has just chosen.
  await save({ hours: { ...hours, mon: shut, tue: shut, wed: shut, thu: shut, fri: shut } });
  expect(await slots()).toEqual([]);
  // The cart isn't emptied: it reports the lost slot as an issue, so the customer can choose
  // another.
  expect(record((await ask('/get')).order).issues).toContainEqual(
    expect.objectContaining({ code: 'slot' }),
  );
  // Opening and closing at the same time is refused, not read as a full day.
  expect(await save({ hours: { mon: { open: '10:00', close: '10:00' } } })).toMatchObject({
    error: 'invalid_hours',
  });
});

test('listings change with a shop that stops offering pickup or delivery', async () => {
  const [cake, stew] = [101, 102].map((id) => itemById(server.world, id) as Item);
  await save(TERMS);
  // The cake could be picked up but not delivered, so a shop without pickup would leave no way to
  // get it.
  Object.assign(cake as Item, { pickup: true, delivery: false });
  await save({ ...TERMS, fulfil_pickup: false });
  // The cake is switched to delivery so that it can still be ordered, and the stew just loses
  // pickup.
  expect([cake, stew]).toMatchObject([
    { pickup: false, delivery: true },
    { pickup: false, delivery: true },
  ]);
  const [notice] = server.world.state.notifications.list.filter(({ title }) =>
    /listings/.test(title),
  );
  // The owner is told by name which listing changed in this way.
  expect(notice?.body).toContain(`can only be delivered now: ${cake?.name}`);
  // The rule also holds the other way: a listing can't choose pickup again while the shop only
  // delivers.
  expect(
    await merchant(`${ME}/listing/save`, {
      item_id: 101,
      fulfil_pickup: true,
      fulfil_delivery: false,
    }),
  ).toMatchObject({ message: 'Your shop only delivers. Choose delivery.' });
});

test('a shop says whether it is open in Kenyan time', () => {
  const day = { open: '08:00', close: '20:00', closed: false };
  const shut = { ...day, closed: true };
  // Closes before it opens by the clock, which means that it runs past midnight into Friday.
  const late = { open: '18:00', close: '02:00', closed: false };
  const hours: Hours = { mon: day, tue: day, wed: day, thu: late, fri: shut, sat: shut, sun: shut };
  /** A Monday. */
  const midnight = Date.UTC(2026, 0, 5) - 3 * HOUR;
  // Days count from Monday and hours from midnight in Kenya, three hours ahead of UTC, so at(3,
  // 19) is Thursday at 19:00.
  const at = (days: number, hour: number) => openLabel(hours, midnight + days * DAY + hour * HOUR);
  // The opening hour counts as open and the closing hour as closed. Friday at 1:00 still belongs
  // to Thursday's late opening although Friday is shut; from 2:00 the next opening is on Monday,
  // which is named by its day on Friday and called tomorrow on Sunday.
  expect([at(0, 7), at(0, 8), at(0, 20), at(3, 19), at(4, 1), at(4, 2), at(6, 12)]).toEqual([
    'Closed until 8:00',
    'Open until 20:00',
    'Closed until tomorrow 8:00',
    'Open until 2:00',
    'Open until 2:00',
    'Closed until Mon 8:00',
    'Closed until tomorrow 8:00',
  ]);
  const closed = { mon: shut, tue: shut, wed: shut, thu: shut, fri: shut, sat: shut, sun: shut };
  // With no opening in the whole week, there is no next time to name.
  expect(openLabel(closed, midnight)).toBe('Closed for now');
  // 8 January 2026 is a Thursday. Its windows stop at 23:59, although the shop stays open until
  // 2:00.
  expect(windowsOn(hours, Math.floor(Date.UTC(2026, 0, 8) / DAY))).toEqual([
    '18:00-20:00',
    '20:00-22:00',
    '22:00-23:59',
  ]);
});

/**
 * The test below calls these without parameters and expects owner_only, so the role has to be
 * checked before the parameters are read.
 */
const OWNERS_ALONE = [
  ...['/payout', '/payout/withdraw', '/payout/number/start', '/payout/number/confirm'],
  ...['/store/save', '/staff/invite', '/staff/remove'],
  ...['/offer', '/offer/quote', '/offer/save', '/offer/publish', '/offer/state'],
  ...['/offer-balance', '/offer-balance/topup', '/offer-balance/status'],
];

test("helpers join with their own account, never get the owner's rights, and lose access at once when removed", async () => {
  const member = await signInAs(server, 'member');
  const invitesOf = async (ask: Ask) => records((await ask(INVITES)).invites);
  const [{ id: invite_id } = {}] = await invitesOf(friend);
  // Even if the phone number with which they were invited now belongs to another member.
  const [stranger, invitee] = [11, 12].map((id) => accountById(server.world, id) as Account);
  // The array on the right is built before either phone is written, so the two numbers trade
  // places without a third variable.
  if (stranger && invitee) [stranger.phone, invitee.phone] = [invitee.phone, stranger.phone];
  // An invitation belongs to the account that was invited, not to whoever has the number now. The
  // next request shows that knowing its id doesn't help either.
  expect(await invitesOf(member)).toEqual([]);
  const acceptParams = { invite_id, accept: true };
  expect(await member(`${INVITES}/respond`, acceptParams)).toMatchObject({ error: 'invite_gone' });
  // An invitation alone gives no access: the shop opens to the helper after they accept.
  expect(await friend(ME)).toMatchObject({ error: 'not_merchant' });
  // After a lost reply, they accept again.
  for (const _ of [1, 2]) {
    expect(await friend(`${INVITES}/respond`, acceptParams)).toMatchObject({ state: 'working' });
  }
  for (const path of ['', '/orders', '/listings', '/store', '/staff']) {
    expect(await friend(ME + path, { status: 'all' })).toMatchObject({ success: true });
  }
  for (const path of OWNERS_ALONE) {
    expect(await friend(ME + path)).toMatchObject({ error: 'owner_only' });
  }
  const { staff } = await merchant(`${ME}/staff`);
  // The second row is the helper, after the owner. It still shows the number ending in 012 after
  // the swap above.
  const helper = records(staff)[1];
  expect(helper).toMatchObject({ role: 'staff', state: 'working', phone_masked: '0700 *** 012' });
  await merchant(`${ME}/staff/remove`, { staff_id: helper?.id });
  // The helper doesn't sign in again in between, so the removal must take effect on the session
  // they already have.
  expect(await friend(ME)).toMatchObject({ error: 'not_merchant' });
  const notices = async (ask: Ask, title: RegExp) =>
    records((await ask('/api/v1/community/notifications')).notifications).filter((notice) =>
      title.test(text(notice.title)),
    );
  // The invitation was accepted twice, but the owner hears of it once.
  expect(await notices(merchant, /joined your team$/)).toHaveLength(1);
  expect(await notices(friend, /^You no longer help at/)).toHaveLength(1);
});

test('only members who can accept an invitation get one, and only once', async () => {
  const invite = (phone: string) => merchant(`${ME}/staff/invite`, { phone });
  // Three different refusals: a number that isn't valid, a valid one without an account, and the
  // owner's own.
  expect(await invite('2 3456 7890')).toMatchObject({ error: 'invalid_phone' });
  expect(await invite('0799 999 999')).toMatchObject({ error: 'no_account' });
  expect(await invite('0700 000 014')).toMatchObject({ error: 'own_number' });
  // The invited member is listed beside the owner before they have answered.
  expect(records((await invite(FRIEND)).staff)).toHaveLength(2);
  const [{ id: invite_id } = {}] = records((await friend(INVITES)).invites);
  await friend(`${INVITES}/respond`, { invite_id, accept: false });
  // Declining takes the row away again, and the next line shows that the same member can then be
  // invited once more.
  expect(records((await merchant(`${ME}/staff`)).staff)).toHaveLength(1);
  expect(records((await invite(FRIEND)).staff)).toHaveLength(2);
});
