/** @jest-environment node */

import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records } from '@/utils/json';
import { hoursLabel } from './hours';
import {
  archiveItem,
  duplicateItem,
  itemState,
  newItem,
  pauseItem,
  problemsOf,
  publishItem,
} from './listings';
import {
  approveMerchant,
  isListed,
  reactivateMerchant,
  requestChanges,
  submitForReview,
  suspendMerchant,
} from './merchants';
import { offerState, offersOn } from './offers';
import { changePool, poolOf } from './pool';
import type { Item, Merchant } from './state';

/**
 * Ids of seeded shops: the first is already listed, the second still waits for approval. The tests
 * also rely on seeded listings, prices and offers.
 */
const [KITCHEN, JUICE] = [1, 13];
const CHECKS = { business: true, owner: true, registration: true, kra: true };

const { server, member } = newServer('member');

/**
 * Looks the shop up at each call, so a test gets the object that the state holds at that moment.
 */
const merchant = (id: number) =>
  server.world.state.market.merchants.find((one) => one.id === id) as Merchant;
const item = (id: number) => server.world.state.market.items.find((one) => one.id === id) as Item;

const openShop = (merchant_id: number) => member('/api/v1/community/merchant', { merchant_id });

/**
 * Turns the whole shop page into text, so a name is found wherever it appears, not just among the
 * listings.
 */
async function shownItems(): Promise<string> {
  return JSON.stringify((await openShop(KITCHEN)).merchant);
}

// The steps build on each other: the shop goes from waiting to sent back, submitted again,
// approved, suspended and reactivated, so their order matters.
test('members see a shop once it is approved, with the listings that waited for the approval', async () => {
  const { world } = server;
  const juice = merchant(JUICE);
  expect(await openShop(JUICE)).toMatchObject({ error: 'merchant_not_listed' });

  // Sending the shop back makes an approval out of date. It must be submitted again before staff
  // can approve it.
  requestChanges(world, juice, ['Location wrong'], '');
  expect(() => approveMerchant(world, juice, '', CHECKS)).toThrow(
    'has changed since you opened it',
  );
  submitForReview(world, juice);
  // One missing check is enough to refuse, and the refusal must leave the shop ready for the
  // approval below.
  expect(() => approveMerchant(world, juice, '', { ...CHECKS, kra: false })).toThrow('four checks');

  const job = { id: 1, merchantId: KITCHEN, phone: '', invitedBy: 14, at: 0 };
  // Gives the shop's owner a job at the other shop. It is the only entry, so the empty list after
  // the approval shows that this job was removed.
  world.state.market.helpers = [{ ...job, userId: juice.ownerId, state: 'working' }];
  const first = approveMerchant(world, juice, 'Seen', CHECKS);
  expect(world.state.market.helpers).toEqual([]);
  expect(first).toMatchObject({
    already: false,
    published: [{ name: 'Sugar cane juice, 500 ml' }],
  });
  // Approving twice is harmless and publishes nothing more. toEqual would also fail if the second
  // reply contained a token.
  expect(approveMerchant(world, juice, '', CHECKS)).toEqual({ already: true, published: [] });
  // The token is handed out in the reply, and must not be readable anywhere in the stored state.
  expect(JSON.stringify(world.state)).not.toContain(first.token);
  expect(await openShop(JUICE)).toMatchObject({
    merchant: { items: [{ price: 120 }], offers: [{ discount_amount_kes: 30 }] },
  });

  // A function, because the newest notice has to be looked up again after each change.
  const notice = () =>
    world.state.notifications.list.findLast((one) => one.userId === juice.ownerId);
  suspendMerchant(world, juice);
  expect(notice()?.title).toBe(`${juice.name} is paused`);
  // Members get a different error for a suspended shop than for one that was never listed, while
  // its owner can still open it.
  expect(await openShop(JUICE)).toMatchObject({ error: 'merchant_suspended' });
  const owner = await signInAs(server, 'friend');
  const reply = await owner('/api/v1/community/merchant', { merchant_id: JUICE });
  expect(reply).toMatchObject({ merchant: { id: JUICE } });
  reactivateMerchant(world, juice);
  expect(isListed(world, juice)).toBe(true);
  expect(notice()?.title).toBe(`${juice.name} is no longer paused`);
});

