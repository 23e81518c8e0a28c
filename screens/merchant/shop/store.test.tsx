/*
 * Tests the merchant's shop and staff pages by rendering them with the calls to the server
 * replaced by spies. Most tests set what the shop looks like, open a page, type and press as a
 * user would, and then check what was sent, which alerts appeared and where the page went. Setting
 * the shop a second time within a test plays the part of another phone or an approved change.
 * Spies are restored after each test, so each one sets up its own replies.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as media from '@/member-frame/kit/media';
import * as outside from '@/platform/outside';
import {
  staffInvites,
  toInvite,
  toMerchant,
  toStaff,
  toStore,
  workspaceApi,
} from '@/screens/merchant/calls';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import { comeBack } from '@/services/testing/comeBack';
import { FileContent } from '@/utils/callBody';
import { Unconfirmed } from '@/utils/failure';
import { hasInvalidTimes, hoursOf, toHoursParam, withColon } from './hours';
import More from './More';
import Staff from './Staff';
import StaffInvite from './StaffInvite';
import StoreDelivery from './StoreDelivery';
import StoreDetails from './StoreDetails';
import StoreHours from './StoreHours';
import { problemOf, termsOf } from './terms';

// Jest moves this call above the imports, so the pages already get the stub when they load.
jest.mock('@/platform/fileCopy', () => ({ dropCopy: jest.fn(async () => undefined) }));

/**
 * The shop as the server sends it; toStore converts it. The photo ids 71 and 72 are read from `a=`
 * in the addresses and come back in `keep_photo_ids`. It has no hours, so the form falls back to
 * the usual week.
 */
const SHOP = {
  id: 1,
  name: 'Mama Zawadi Kitchen',
  category_id: 3,
  address: 'Moi Avenue',
  latitude: -1.3,
  longitude: 36.8,
  phone: '0711 002 001',
  fulfil_pickup: true,
  photos: ['/media/a.jpg?a=71', '/media/b.jpg?a=72'],
  categories: [{ id: 3, name: 'Restaurant' }],
};
const pageProps = { onNavigate: jest.fn(), onBack: jest.fn() };
/**
 * Keeps the alerts in the order they appeared. Several tests compare the whole list, so one alert
 * too many fails them as well.
 */
const alerts = collectAlerts();

/**
 * `changes` uses the server's field names and overrides SHOP. Calling this again in a test changes
 * what the next load returns; the spy stays the same, so its count of calls goes on.
 */
const mockStore = (changes: object = {}, role: 'owner' | 'staff' = 'owner') =>
  jest
    .spyOn(workspaceApi, 'store')
    .mockResolvedValue({ store: toStore({ ...SHOP, ...changes }), role });
/**
 * The reply is the unchanged SHOP whatever was sent, so tests must check the call and not the
 * reply.
 */
const mockSave = (sentForReview = false) =>
  jest.spyOn(workspaceApi, 'saveStore').mockResolvedValue({ store: toStore(SHOP), sentForReview });

/**
 * The empty `act` lets the mocked load finish. Without it, the form wouldn't be there yet.
 */
async function open(element: React.JSX.Element) {
  render(element);
  await act(async () => {});
}
/**
 * Throws unless exactly one button has this name, so a bare call also serves as a check.
 */
const button = (name: string) => screen.getByRole('button', { name });
const press = (name: string) => act(async () => fireEvent.press(button(name)));
/**
 * Replaces the whole text of the field rather than adding to it.
 */
const type = (label: string, typed: string) =>
  fireEvent.changeText(screen.getByLabelText(label), typed);

beforeEach(() => {
  // `pageProps` is shared and one test compares all calls of `onNavigate`, so calls from earlier
  // tests must go.
  pageProps.onNavigate.mockClear();
});
afterEach(() => jest.restoreAllMocks());

