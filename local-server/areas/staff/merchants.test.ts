/** @jest-environment node */

import { blankMerchant } from '@/local-server/areas/shops/blank';
import { byId } from '@/local-server/kernel/ids';
import { expectWithin } from '@/local-server/testClient';
import { quietWorld } from '@/local-server/testWorld';
import { list, record, records } from '@/utils/json';

/**
 * The account that makes each request through desk, and the one whose notification the approval
 * test looks for.
 */
const STAFF = 13;
const ROOT = '/api/v1/admin/community';
/**
 * The test of refused files changes the data but keeps this name and type, so the refusal there
 * depends on the contents.
 */
const PDF = { name: 'permit.pdf', mimetype: 'application/pdf', data: 'JVBERi0xLjQ=' };

/**
 * Enough to create a shop but not to submit it, since the owner and the documents are missing.
 */
const BUSINESS = {
  name: 'Duka la Wanjiku',
  category_id: 6,
  phone: '+254722000111',
  email: '',
  address_text: 'Tom Mboya Street, Nairobi',
  latitude: -1.28,
  longitude: 36.82,
  about: '',
};

/**
 * Completes BUSINESS for a review. The last four digits of the id number are what the detail shows
 * as id_last4.
 */
const OWNER = {
  owner_name: 'Wanjiku Maina',
  owner_phone: '+254722000111',
  owner_role: 'owner',
  owner_id_number: '27110022',
  registration: PDF,
  kra: PDF,
};

const CHECKS = { business: true, owner: true, registration: true, kra: true };

/**
 * Each test calls this for its own world. The merchant helper reads through the staff request
 * rather than the state, so the tests check what staff would be shown.
 */
function desk() {
  const { world, ask } = quietWorld();
  const staff = (path: string, params: object = {}) => ask(STAFF, ROOT + path, params);
  const merchant = (id: unknown) => record(staff('/merchant', { merchant_id: id }).merchant);
  return { world, staff, merchant };
}

// The steps build on each other: each request needs the state that the one before it left behind.
test('a shop is approved once its details are complete and checked', () => {
  const { world, staff, merchant } = desk();
  const newShop = staff('/merchant/save', { admin_ref: 'merchant-1', ...BUSINESS });
  const id = { merchant_id: newShop.merchant_id };
  expect(newShop).toMatchObject({ created: true, is_listed: false });
  expect(staff('/merchant/submit', { ...id, confirm: true })).toEqual({ error: 'incomplete' });
  // Sends the owner's fields alone. The check that follows proves that a partial save keeps the
  // business details saved earlier.
  staff('/merchant/save', { ...id, ...OWNER });
  expect(merchant(newShop.merchant_id)).toMatchObject({
    name: BUSINESS.name,
    phone: BUSINESS.phone,
    address_text: BUSINESS.address_text,
    owner: { phone: OWNER.owner_phone, id_last4: '0022' },
    documents: { kra: { present: true, name: 'permit.pdf' } },
  });

  staff('/merchant/submit', { ...id, confirm: true });
  // The reply to the first call may have been lost.
  expect(staff('/merchant/submit', { ...id, confirm: true })).toMatchObject({
    merchant: { state: 'pending_review' },
  });
  // One missing check is enough for a refusal, and the shop can still be approved afterwards.
  const unchecked = { ...CHECKS, kra: false };
  expect(staff('/merchant/approve', { ...id, checks: unchecked })).toEqual({ error: 'unchecked' });
  // Approval and listing are separate: the shop is approved here but stays unlisted because it has
  // no photo.
  const approved = staff('/merchant/approve', { ...id, checks: CHECKS });
  expect(approved).toMatchObject({
    already: false,
    listed: false,
    listed_reason: 'Add a photo of the shop.',
    merchant_token: expect.any(String),
  });
  // Approving again succeeds but gives no token, which comes with the first approval alone.
  const repeated = staff('/merchant/approve', { ...id, checks: CHECKS });
  expect(repeated).toMatchObject({ already: true, merchant: { state: 'approved' } });
  expect(repeated.merchant_token).toBeUndefined();
  // The shop has no owner in the app.
  expect(world.state.notifications.list.find(({ userId }) => userId === STAFF)).toMatchObject({
    title: `The QR code of ${BUSINESS.name}`,
    url: expect.stringMatching(/^\/print\/counter\/counter-/),
  });
});

test('sending a new merchant again after a lost reply does not create another one', () => {
  const { world, staff } = desk();
  const first = staff('/merchant/save', { admin_ref: 'merchant-1', ...BUSINESS });
  // The same admin_ref with another name has to change the first shop instead of adding one.
  const corrected = { admin_ref: 'merchant-1', ...BUSINESS, name: 'Duka la Wanjiru' };
  const second = staff('/merchant/save', corrected);
  expect(second).toMatchObject({ merchant_id: first.merchant_id, created: false });
  // Both names begin this way, so a second shop would show up under either of them.
  const named = world.state.market.merchants.filter(({ name }) => name.startsWith('Duka la'));
  expect(named.map(({ name }) => name)).toEqual(['Duka la Wanjiru']);
});

