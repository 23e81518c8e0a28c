/** @jest-environment node */
import { existsSync } from 'node:fs';
import { basename, join } from 'node:path';
import { approveMerchant, isListed, requestChanges } from '@/local-server/areas/shops/merchants';
import type { Merchant } from '@/local-server/areas/shops/state';
import { DAY } from '@/local-server/kernel/days';
import { readBody } from '@/local-server/kernel/http';
import { send, signInAs } from '@/local-server/testClient';
import { oneServer } from '@/local-server/testServer';
import { list, record, records } from '@/utils/json';

const PATH = '/api/v1/community/merchant-application';
const PHOTO = { name: 'photo.gif', mimetype: 'image/gif', data: 'R0lGODlhAQABAAAAACw=' };
/**
 * Files travel as base64 text. This one is made from readable text, so that the test can compare
 * what staff download with what the owner sent.
 */
const PAPER = { name: 'permit.pdf', mimetype: 'application/pdf', data: btoa('%PDF-1.7') };
const CHECKS = { business: true, owner: true, registration: true, kra: true };

/** What the app sends in each step if the member keeps the defaults. */
const STEPS: Record<string, unknown>[] = [
  { business_phone: '0712 345 678', preferred_contact: 'call' },
  { name: 'Duka la Wanjikũ', category_id: 6, business_type: 'sole', description: 'Maize flour' },
  { latitude: -1.28, longitude: 36.81, address: 'Moi Avenue', mode_visit: true },
  {
    legal_name: 'Wanjikũ Kamau',
    birth_date: '1990-05-21',
    owner_role: 'owner',
    id_type: 'passport',
    id_number: 'AK0123456',
    authority_confirmed: true,
  },
  { id_front: PHOTO, selfie: PHOTO, identity_consent: true },
  { permit_doc: PAPER, kra_doc: PAPER, address_doc: PHOTO, ownership_confirmed: true },
  { cover: PHOTO, photos: [PHOTO, PHOTO] },
  {
    hours_json: { mon: { open: '08:00', close: '19:00', closed: false } },
    fulfil_pickup: true,
    auto_pause: true,
  },
  {},
  { payout_phone: '0722 000 111', payout_confirmed: true },
];

/**
 * The tests share one server and build on each other: later ones read the shop and the application
 * that the first one leaves behind for member 11. Their order matters, and the first can't be left
 * out.
 */
const { server, member } = oneServer('member');

/**
 * Steps count from 1. By default a save also asks to move on, which works only if nothing is
 * missing.
 */
const save = (step: number, values: object, advance = true) =>
  member(`${PATH}/save`, { step, values, advance });
const readApplication = async () => record((await member(PATH)).application);