test('the nearest shops come first, and the list keeps to its limit', async () => {
  const inMombasa = { mode: 'nearby', lat: -4.04, lng: 39.67 };
  const idsOf = async (params: object) => {
    const { merchants } = await member('/api/v1/community/merchants', params);
    return (merchants as Merchant[]).map(({ id }) => id);
  };
  const ids = await idsOf(inMombasa);
  // No shop has id 0, so an empty list makes the test fail here instead of passing unnoticed.
  expect(merchant(ids[0] ?? 0).city).toBe('Mombasa');
  // This shop is only online.
  expect(merchant(ids.at(-1) ?? 0).isOnlineOnly).toBe(true);
  // Shows that the limit applies after sorting: the short list must be the start of the full one,
  // not three other shops in order.
  expect(await idsOf({ ...inMombasa, limit: 3 })).toEqual(ids.slice(0, 3));
});

test('members can only see and buy what is for sale', async () => {
  const { world } = server;
  expect(await shownItems()).not.toMatch(/Ramadan|Catering|hamper/);

  const pilau = item(101);
  // The item goes into the cart before the pause, to cover both cases: a cart that already holds
  // it reports an issue, and adding it again is refused.
  await member('/api/v1/community/orders/cart/add', { item_id: pilau.id });
  pauseItem(world, pilau, { reason: 'restocking', resumeAt: world.now() + 60_000 });
  expect(await shownItems()).not.toContain('Pilau');
  expect(await member('/api/v1/community/orders/cart', { merchant_id: KITCHEN })).toMatchObject({
    order: { issues: [{ code: 'gone' }] },
  });
  const refused = await member('/api/v1/community/orders/cart/add', { item_id: pilau.id });
  expect(refused.error).toBe('item_not_found');

  // Shares the state with the real world but has a clock 61 seconds ahead, just past the pause of
  // 60 seconds.
  const later = { ...world, now: () => world.now() + 61_000 };
  // Uses a copy without stock, since itemState changes the listing it is given. Sold out, it stays
  // paused although its time is over.
  expect(itemState(later, { ...pilau, stock: 0 })).toBe('paused');
  // This call ends the pause for good: it stores the active state and deletes the pause, which the
  // last check depends on.
  expect(itemState(later, pilau)).toBe('active');
  // If the last one is sold after that, the listing isn't paused again.
  pilau.stock = 0;
  expect(itemState(later, pilau)).toBe('active');
});

test('a copy starts as a draft, and archiving a listing ends its offers', () => {
  const { world } = server;
  const pilau = item(101);
  const copy = duplicateItem(world, pilau);
  expect(copy).toMatchObject({ state: 'draft', name: 'Pilau with kachumbari (copy)' });
  expect(offersOn(world, copy)).toEqual([]);
  // publishItem checks the state but not the missing details, so the copy can go live straight
  // away.
  publishItem(world, copy);
  archiveItem(world, pilau);
  // Archiving keeps the offer in the list and marks it as ended, so its record can still be found.
  expect(offersOn(world, pilau).map((offer) => offerState(world, offer))).toEqual(['ended']);
  expect(problemsOf(newItem(world, merchant(KITCHEN)), merchant(KITCHEN))).toContain(
    'Set a price.',
  );
});

test('an offer pauses if the price is too low for it, or the shop has too few diamonds', () => {
  const { world } = server;
  const [offer] = offersOn(world, item(101));
  if (!offer) throw new Error('The seed has no offer');
  // At a price of 100 the offer pauses, and at 101, further down, it is active again. The two
  // prices mark the exact limit.
  item(101).price = 100;
  expect(offerState(world, offer)).toBe('paused');

  const [beans] = offersOn(world, item(103));
  // Brings the pool to 9 diamonds whatever the seed put in: a pool of 50 would need a change of 9
  // - 50 = -41.
  const left = 9 - poolOf(world, KITCHEN);
  changePool(world, KITCHEN, { kind: 'redemption', diamonds: left });
  // Reads the stored fields directly, to show that the change to the pool itself paused the offer
  // and noted why.
  expect(beans).toMatchObject({ state: 'paused', outOfFunds: true });

  // New diamonds only resume offers that were paused for lack of diamonds.
  changePool(world, KITCHEN, { kind: 'topup', diamonds: 1_000 });
  // The second offer stays paused because its price is still 100, which no top-up can cure.
  expect([beans, offer].map((one) => one && offerState(world, one))).toEqual(['active', 'paused']);
  item(101).price = 101;
  expect(offerState(world, offer)).toBe('active');
});