// The phone and the email are written with other spacing, prefix or capitals than the stored ones,
// so the comparison has to ignore such differences.
test.each([
  ['duplicate_phone', { phone: '0711 002 002' }],
  ['duplicate_email', { email: 'Shop@Example.com' }],
  ['missing_location', { latitude: null }],
  ['invalid_file', { registration: { ...PDF, data: 'PGh0bWw+' } }],
])('a save that is refused with %s changes nothing', (error, wrong) => {
  const { world, staff } = desk();
  staff('/merchant/save', { merchant_id: 1, email: 'shop@example.com' });
  // A deep copy is needed. With the same objects on both sides, the comparison at the end would
  // pass even if a save had changed them.
  const before = structuredClone(world.state.market.merchants);
  expect(staff('/merchant/save', { ...BUSINESS, ...wrong })).toEqual({ error });
  // Repeats the refusal for an existing shop. The new name would reveal a save that was only
  // partly undone or refused too late.
  expect(staff('/merchant/save', { merchant_id: 3, name: 'Other', ...wrong })).toEqual({ error });
  expect(world.state.market.merchants).toEqual(before);
});

test('staff can correct a shop that shares its phone and address with another one', () => {
  const { world, staff, merchant } = desk();
  const shared = { phone: '254711002002', email: 'Shop@example.com' };
  // Written straight into the state, because a save that introduced a duplicate would be refused.
  for (const id of [1, 3]) Object.assign(byId(world.state.market.merchants, id) ?? {}, shared);
  // The same values in another notation, so they have to count as unchanged for shop 1.
  const same = { phone: '+254711002002', email: 'shop@example.com' };
  staff('/merchant/save', { ...BUSINESS, ...same, merchant_id: 1 });
  expect(merchant(1)).toMatchObject({ address_text: BUSINESS.address_text });
});

test('staff can save a shop with a long description', () => {
  const { staff, merchant } = desk();
  // Comes to 979 characters: 70 times 14, less the space that trim takes off the end.
  const about = 'Home cooking. '.repeat(70).trim();
  staff('/merchant/save', { merchant_id: 1, name: 'Zawadi Grill', about });
  expect(merchant(1)).toMatchObject({ name: 'Zawadi Grill', about });
});

test('a shop that staff sent back is among the drafts, with the reasons in their order', () => {
  const { staff, merchant } = desk();
  // Not in alphabetical order by accident of spelling alone, so the joined text is compared with
  // the order in which they were sent.
  const reasons = ['Location wrong', 'Owner identity unclear'];
  staff('/merchant/request-changes', { merchant_id: 13, reasons });
  expect(merchant(13)).toMatchObject({
    state: 'rejected',
    review: { changes_requested: 'Location wrong, Owner identity unclear' },
  });
  const drafts = records(staff('/merchants', { status: 'draft' }).merchants);
  expect(drafts.map(({ id }) => id)).toContain(13);
});

test('finding one of 5,000 shops is fast', async () => {
  const { world, staff } = desk();
  const { merchants, items } = world.state.market;
  const [pattern] = items;
  if (!pattern) throw new Error('There are no items');
  // Adds 5,000 shops with four listings each. Multiplying the id by ten leaves room for the index,
  // so the 20,000 item ids do not collide.
  for (let id = 100_000; id < 105_000; id++) {
    merchants.push({
      ...blankMerchant(id, id),
      name: `Duka ${id}`,
      state: 'approved',
      photos: ['a'],
    });
    for (let index = 0; index < 4; index++) {
      items.push({ ...pattern, id: id * 10 + index, merchantId: id, state: 'draft' });
    }
  }
  // Matches the names from Duka 104900 to Duka 104999, so 100 shops. Sorting by listings is the
  // demanding case, since it counts the items of both shops in each comparison.
  const filter = { q: 'duka 1049', status: 'active', sort: 'listings' };
  const matches = await expectWithin(1_000, () => staff('/merchants', filter));
  // The count of all shops ignores the search: the 5,000 added here and the 16 that were there
  // before.
  expect(matches).toMatchObject({ total: 100, counts: { all: 5_016 } });
  expect(list(matches.merchants)).toHaveLength(100);
  const unfiltered = await expectWithin(1_000, () => staff('/merchants'));
  // The total counts all matches, while the rows stop at the limit in firstMatches.
  expect(unfiltered.total).toBeGreaterThan(list(unfiltered.merchants).length);
});