test('an application starts empty, answers the questions of staff, and becomes a shop', async () => {
  const { world } = server;
  expect(await member(PATH)).toMatchObject({ application: null });
  // Saving doesn't create an application. It has to be started first.
  expect(await save(1, {})).toMatchObject({ message: 'Start your application first.' });
  expect(await member(`${PATH}/start`)).toMatchObject({ application: { state: 'draft', step: 1 } });

  // An unusable phone number is still stored, so the member finds it again in the form, but it
  // counts as missing and holds the application at step 1.
  const first = await save(1, { business_phone: '12' });
  expect(list(first.missing).map((one) => record(one).field)).toEqual([
    'business_phone',
    'preferred_contact',
  ]);
  expect(first.application).toMatchObject({ step: 1, values: { business_phone: '12' } });
  expect(await member(`${PATH}/submit`)).toMatchObject({ error: 'incomplete' });

  // The entries count from 0 and the steps from 1. Step 9 has nothing to fill in, because step 8
  // chose pickup without delivery.
  for (const [index, values] of STEPS.entries()) {
    expect(await save(index + 1, values)).toMatchObject({ success: true, missing: [] });
  }
  // The ten steps are done, so what stops the application now is the declaration, which is checked
  // separately and belongs to step 11.
  expect(await member(`${PATH}/submit`)).toMatchObject({ error: 'undeclared' });
  await save(11, { declaration: true }, false);
  expect(await member(`${PATH}/submit`)).toMatchObject({
    application: { state: 'pending_review', merchant_code: '', steps_done: { length: 10 } },
  });
  // Once submitted, the answers are closed to the owner until staff send the application back.
  expect(await save(2, { name: 'Another name' })).toMatchObject({ error: 'not_open' });

  const shop = world.state.market.merchants.find(({ ownerId }) => ownerId === 11) as Merchant;
  // Phone numbers are stored with the country code, so 0712 345 678 becomes 254712345678. The
  // three photos are the cover and the two others.
  expect(shop).toMatchObject({
    name: 'Duka la Wanjikũ',
    phone: '254712345678',
    payoutPhone: '254722000111',
    photos: { length: 3 },
    documents: { permit_doc: { name: 'permit.pdf' }, selfie: { name: expect.any(String) } },
    delivers: false,
  });

  const staff = await signInAs(server, 'staff');
  const desk = await staff('/api/v1/admin/community/merchant', { merchant_id: shop.id });
  const papers = records(record(desk.merchant).papers);
  // Five documents were uploaded, and they are listed in a fixed order rather than that of the
  // upload. The back of the ID was not sent, so it has no entry.
  expect(papers.map(({ label }) => label)).toEqual([
    'Proof of address',
    'ID, front',
    'Photo of the owner',
    'Business permit',
    'KRA PIN certificate',
  ]);
  // Asks for the shop again on each call, so the link belongs to the permit that the shop holds at
  // that moment.
  const permitLink = async () => {
    const { merchant } = await staff('/api/v1/admin/community/merchant', { merchant_id: shop.id });
    const latest = records(record(merchant).papers);
    return String(latest.find(({ label }) => label === 'Business permit')?.url);
  };
  const textAt = async (url: string) => (await readBody(await send(server, url))).toString();
  const readPermit = async () => textAt(await permitLink());
  expect(await readPermit()).toBe('%PDF-1.7');

  // Two reasons open three steps: the location opens step 3, and the identity opens steps 4 and 5.
  // The note goes with the first of them.
  requestChanges(world, shop, ['Location wrong', 'Owner identity unclear'], 'Which building?');
  expect(await readApplication()).toMatchObject({
    state: 'changes',
    requests: [{ step: 3, note: 'Which building?' }, { step: 4 }, { step: 5 }],
  });
  // Sends the building alone. The street saved earlier must survive, because the address is later
  // checked as both together.
  await save(3, { building: 'Shamba House' });
  await save(6, { permit_doc: { ...PAPER, data: btoa('%PDF-1.7 of this year') } });
  // The new permit waits in the application, so staff still read the old one until the owner
  // submits again.
  expect(await readPermit()).toBe('%PDF-1.7');
  expect((await member(`${PATH}/submit`)).application).toMatchObject({ state: 'pending_review' });
  expect((await readApplication()).resubmitted_at).toBeTruthy();
  expect(shop.address).toBe('Shamba House, Moi Avenue');
  expect(await readPermit()).toBe('%PDF-1.7 of this year');

  approveMerchant(world, shop, '', CHECKS);
  expect(await readApplication()).toMatchObject({
    state: 'approved',
    merchant_code: expect.stringMatching(/^M/),
  });
  // Approval alone doesn't list a shop.
  expect(isListed(world, shop)).toBe(false);

  const { notifications } = await member('/api/v1/community/notifications');
  // The newest notifications come first. Approval sent two of these, and the third dates from the
  // request for changes.
  expect(records(notifications).slice(0, 3)).toMatchObject([
    { title: `${shop.name} is approved`, url: '/merchant-dashboard' },
    { title: 'Your QR code', url: `/print/counter/${shop.counterCode}` },
    { title: 'More information needed', url: '/merchant-application-status' },
  ]);

  // Keeps one link, unlike the reads above, to see what happens to it when it is altered and when
  // it gets old.
  const link = await permitLink();
  expect((await send(server, link)).headers).toMatchObject({ 'cache-control': /no-store/ });
  // Writing a later time into the link doesn't extend it: the altered link is not found.
  expect((await send(server, link.replace('until=', 'until=9'))).statusCode).toBe(404);
  // Moves the clock of the shared world forward and doesn't move it back, so the tests below run a
  // day later.
  world.state.aheadMs += DAY;
  expect(await textAt(link)).toContain('This link has expired');
});

test('a phone number for staff is not public, until the owner enters one for customers', async () => {
  // This is the shop from the first test, with the phone number given in step 1 of its
  // application.
  const shop = server.world.state.market.merchants.find(
    ({ ownerId }) => ownerId === 11,
  ) as Merchant;
  const readShop = async () =>
    (await member('/api/v1/community/merchant', { merchant_id: shop.id })).merchant;
  const storePath = '/api/v1/community/merchant/me/store';
  expect(shop.phone).toBe('254712345678');
  expect(await readShop()).toMatchObject({ phone: '' });
  expect(await member(storePath)).toMatchObject({ store: { phone: '' } });
  await member(`${storePath}/save`, { values: { phone: '0712 345 678' } });
  expect(await readShop()).toMatchObject({ phone: '+254712345678' });
  // Clearing the public number doesn't bring back the one for staff. The two are stored apart, so
  // shop.phone is unchanged at the end.
  await member(`${storePath}/save`, { values: { phone: '' } });
  expect(await readShop()).toMatchObject({ phone: '' });
  expect(shop.phone).toBe('254712345678');
});

test('a file that is neither a photo nor a PDF is refused', async () => {
  const owner = await signInAs(server, 'employer');
  // Both the name and the type claim a PDF, so only the content can give this file away.
  const script = { name: 'permit.pdf', mimetype: 'application/pdf', data: btoa('<script>') };
  expect(await owner(`${PATH}/save`, { step: 6, values: { kra_doc: script } })).toMatchObject({
    error: 'invalid_file',
  });
});