test.each([
  ['owner', ['Insights. Sales & customers', 'Store hours: Not set'], /waiting for Brivano/],
  ['staff', [], /on this shop's team/],
] as const)(
  'the “More” page of the %s only links to pages they can open',
  async (role, names, notice) => {
    const merchant = toMerchant({ today: {}, week: {}, role });
    jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(merchant);
    const change = {
      changes: [{ label: 'Name' }, { label: 'Location' }],
      at: '2026-03-05 10:00:00',
    };
    // Both roles get the same pending change, but each row looks for a different notice.
    mockStore({ pending_change: change }, role);
    await open(<More {...pageProps} />);
    screen.getByText(notice);
    for (const name of names) button(name);
    // The owner must have all three of these links and staff none of them.
    expect(screen.queryAllByRole('button', { name: /Payouts|Staff & access|Pickup/ })).toHaveLength(
      role === 'owner' ? 3 : 0,
    );
  },
);

test.each([
  ['has a counter', '/print/counter/zawadi', 1],
  ['is only online', '', 0],
])(
  'offers the counter’s QR code to a shop that %s, if it needs one',
  async (_, counter_page, rowCount) => {
    const merchant = toMerchant({ today: {}, week: {}, role: 'owner' });
    jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(merchant);
    mockStore({ counter_page });
    const openAddress = jest.spyOn(outside, 'openAddress').mockResolvedValue(undefined);
    await open(<More {...pageProps} />);
    // Finds no rows for the shop that is only online. The loop then does nothing, and the count
    // below confirms it.
    for (const row of screen.queryAllByRole('button', { name: 'Counter QR code' })) {
      fireEvent.press(row);
    }
    expect(openAddress).toHaveBeenCalledTimes(rowCount);
    // The shop holds only a path, which must have become a full address before it is opened.
    if (rowCount) expect(openAddress).toHaveBeenCalledWith(expect.stringMatching(/^http.*zawadi$/));
  },
);

test('says which changes will be reviewed before they are sent, and sends only what has changed', async () => {
  mockStore();
  const save = mockSave(true);
  await open(<StoreDetails {...pageProps} />);
  button('Save changes');
  // A blank name can't be saved. It doesn't count as a change to review either, so the button
  // keeps its usual title.
  type('Business name', ' ');
  expect(button('Save changes')).toBeDisabled();
  type('Business name', 'Zawadi');
  // Differs from the stored phone only by the spaces around it, so it must not be sent.
  type('Shop phone', ' 0711 002 001 ');
  screen.getByText(/^Your business name will be sent for review/);
  await press('Save and send for review');
  expect(save.mock.calls).toEqual([
    [expect.objectContaining({ name: 'Zawadi', category_id: 3, latitude: -1.3 })],
  ]);
  expect(Object.keys(save.mock.calls[0]?.[0] ?? {})).not.toContain('phone');
  expect(alerts[0]?.title).toBe('Saved and sent for review');
});

test('a later change never requests the old name again after a new one was approved', async () => {
  mockStore();
  const save = mockSave();
  await open(<StoreDetails {...pageProps} />);
  type('About your business', 'Open late.');
  // The new name is approved while the form still shows the old one. The save must take the name
  // from the shop as it is now, and only the edited text from the form.
  mockStore({ name: 'Zawadi' });
  await press('Save changes');
  expect(save.mock.lastCall?.[0]).toMatchObject({ name: 'Zawadi', about: 'Open late.' });
});

test('keeps what is typed during a save', async () => {
  const read = mockStore();
  // Gets its real function only when saveStore is called, so `answer` may be called only after the
  // press.
  let answer = () => {};
  const reply = { store: toStore(SHOP), sentForReview: false };
  jest.spyOn(workspaceApi, 'saveStore').mockImplementation(
    () =>
      new Promise((done) => {
        answer = () => done(reply);
      }),
  );
  await open(<StoreDetails {...pageProps} />);
  type('About your business', 'Open late.');
  // The reply comes long after the press.
  await press('Save changes');
  // Typed between the press and the reply: neither the reply nor a reload may overwrite it.
  type('About your business', 'Open late. Also on Sundays.');
  await act(async () => answer());
  expect(alerts.map(({ title }) => title)).toEqual(['Saved']);
  // Once for the page and once for the save. After that, the form keeps what was typed.
  expect(read).toHaveBeenCalledTimes(2);
  expect(screen.getByLabelText('About your business')).toHaveProp(
    'value',
    'Open late. Also on Sundays.',
  );
});

test('doesn’t upload saved photos again with what was typed during the save', async () => {
  mockStore();
  const photo = { name: 'c.jpg', mimetype: 'image/jpeg', data: new FileContent('file:c') };
  jest.spyOn(media, 'pickImage').mockResolvedValue(photo);
  // The shop after the first save, in which the picked photo has become stored photo 73.
  const latest = { ...SHOP, photos: [...SHOP.photos, '/media/c.jpg?a=73'] };
  let answer = () => {};
  const save = jest.spyOn(workspaceApi, 'saveStore').mockImplementation(
    () =>
      new Promise((done) => {
        answer = () => done({ store: toStore(latest), sentForReview: false });
      }),
  );
  await open(<StoreDetails {...pageProps} />);
  await press('Add photo');
  await press('Save changes');
  type('About your business', 'Open late.');
  await act(async () => answer());
  // Must come before the second press, because saving loads the shop again.
  mockStore(latest);
  await press('Save changes');
  // The second save made a new promise and replaced `answer`, so this call settles that one.
  await act(async () => answer());
  expect(save.mock.calls).toEqual([
    [expect.objectContaining({ keep_photo_ids: [71, 72] }), [photo]],
    [expect.objectContaining({ about: 'Open late.' })],
  ]);
  // Without the field, the stored photos stay untouched. The first save has already dealt with the
  // picked photo.
  expect(save.mock.lastCall?.[0]).not.toHaveProperty('keep_photo_ids');
});

test('doesn’t add a photo twice if the reply was lost', async () => {
  mockStore();
  const photo = { name: 'c.jpg', mimetype: 'image/jpeg', data: new FileContent('file:c') };
  jest.spyOn(media, 'pickImage').mockResolvedValue(photo);
  // Only the first save fails; the next one gets the normal reply.
  const save = mockSave().mockRejectedValueOnce(new Unconfirmed('Lost.'));
  await open(<StoreDetails {...pageProps} />);
  await press('Add photo');
  await press('Save changes');
  // The lost save did reach the server, so the photo is now stored as 73.
  mockStore({ photos: [...SHOP.photos, '/media/c.jpg?a=73'] });
  await press('Save changes');
  // The retry must equal the first call. If it kept 73 too and sent the file again, the shop would
  // have the photo twice.
  const call = [expect.objectContaining({ keep_photo_ids: [71, 72] }), [photo]];
  expect(save.mock.calls).toEqual([call, call]);
});

test('keeps a photo that another phone has added since', async () => {
  mockStore();
  const save = mockSave();
  await open(<StoreDetails {...pageProps} />);
  // Removes 71. Only the removal is remembered, so it is applied to the newest list: 71, 72 and 73
  // become 72 and 73.
  fireEvent.press(screen.getAllByRole('button', { name: 'Remove photo' })[0]);
  mockStore({ photos: [...SHOP.photos, '/media/c.jpg?a=73'] });
  await press('Save changes');
  expect(save.mock.lastCall?.[0]).toMatchObject({ keep_photo_ids: [72, 73] });
});

test('keeps a picked photo if the shop has changed since', async () => {
  mockStore();
  const save = mockSave();
  const photo = { name: 'c.jpg', mimetype: 'image/jpeg', data: new FileContent('file:c') };
  jest.spyOn(media, 'pickImage').mockResolvedValue(photo);
  await open(<StoreDetails {...pageProps} />);
  await press('Add photo');
  // Any difference in the shop makes StorePage raise its version and start a new form, so the
  // picked photo has to outlive the old form.
  mockStore({ open_label: 'Closed' });
  await comeBack();
  await press('Save changes');
  expect(save.mock.lastCall?.[1]).toEqual([photo]);
});

test('the shop’s staff don’t see a form that only the owner can save', async () => {
  // The load itself succeeds for staff; StorePage turns their role into an error before the form
  // is rendered.
  mockStore({}, 'staff');
  await open(<StoreHours {...pageProps} />);
  screen.getByText('This is for the shop owner');
  expect(screen.queryByRole('button', { name: 'Save hours' })).toBeNull();
});

test('requires at least one photo, and sends which stored photos stay', async () => {
  mockStore();
  const save = mockSave();
  await open(<StoreDetails {...pageProps} />);
  // Looks up the buttons anew each time, because after the first removal the next photo has moved
  // to index 0.
  const remove = () => fireEvent.press(screen.getAllByRole('button', { name: 'Remove photo' })[0]);
  remove();
  remove();
  await press('Save changes');
  expect(alerts.map(({ title }) => title)).toEqual(['Keep one photo']);
  // The check happens before anything is sent, so the shop keeps its photos.
  expect(save).not.toHaveBeenCalled();

  const photo = { name: 'c.jpg', mimetype: 'image/jpeg', data: new FileContent('file:///c.jpg') };
  jest.spyOn(media, 'pickImage').mockResolvedValue(photo);
  await press('Add photo');
  await press('Save changes');
  // The empty list is sent on purpose: it says that no stored photo stays, while leaving the field
  // out would say that nothing changed.
  expect(save).toHaveBeenCalledWith(expect.objectContaining({ keep_photo_ids: [] }), [photo]);
});

test('accepts hours as digits, and doesn’t save a week with an invalid day', async () => {
  // The colon always follows the second digit, so “930” becomes “93:0” and not “9:30”. In “08:305”
  // the fifth digit is dropped.
  expect(['0830', '930', '8:a', '08:305'].map(withColon)).toEqual(['08:30', '93:0', '8', '08:30']);
  const day = (open: string, close: string) => hasInvalidTimes({ open, close, closed: false });
  // Equal times fail because opening must be earlier. 24:00 is later than 08:00 but isn't a valid
  // time, so the latest closing time is 23:59.
  expect([day('08:00', '23:59'), day('08:00', '08:00'), day('08:00', '24:00')]).toEqual([
    false,
    true,
    true,
  ]);
  // A week without stored hours is open on Saturday and closed on Sunday.
  expect(toHoursParam(hoursOf({}))).toMatchObject({
    sat: { open: '08:00', close: '20:00', closed: false },
    sun: { closed: true },
  });

  mockStore();
  const save = mockSave();
  await open(<StoreHours {...pageProps} />);
  // Becomes 07:00, which is before the opening time of 08:00.
  type('Monday closes', '0700');
  expect(button('Save hours')).toBeDisabled();
  // Closing Monday makes its times irrelevant, so the week can be saved again.
  fireEvent(screen.getByLabelText('Monday open'), 'valueChange', false);
  await press('Copy Monday to Tuesday–Friday');
  await press('Save hours');
  expect(Object.keys(save.mock.calls[0]?.[0] ?? {})).toEqual(['hours']);
  // Friday has taken over Monday's closed state, while Saturday was left alone by the copy.
  expect(save.mock.calls[0]?.[0]).toMatchObject({
    hours: { mon: { closed: true }, fri: { closed: true }, sat: { closed: false } },
  });
  expect(pageProps.onNavigate).toHaveBeenCalledWith('merchant-more');
});

test.each([
  ['Monday closes', '2000', StoreHours, 'Save hours', { hours: { mon: { close: '20:00' } } }],
  ['Usual preparation time (minutes)', '20', StoreDelivery, 'Save', { prep_minutes: 20 }],
])('%s: keeps what another phone has saved since', async (field, typed, Form, name, ours) => {
  mockStore();
  const save = mockSave();
  await open(<Form {...pageProps} />);
  type(field, typed);
  // The other phone changes both the hours and the minimum order, so the same setup works for both
  // pages.
  mockStore({ hours: { sun: { open: '12:00', close: '17:00' } }, min_order: 500 });
  await press(name);
  // Each page sends only its own fields, so the value to look for depends on the page. The minimum
  // order is sent as text.
  const theirs = name === 'Save' ? { min_order: '500' } : { hours: { sun: { open: '12:00' } } };
  const [params] = save.mock.calls[0] ?? [];
  expect(params).toMatchObject(ours);
  expect(params).toMatchObject(theirs);
});

test('a space after the stored areas doesn’t undo what another phone has saved since', async () => {
  mockStore({ delivery_areas: 'Kilimani ' });
  const save = mockSave();
  await open(<StoreDelivery {...pageProps} />);
  // Nobody has typed here, so the space at the end of the loaded text must not count as an edit,
  // and the newer areas win.
  mockStore({ delivery_areas: 'Kilimani, Ngara' });
  await press('Save');
  expect(save.mock.calls[0]?.[0]).toMatchObject({ delivery_areas: 'Kilimani, Ngara' });
});

test('sends the areas for delivery as typed', async () => {
  mockStore({ fulfil_delivery: true, delivery_area_mode: 'areas', delivery_fee_mode: 'free' });
  const save = mockSave();
  await open(<StoreDelivery {...pageProps} />);
  type('Areas, separated by commas', 'Ngara, ');
  await press('Save');
  // The comma and space at the end stay; the page doesn't tidy the text.
  expect(save.mock.calls[0]?.[0]).toMatchObject({ delivery_areas: 'Ngara, ' });
});

/**
 * The least that a shop needs to deliver for a set fee. A fee of “0” is a valid answer, unlike an
 * empty one.
 */
const DELIVERS = { delivery: true, radius: '2.5', fee: '0' };

// Each row changes the terms of SHOP, which offers pickup, so no changes at all means no problem.
// The last rows show that the fee mode decides which fees are required: none for free delivery,
// two for a fee by distance.
test.each([
  [{ pickup: false }, 'Offer pickup, delivery or both.'],
  [{}, undefined],
  [{ delivery: true }, 'Set how far you deliver.'],
  [{ ...DELIVERS, radius: '.' }, 'Set how far you deliver.'],
  [{ ...DELIVERS }, undefined],
  [{ ...DELIVERS, fee: '' }, 'Set the delivery fee, or choose free delivery.'],
  [{ ...DELIVERS, fee: '', feeMode: 'free' }, undefined],
  [{ ...DELIVERS, feeMode: 'distance', baseFee: '0' }, 'Set the base fee and the fee per km.'],
  [{ ...DELIVERS, areaMode: 'areas', areas: ' ' }, 'Name at least one area you deliver to.'],
])('terms %j: %s', (changes, problem) => {
  expect(problemOf({ ...termsOf(toStore(SHOP)), ...changes })).toBe(problem);
});

test('keeps what was typed if the server refuses the terms', async () => {
  mockStore();
  const save = jest.spyOn(workspaceApi, 'saveStore').mockRejectedValue(new Error('Not now.'));
  await open(<StoreDelivery {...pageProps} />);
  // The letter is dropped while typing, so the field holds “20” and the number 20 is sent.
  type('Usual preparation time (minutes)', '2a0');
  await press('Save');
  expect(save.mock.calls[0]?.[0]).toMatchObject({ prep_minutes: 20, min_order: '' });
  expect(alerts).toMatchObject([{ title: 'Not saved', message: 'Not now.' }]);
  expect(screen.getByLabelText('Usual preparation time (minutes)')).toHaveProp('value', '20');
});

// The masks show different digits: the first also gives the last three, the second only the first
// four. The number typed must be recognised in both.
test.each(['0712 *** 678', '0712 ••• •••'])(
  'the owner invites and removes people, and sees the team if a reply was lost: %s',
  async (phone_masked) => {
    const owner = toStaff({ id: 0, name: 'Hassan Ali', role: 'owner' });
    const helper = toStaff({
      id: 5,
      name: 'Brian',
      role: 'staff',
      state: 'invited',
      phone_masked,
    });
    // Brian is on the team only from the third load on. As the invitation's reply is lost, loading
    // the team again is the only way to learn that it worked.
    jest
      .spyOn(workspaceApi, 'staff')
      .mockResolvedValueOnce({ staff: [owner], role: 'owner' })
      .mockResolvedValueOnce({ staff: [owner], role: 'owner' })
      .mockResolvedValue({ staff: [owner, helper], role: 'owner' });
    const inviteStaff = jest
      .spyOn(workspaceApi, 'inviteStaff')
      .mockRejectedValue(new Unconfirmed('Lost.'));
    await open(<Staff {...pageProps} />);
    // Has too few digits for a phone number.
    type('Their phone number', '0712-3456');
    expect(button('Send invitation')).toBeDisabled();
    type('Their phone number', '712 345 678');
    await press('Send invitation');
    expect(inviteStaff).toHaveBeenCalledWith('712 345 678');
    // The owner can't be removed, so that row has no button.
    expect(screen.queryByRole('button', { name: 'Remove Hassan Ali' })).toBeNull();
    await press('Remove Brian');
    expect(alerts.map(({ title }) => title)).toEqual([
      'Invitation sent',
      "Cancel Brian's invitation?",
    ]);
    // Brian hasn't joined yet, so the alert speaks of cancelling the invitation instead of
    // removing him.
    expect(alerts[1]?.buttons.map(({ text }) => text)).toEqual(['Keep', 'Cancel invitation']);
  },
);

test('removes a second helper while the first one is still being removed', async () => {
  // The index serves as the id, so Brian is 0 and must still be removable.
  const staff = ['Brian', 'Grace'].map((name, id) => toStaff({ id, name, role: 'staff' }));
  jest.spyOn(workspaceApi, 'staff').mockResolvedValue({ staff, role: 'owner' });
  const remove = jest
    .spyOn(workspaceApi, 'removeStaff')
    .mockReturnValue(new Promise(() => undefined));
  await open(<Staff {...pageProps} />);
  for (const { name } of staff) {
    await press(`Remove ${name}`);
    await answerAlert(alerts, 'Remove');
  }
  expect(remove.mock.calls).toEqual([[0], [1]]);
});

test.each([
  ['Mama Zawadi Kitchen', 'opens the shop for a new member of the team whose reply was lost'],
  ['Another shop', 'doesn’t take the shop where a member already works for the one they now join'],
])('with %s open: %s', async (name) => {
  // The page takes a while to settle a lost reply; fake timers pass that time without waiting.
  jest.useFakeTimers();
  const invite = toInvite({ id: 9, merchant: 'Mama Zawadi Kitchen', category: 'Restaurant' });
  jest.spyOn(staffInvites, 'list').mockResolvedValue([invite]);
  jest.spyOn(staffInvites, 'respond').mockRejectedValue(new Unconfirmed('Lost.'));
  const merchant = toMerchant({ name, today: {}, week: {}, role: 'staff' });
  jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(merchant);
  await open(<StaffInvite {...pageProps} />);
  // The reply comes long after the press.
  fireEvent.press(button('Accept'));
  // Checks that the button shows the running request before any time has passed.
  button('Joining…');
  // The async version also lets promises run between the timers, which the page's repeated loads
  // need.
  await act(() => jest.advanceTimersByTimeAsync(4_000));
  // The lost reply counts as a success only if the shop now open is the one that sent the
  // invitation. Working for another shop proves nothing.
  const isJoined = name === invite.merchant;
  expect(pageProps.onNavigate.mock.calls).toEqual(isJoined ? [['merchant-dashboard']] : []);
  expect(alerts.map(({ title }) => title)).toEqual(isJoined ? [] : ['Not confirmed yet']);
  jest.useRealTimers();
});