test('opening hours are written as people write them', () => {
  const { hours } = merchant(KITCHEN);
  expect(hoursLabel(hours)).toBe('Mon–Sat 7:00–21:00, Sun 11:00–18:00');
  // With Wednesday closed, Thursday is day 3 but the last run ends at day 1. They aren't
  // consecutive, so equal hours still give two runs.
  const wed = { ...hours.wed, closed: true };
  expect(hoursLabel({ ...hours, wed })).toBe(
    'Mon–Tue 7:00–21:00, Thu–Sat 7:00–21:00, Sun 11:00–18:00',
  );
});

test('people who work in a shop cannot review it', async () => {
  const { world } = server;
  // User 12 is the account that signs in as the friend below, so the job and the reviewer are the
  // same person.
  const helper = { id: 1, merchantId: KITCHEN, userId: 12, phone: '', invitedBy: 0, at: 0 };
  world.state.market.helpers.push({ ...helper, state: 'working' });
  const friend = await signInAs(server, 'friend');
  const shop = { merchant_id: KITCHEN };
  expect(await friend('/api/v1/community/merchant/reviews', shop)).toMatchObject({
    can_review: false,
  });
  // Hiding the form isn't enough: the submit route must refuse the review as well.
  expect(
    await friend('/api/v1/community/review/submit', { ...shop, rating: 5, body: 'The best!' }),
  ).toMatchObject({ error: 'own_business' });
});

test('an owner is told about a new review, but not about changes to it', async () => {
  const owner = await signInAs(server, 'merchant');
  const submit = (rating: number, body: string) =>
    member('/api/v1/community/review/submit', { merchant_id: KITCHEN, rating, body });
  const { reviews } = server.world.state.market;
  // Removes the shop's seeded reviews, so that the first submission counts as new and the second
  // as a change to it.
  server.world.state.market.reviews = reviews.filter(({ merchantId }) => merchantId !== KITCHEN);
  await submit(1, 'Cold food.');
  await submit(4, 'Warm food.');
  const { notifications } = await owner('/api/v1/community/notifications');
  const notices = records(notifications).filter(({ title }) =>
    /^\d stars? for/.test(String(title)),
  );
  // toMatchObject also compares the length of an array, so a second notice, for the change to 4
  // stars, would fail here.
  expect(notices).toMatchObject([
    { body: '“Cold food.”', url: `/community-merchant?merchantId=${KITCHEN}` },
  ]);
});

test('an offer that a member has used is not shown to them again', async () => {
  const HAIRCUT = { offer: 5301, item: 301 };
  const whereIsIt = async (call: typeof member) => {
    // Saves both the listing and the offer, because two of the four lists checked below hold just
    // what the caller has saved.
    for (const kind of ['item', 'offer'] as const) {
      await call('/api/v1/community/favourite/toggle', { kind, id: HAIRCUT[kind], saved: true });
    }
    const saved = await call('/api/v1/community/favourites');
    const { merchants } = await call('/api/v1/community/merchants');
    const { offers } = await call('/api/v1/community/public/featured');
    const lists = [
      records(saved.items).map(({ offer }) => offer),
      records(saved.offers),
      records(merchants).map(({ best_offer }) => best_offer),
      records(offers),
    ];
    // One answer per list, in the order above: saved listings, saved offers, shops and featured
    // offers.
    return lists.map((list) => list.some((one) => record(one).id === HAIRCUT.offer));
  };
  expect(await whereIsIt(member)).toEqual([false, false, false, false]);
  // The friend hasn't used the offer and sees it in all four places. This proves that the member's
  // four misses come from using it, not from an offer that has ended.
  expect(await whereIsIt(await signInAs(server, 'friend'))).toEqual([true, true, true, true]);
});