test('corrections by staff are kept when the owner submits the shop again', async () => {
  const { world } = server;
  const owner = await signInAs(server, 'employer');
  const staff = await signInAs(server, 'staff');
  const shop = world.state.market.merchants.find(({ ownerId }) => ownerId === 15) as Merchant;
  // Staff correct one field of step 2 and one of step 4, the steps that the owner saves again
  // below.
  const edits = { name: 'Haraka Phones', owner_name: 'Wanjikũ Kamau' };
  await staff('/api/v1/admin/community/merchant/save', { merchant_id: shop.id, ...edits });

  const { application } = await owner(PATH);
  // The form sends the whole step, changed or not.
  await owner(`${PATH}/save`, {
    step: 2,
    values: { ...record(record(application).values), description: 'Screens' },
  });
  // Sends only the ID number, so the name that staff entered for the owner has to survive a
  // submission that touches the same group of details.
  await owner(`${PATH}/save`, { step: 4, values: { id_number: '31234567' } });
  expect(await owner(`${PATH}/submit`)).toMatchObject({
    application: { values: { name: 'Haraka Phones' } },
  });
  expect(shop).toMatchObject({
    name: 'Haraka Phones',
    about: 'Screens',
    owner: { name: 'Wanjikũ Kamau', idNumber: '31234567' },
  });
});

test('if staff submit a shop again for its owner, its new documents are included', async () => {
  const { world } = server;
  const owner = await signInAs(server, 'employer');
  const staff = await signInAs(server, 'staff');
  const shop = world.state.market.merchants.find(({ ownerId }) => ownerId === 15) as Merchant;
  requestChanges(world, shop, ['KRA PIN certificate missing or unreadable'], '');
  // The owner saves the document but doesn't submit, so it is still only in the application when
  // staff submit the shop.
  await owner(`${PATH}/save`, { step: 6, values: { kra_doc: { ...PAPER, name: 'new.pdf' } } });
  const params = { merchant_id: shop.id, confirm: true };
  await staff('/api/v1/admin/community/merchant/submit', params);
  expect(shop).toMatchObject({
    state: 'pending_review',
    documents: { kra_doc: { name: 'new.pdf' } },
  });
});

test('a shop keeps its photo until a new one is submitted', async () => {
  const { world } = server;
  const owner = await signInAs(server, 'employer');
  const shop = world.state.market.merchants.find(({ ownerId }) => ownerId === 15) as Merchant;
  // A photo is stored as a path for the browser. Its last part is the name of the file in the
  // world's folder.
  const isSaved = (photo = '') => existsSync(join(world.folder, basename(photo)));
  const sendBack = () => requestChanges(world, shop, ['Location wrong'], '');
  const uploadCover = () => owner(`${PATH}/save`, { step: 7, values: { cover: PHOTO } });
  // The first round gives the shop a cover that was really uploaded, so there is a file whose
  // removal can be checked in the second.
  sendBack();
  await uploadCover();
  await owner(`${PATH}/submit`);
  const [first] = shop.photos;
  sendBack();
  await uploadCover();
  // After the second upload, the shop still points to the first photo and its file exists.
  // Deleting it at upload would leave the shop with a broken picture until the next submission.
  expect([shop.photos[0], isSaved(first)]).toEqual([first, true]);
  await owner(`${PATH}/submit`);
  // Submitting swaps the photos, and the file that was replaced is removed.
  expect([isSaved(shop.photos[0]), isSaved(first)]).toEqual([true, false]);
});

test('members only see the town of a shop that customers do not visit', async () => {
  const { world } = server;
  const owner = await signInAs(server, 'employer');
  const shop = world.state.market.merchants.find(({ ownerId }) => ownerId === 15) as Merchant;
  requestChanges(world, shop, ['Location wrong'], '');
  // Customers don't come to this shop, so its street must stay private. Delivery needs its own
  // terms, which step 8 saves.
  const home = { address: 'Mũgumo Lane 7', mode_visit: false, mode_delivery: true };
  await owner(`${PATH}/save`, { step: 3, values: home });
  const terms = { fulfil_pickup: false, fulfil_delivery: true };
  await owner(`${PATH}/save`, { step: 8, values: terms });
  await owner(`${PATH}/submit`);
  // The shop itself keeps the full address. It is shortened when a member asks for it.
  expect(shop.address).toContain('Mũgumo Lane 7');
  approveMerchant(world, shop, '', CHECKS);
  // Sets the items directly in the state, without going through their own routes.
  for (const item of world.state.market.items) {
    if (item.merchantId === shop.id) item.state = 'active';
  }
  const { merchant } = await member('/api/v1/community/merchant', { merchant_id: shop.id });
  expect(merchant).toMatchObject({ name: shop.name, address_text: 'Thika' });
  // The coordinates are left out altogether, since they would give away the place as surely as the
  // street.
  expect(merchant).not.toHaveProperty('latitude');
});

test('the ID number and the files are never sent back', async () => {
  const answer = JSON.stringify(await member(PATH));
  // Reads the application of the first test. Its ID number ends in 456, and that is all of it that
  // may appear.
  expect(answer).toContain('•••• 456');
  // The last entry also rules out the paths of stored files, not just their content.
  for (const secret of ['AK0123456', PHOTO.data, PAPER.data, '/media/']) {
    expect(answer).not.toContain(secret);
  }
});
