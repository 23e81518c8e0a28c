/*
 * Tests the merchant's listing screens, from the form in steps and the edit form to the list and
 * the listing's own page, along with the functions that check prices and find changes. Methods of
 * the workspace API are replaced by spies that play the server: they hold a reply back, lose it,
 * refuse a save or change the stored listing between loading and saving. The tests then check
 * which arguments a save was sent with and what the screen shows. Most numbers are counted from
 * one shared product with a price of 100 and a stock of 12.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { pendingReply } from '@/api/fakeFetch';
import { currentIdempotencyKey } from '@/api/request';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import * as media from '@/member-frame/kit/media';
import { dropCopy } from '@/platform/fileCopy';
import {
  type Listing,
  toListing,
  toMerchant,
  WorkspaceError,
  workspaceApi,
} from '@/screens/merchant/calls';
import { toListingDetail } from '@/screens/merchant/calls/listings';
import { bvAlert } from '@/services/alert';
import { comeBack } from '@/services/testing/comeBack';
import { unfinishedWork } from '@/services/unfinishedWork';
import { unsentForms } from '@/services/unsentForms';
import { FileContent } from '@/utils/callBody';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { number, type Wire } from '@/utils/json';
import { changesIn, valuesOf as editedValues, entriesOf } from './edit/changes';
import ListingPage from './Listing';
import ListingEdit from './ListingEdit';
import ListingForm from './ListingForm';
import Listings from './Listings';
import { checkEntries, toEntries, valuesOf, vatLine } from './wizard/prices';

// With the alert mocked no dialog opens. Tests take the title, message and buttons from the
// recorded call and run a button's onPress themselves.
jest.mock('@/services/alert');
jest.mock('@/platform/fileCopy', () => ({ dropCopy: jest.fn(async () => undefined) }));

/**
 * The store names pickup but not delivery, so delivery counts as off in tests that don't supply
 * another merchant.
 */
const merchant = toMerchant({
  today: {},
  week: {},
  item_categories: ['Groceries'],
  store: { fulfil_pickup: true },
});
/**
 * Written the way the server sends it, so that a test can spread it, alter one field and convert
 * the result with toListing or toListingDetail. It has no photo, which is why step 1 can't
 * continue until one is picked.
 */
const CRISPS = {
  id: 7,
  type: 'product',
  name: 'Crisps',
  category: 'Groceries',
  description: 'Salted.',
  status: 'draft',
  price: 100,
  track_stock: true,
  stock_qty: 12,
  low_stock_threshold: 5,
  fulfil_pickup: true,
};
const listing = toListing(CRISPS);
const listingWithPhotos = toListing({ ...CRISPS, photo_url: '/media/a.jpg', photo_count: 2 });
const onNavigate = jest.fn();

const button = (name: string) => screen.getByRole('button', { name });
/**
 * The asynchronous act lets promises that are ready settle before the test goes on. Tests that
 * need a save to be still running call fireEvent.press directly instead.
 */
const press = (name: string) => act(async () => fireEvent.press(button(name)));

/**
 * The empty act at the end gives the mocked loads time to resolve, so callers find the fields
 * filled in.
 */
async function openStep(step: number, params: object = {}) {
  render(
    <ListingForm step={step} params={{ ...params }} onNavigate={onNavigate} onBack={jest.fn()} />,
  );
  await act(async () => {});
}

/**
 * Counts on through all the tests and isn't reset, so each picked photo gets a path of its own and
 * two picks can't be mistaken for the same file.
 */
let photoCount = 0;

// clearAllMocks empties the recorded calls but leaves implementations in place. The defaults are
// therefore set again here, or a listing that one test had mocked could be loaded by the next.
beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(merchant);
  jest.spyOn(workspaceApi, 'listing').mockResolvedValue(listing);
  jest.spyOn(media, 'pickImage').mockImplementation(async () => {
    photoCount += 1;
    return { name: 'a.jpg', mimetype: 'image/jpeg', data: new FileContent(`file:${photoCount}`) };
  });
});

test('keeps showing saved photos, and uploads one added during a save with the next save', async () => {
  await openStep(1, { itemId: 7 });
  expect(button('Continue to pricing')).toBeDisabled();
  await press('Choose from gallery');
  // Each save puts its own resolver here, so calling answer settles the newest request. Until then
  // the save stays open, which allows a second photo to be picked while the first is on its way.
  let answer = () => {};
  const save = jest.spyOn(workspaceApi, 'saveListing').mockImplementation(
    () =>
      new Promise((resolve) => {
        answer = () => resolve({ listing: listingWithPhotos, created: false });
      }),
  );
  await press('Save as draft');
  await press('Choose from gallery');
  await act(async () => answer());
  expect(screen.getByText('2 of 5 photos')).toBeOnTheScreen();

  await press('Continue to pricing');
  // This save carries both files, the one sent before and the one picked in the meantime. Their
  // local copies must outlive the request and are dropped once it has been answered.
  expect(save.mock.lastCall?.[2]).toHaveLength(2);
  expect(dropCopy).not.toHaveBeenCalled();
  await act(async () => answer());
  expect(onNavigate).toHaveBeenCalledWith('merchant-listing-pricing', { itemId: 7 });
  expect(screen.getByLabelText('Current cover photo')).toBeOnTheScreen();
  expect(button('Continue to pricing')).toBeEnabled();
  expect(dropCopy).toHaveBeenCalledTimes(2);
});

test.each([
  [{ step: 1 }, 'Listing name', 'Save as draft', 'merchant-listing-new', { name: 'Crisps' }],
  [
    { step: 2, itemId: 7 },
    'Selling price (KSh)',
    'Continue to review',
    'merchant-listing-review',
    { price: 150 },
  ],
])('%o stays open until a correction is saved too, in the same listing', async (...row) => {
  // Step 1 starts without an id and step 2 with listing 7. Both first save a mistyped value,
  // “Crips” or 15, and correct it to “Crisps” or 150 before the reply is in.
  const [{ step, ...params }, field, saveButton, nextPage, expected] = row;
  jest.spyOn(workspaceApi, 'listings').mockResolvedValue({ counts: {}, listings: [] });
  const save = jest
    .spyOn(workspaceApi, 'saveListing')
    .mockResolvedValue({ listing: toListing({ ...CRISPS, name: 'Crips' }), created: true });
  await openStep(step, params);
  if (step === 1) await press('Choose from gallery');
  fireEvent.changeText(screen.getByLabelText(field), step === 1 ? 'Crips' : '15');
  // Pressed without waiting, so that the correction on the next line is typed while the first save
  // is still running. The empty act then lets that save finish, and the page must not move on with
  // the correction unsaved.
  fireEvent.press(button(saveButton));
  fireEvent.changeText(screen.getByLabelText(field), step === 1 ? 'Crisps' : '150');
  await act(async () => {});
  expect(save).toHaveBeenCalledTimes(1);
  expect(onNavigate).not.toHaveBeenCalled();
  await press(saveButton);
  // In step 1 the id can only come from the first reply. Without it the second save would create
  // another listing. The photo went with the first save and isn't sent again.
  expect(save.mock.lastCall?.[0]).toBe(7);
  expect(save.mock.lastCall?.[1]).toMatchObject(expected);
  expect(save.mock.lastCall?.[2] ?? []).toHaveLength(0);
  expect(onNavigate.mock.calls).toEqual([[nextPage, { itemId: 7 }]]);
});

test('says that a photo is missing once everything else is filled in', async () => {
  await openStep(1, { itemId: 7 });
  expect(screen.getByText('Add a photo to continue.')).toBeOnTheScreen();
  // Now the name is missing as well, so the photo is no longer the one thing left to do and the
  // hint has to go.
  fireEvent.changeText(screen.getByLabelText('Listing name'), '');
  expect(screen.queryByText('Add a photo to continue.')).toBeNull();
  fireEvent.changeText(screen.getByLabelText('Listing name'), 'Crisps');
  await press('Choose from gallery');
  expect(screen.queryByText('Add a photo to continue.')).toBeNull();
  expect(button('Continue to pricing')).toBeEnabled();
});

describe('a draft whose reply was lost', () => {
  // What the server holds after creating the draft, although the app never received the reply that
  // would have told it the id.
  const draft = toListing({ id: 7, type: 'product', name: 'Crisps', status: 'draft' });
  const replyWith = (...listings: Listing[]) => ({ counts: {}, listings });
  const type = (label: string, typed: string) =>
    fireEvent.changeText(screen.getByLabelText(label), typed);

  test('is found and changed by the next save', async () => {
    await openStep(1);
    await press('Save as draft');
    expect(bvAlert).toHaveBeenCalledWith('Add a name', 'Customers need to know what this is.');
    // The stored draft is called “Crisps” without the spaces, so finding it again must not depend
    // on them.
    type('Listing name', ' Crisps ');
    // The list is empty before the save. The failing save then makes the next read of the list
    // fail too and puts the draft in later ones, so the form can't learn at once what became of
    // its request and has to look again on the next press.
    const list = jest.spyOn(workspaceApi, 'listings').mockResolvedValue(replyWith());
    const save = jest.spyOn(workspaceApi, 'saveListing').mockImplementationOnce(async () => {
      list
        .mockRejectedValueOnce(new ReadFailed('Connection lost.'))
        .mockResolvedValue(replyWith(draft));
      throw new Unconfirmed('Lost.');
    });
    await press('Save as draft');
    save.mockResolvedValue({ listing: draft, created: false });
    type('Description', 'Salted.');
    // The first press finds the new draft, and the next saves the change to it.
    await press('Save as draft');
    expect(save).toHaveBeenCalledTimes(1);
    await press('Save as draft');
    // The first call had no id because the listing was new. The second goes to 7, which shows that
    // the draft was found in the list and changed instead of being created twice.
    expect(save.mock.calls.map(([id]) => id)).toEqual([undefined, 7]);
    expect(onNavigate).toHaveBeenCalledWith('merchant-listing-new', { itemId: 7 });
  });

  // Leaves behind what an app that closed during a request would have stored, namely the
  // unfinished request for a listing called “Crisps”, and makes the server's list contain the
  // draft that came of it.
  async function endApp(photos: object[]) {
    const args = [{ details: { type: 'product', name: 'Crisps', description: '' }, photos }];
    const lostRequest = { asked: args, key: 'k', before: [], at: Date.now() };
    await unfinishedWork.keep(unfinishedWork.requestName('listing draft new'), lostRequest);
    jest.spyOn(workspaceApi, 'listings').mockResolvedValue(replyWith(draft));
  }

  test('is found after a restart, which keeps the text but not the photos', async () => {
    await endApp([{ name: 'a.jpg' }]);
    const first = { kind: 'product', name: '', description: '', accurate: false };
    // The current values differ from the first ones in the name alone, so the reopened form shows
    // “Crisps” as text not yet saved. Nothing is typed after the restart, and the save must still
    // go to listing 7.
    const form = { first, now: { ...first, name: 'Crisps' } };
    await unsentForms.keep(unsentForms.nameOf('copy of details of listing new'), form);
    const page = <ListingForm step={1} params={{}} onNavigate={onNavigate} onBack={jest.fn()} />;
    render(<HistoryStep value={{}}>{page}</HistoryStep>);
    await act(async () => {});
    const save = jest
      .spyOn(workspaceApi, 'saveListing')
      .mockResolvedValue({ listing, created: false });
    await press('Save as draft');
    expect(save.mock.lastCall?.[0]).toBe(7);
  });

  test('is reported in another form, which still creates its own listing', async () => {
    await endApp([]);
    await openStep(1);
    // This form has no stored copy of its own, so the draft that was found isn't taken for its
    // work. An alert reports it instead, and the save that follows carries no id and creates a
    // separate listing.
    const [title, message, buttons] = jest.mocked(bvAlert).mock.lastCall ?? [];
    expect([title, message]).toEqual(['Done', 'Your listing “Crisps” was saved as a draft.']);
    await act(async () => buttons?.[0]?.onPress?.());
    type('Listing name', 'Samosas');
    const save = jest
      .spyOn(workspaceApi, 'saveListing')
      .mockResolvedValue({ listing, created: true });
    await press('Save as draft');
    expect(save.mock.lastCall?.[0]).toBeUndefined();
  });
});

test.each([1, 2])(
  'step %d doesn’t call a listing a draft if somebody has published it since',
  async (step) => {
    await openStep(step, { itemId: 7 });
    // The form loaded a draft, and it is the reply to the save that first says the listing is
    // active. The message has to follow the reply, not the status known from loading.
    const live = toListing({ ...CRISPS, status: 'active' });
    jest.spyOn(workspaceApi, 'saveListing').mockResolvedValue({ listing: live, created: false });
    await press('Save as draft');
    expect(screen.getByText('Saved. Customers see it now.')).toBeOnTheScreen();
  },
);

test('a shop without delivery terms can still offer pickup', async () => {
  // There is no store object at all here, and pickup still counts as offered. Deselecting it
  // leaves the listing without a way to reach the customer, which is what disables the button.
  const merchantWithoutTerms = toMerchant({ today: {}, week: {} });
  jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(merchantWithoutTerms);
  await openStep(2, { itemId: 7 });
  expect(button('Continue to review')).toBeEnabled();
  fireEvent.press(screen.getByRole('checkbox', { name: /^Pickup/ }));
  expect(button('Continue to review')).toBeDisabled();
});

test.each([
  ['owner', 1],
  ['staff', 0],
])('if the store doesn’t deliver, its %s sees %d links to turn delivery on', async (role, ways) => {
  // The role is the one thing that differs between the two rows. The number of links is also the
  // number of page changes expected, since each link found is pressed once.
  const pickupOnly = toMerchant({ today: {}, week: {}, role, store: { fulfil_pickup: true } });
  jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(pickupOnly);
  await openStep(2, { itemId: 7 });
  screen.getByText(/^Delivery is off for your store\./);
  const links = screen.queryAllByRole('button', { name: 'Or turn it on yourself' });
  expect(links).toHaveLength(ways);
  for (const link of links) fireEvent.press(link);
  expect(onNavigate).toHaveBeenCalledTimes(ways);
});

test('lists everything that a listing still needs, each once', async () => {
  await openStep(3, { itemId: 7 });
  expect(button('Publish listing')).toBeDisabled();
  fireEvent.press(screen.getByRole('checkbox'));
  const problems = ['Set a price.', 'Add at least one photo.'];
  // “Set a price.” is both the message of the refusal and the first of its problems. Showing the
  // two as they come would print it twice, so the test counts how often it appears.
  const refusal = new WorkspaceError('incomplete', 'Set a price.', { problems });
  jest.spyOn(workspaceApi, 'saveListing').mockRejectedValue(refusal);
  await press('Publish listing');
  expect(screen.getAllByText(/Set a price/)).toHaveLength(1);
  expect(screen.getByText('• Add at least one photo.')).toBeOnTheScreen();
  expect(button('Try again')).toBeEnabled();
});

test('asks before pausing several listings, and says which could not be paused', async () => {
  const live = [1, 2].map((id) =>
    toListing({ ...CRISPS, id, name: `Crisps ${id}`, status: 'active' }),
  );
  const counts = { all: 2, active: 2 };
  jest.spyOn(workspaceApi, 'listings').mockResolvedValue({ counts, listings: live });
  render(<Listings onNavigate={onNavigate} />);
  await act(async () => {});
  await press('Select');
  for (const row of screen.getAllByRole('checkbox')) fireEvent.press(row);
  expect(button('Resume')).toBeDisabled();
  await press('Pause');
  // The second button carries out the pause, so reading the alert without pressing it would change
  // nothing. Both listings are active, which is why Resume was disabled.
  const [title, , buttons] = jest.mocked(bvAlert).mock.lastCall ?? [];
  expect(title).toBe('Pause 2 listings?');
  // One listing was paused and the other refused, so the alert has to give both counts and the
  // reason. The checkboxes disappear afterwards because selecting has ended.
  jest
    .spyOn(workspaceApi, 'setListingStates')
    .mockResolvedValue({ changedIds: [1], refusals: [{ message: 'It is gone.' }] });
  await act(async () => buttons?.[1]?.onPress?.());
  expect(bvAlert).toHaveBeenLastCalledWith(
    '1 listing paused',
    '1 could not be paused: It is gone.',
  );
  expect(screen.queryByRole('checkbox')).toBeNull();
});

test('resumes a second listing while the first one is still being resumed', async () => {
  const listings = [1, 2].map((id) =>
    toListing({ ...CRISPS, id, name: `${id}`, status: 'paused' }),
  );
  jest.spyOn(workspaceApi, 'listings').mockResolvedValue({ counts: { all: 2 }, listings });
  // The promise never settles, so the first listing is still being resumed when the second is
  // pressed. One busy flag shared by the whole list would swallow the second call.
  const setState = jest
    .spyOn(workspaceApi, 'setListingState')
    .mockReturnValue(new Promise(() => undefined));
  render(<Listings onNavigate={onNavigate} />);
  await act(async () => {});
  for (const { name } of listings) {
    await press(`Actions for ${name}`);
    const [, , buttons] = jest.mocked(bvAlert).mock.lastCall ?? [];
    await act(async () => void buttons?.find(({ text }) => text === 'Resume')?.onPress?.());
  }
  expect(setState.mock.calls).toEqual([
    [1, 'resume'],
    [2, 'resume'],
  ]);
});

// Each row alters the entries of the shared product, which has 12 in stock and an alert at 5.
// Stock equal to the alert already counts as low. Empty fields block the form without an error
// text, while wrong ones such as “ten” or −1 get one. “1,500” and “1500” are the same amount, so
// that old price isn't above the new one. Without pickup no way of delivery is left, and an
// untracked listing needs no quantity.
test.each([
  [{}, { isReady: true, stockText: 'In stock' }],
  [{ price: '0' }, { isReady: false, priceError: 'Enter a price above zero.' }],
  [{ price: 'ten' }, { isReady: false, priceError: 'Enter a price above zero.' }],
  [{ price: '' }, { isReady: false, priceError: undefined }],
  [
    { price: '1,500', was: '1500' },
    { isReady: false, wasError: expect.stringContaining('above') },
  ],
  [{ left: '5' }, { isReady: true, stockText: 'Low stock' }],
  [{ left: '' }, { isReady: false, stockText: 'Out of stock', leftError: undefined }],
  [{ left: '-1' }, { isReady: false, leftError: 'Enter a number.' }],
  [{ pickup: false }, { isReady: false }],
  [
    { tracked: false, left: '' },
    { isReady: true, stockText: 'Available' },
  ],
])('checks prices and stock: %j', (changes, expected) => {
  const entries = { ...toEntries(listing, merchant.store), ...changes };
  expect(checkEntries(entries)).toMatchObject(expected);
});

// The tax and the total are rounded separately. For 999 the tax is 159.84 and the total 1,158.84,
// shown as 160 and 1,159. For 10.5 they are 1.68 and 12.18, shown as 2 and 12, where adding the
// rounded tax would give 12.5. A price that isn't a number leaves out the amounts.
test.each([
  [999, 'Checkout adds VAT at 16% (KSh 160, so customers pay KSh 1,159).'],
  [10.5, 'Checkout adds VAT at 16% (KSh 2, so customers pay KSh 12).'],
  [Number.NaN, 'Checkout adds VAT at 16%.'],
])('explains the VAT on %d', (price, text) => expect(vatLine(false, price)).toBe(text));

test('a correction never undoes sales since the listing was loaded', () => {
  const entries = toEntries(listing, merchant.store);
  // An untouched count goes out as undefined, because sending the loaded 12 would put back what
  // was sold since. A typed 20 is sent as it is.
  expect(valuesOf(entries, listing)).toMatchObject({ stock_qty: undefined, price: 100 });
  expect(valuesOf({ ...entries, left: '20' }, listing)).toMatchObject({ stock_qty: 20 });

  const editEntries = entriesOf(listing);
  // Goes through changesIn as the form does, since editedValues learns from the list of changes
  // whether the stock was edited. A cleared description must be sent as an empty text, and a
  // cleared alert as 0.
  const edit = (changes: object) => {
    const newEntries = { ...editEntries, ...changes };
    return editedValues(listing, newEntries, changesIn(listing, newEntries, 0));
  };
  expect(edit({ description: '' })).toMatchObject({ stock_qty: undefined, description: '' });
  expect(edit({ left: '20', alert: '' })).toMatchObject({ stock_qty: 20, low_stock_threshold: 0 });
});

test('a new low-stock alert never undoes sales since the listing was loaded', async () => {
  const detail = toListingDetail({ ...CRISPS, status: 'active' });
  jest.spyOn(workspaceApi, 'listingDetail').mockResolvedValue(detail);
  const update = jest.spyOn(workspaceApi, 'updateStock').mockResolvedValue(listing);
  // The page shows the 12 that it loaded, while the listing read for the save already says 9.
  // Changing the alert alone must therefore send 9.
  jest.mocked(workspaceApi.listing).mockResolvedValue(toListing({ ...CRISPS, stock_qty: 9 }));
  render(<ListingPage params={{ itemId: 7 }} onNavigate={onNavigate} onBack={jest.fn()} />);
  await act(async () => {});
  await press('Update stock');
  fireEvent.changeText(screen.getByLabelText('Low-stock alert'), '3');
  await press('Save stock');
  expect(update).toHaveBeenLastCalledWith(7, 9, 3);

  await press('Update stock');
  fireEvent.changeText(screen.getByLabelText('Stock quantity'), '20');
  await press('Save stock');
  // Eight more than the page showed, and three were sold since.
  expect(update).toHaveBeenLastCalledWith(7, 17, 5);
});

// Somebody else has already stored the same count that this merchant types. Applying the
// difference from the loaded 12 again would turn 30 into 48 and 5 into −2. Instead nothing is
// sent, and the next correction, to 31 or 4, is counted from the stored number.
test.each([
  [30, 31],
  [5, 4],
])('doesn’t apply a change twice if two people count %d', async (counted, next) => {
  const detail = toListingDetail({ ...CRISPS, status: 'active' });
  jest.spyOn(workspaceApi, 'listingDetail').mockResolvedValue(detail);
  const update = jest.spyOn(workspaceApi, 'updateStock').mockResolvedValue(listing);
  jest.mocked(workspaceApi.listing).mockResolvedValue(toListing({ ...CRISPS, stock_qty: counted }));
  render(<ListingPage params={{ itemId: 7 }} onNavigate={onNavigate} onBack={jest.fn()} />);
  await act(async () => {});
  await press('Update stock');
  const quantity = screen.getByLabelText('Stock quantity');
  fireEvent.changeText(quantity, String(counted));
  await press('Save stock');
  expect(update).not.toHaveBeenCalled();
  expect(quantity).toHaveProp('value', String(counted));
  fireEvent.changeText(quantity, String(next));
  await press('Save stock');
  expect(update).toHaveBeenLastCalledWith(7, next, 5);
});

/**
 * Opens the page at a stock of 12, types the count and saves it once. The save already runs in
 * here, so the caller has to mock the listing and updateStock beforehand.
 */
async function openAndSaveStock(left: string) {
  const detail = toListingDetail({ ...CRISPS, status: 'active' });
  jest.spyOn(workspaceApi, 'listingDetail').mockResolvedValue(detail);
  render(<ListingPage params={{ itemId: 7 }} onNavigate={onNavigate} onBack={jest.fn()} />);
  await act(async () => {});
  await press('Update stock');
  fireEvent.changeText(screen.getByLabelText('Stock quantity'), left);
  await press('Save stock');
}

test.each([true, false])(
  'adds stock once if the reply was lost (reloaded: %s)',
  async (isReloaded) => {
    const readListing = jest.mocked(workspaceApi.listing).mockResolvedValue(listing);
    const update = jest.spyOn(workspaceApi, 'updateStock').mockImplementationOnce(async () => {
      // The save did reach the server and raised the stock from 12 to 20. If the listing can be
      // read right away the form learns this at once, otherwise on the next press, which must then
      // send nothing.
      readListing.mockResolvedValue(toListing({ ...CRISPS, stock_qty: 20 }));
      if (!isReloaded) readListing.mockRejectedValueOnce(new ReadFailed('Connection lost.'));
      throw new Unconfirmed('Lost.');
    });
    await openAndSaveStock('20');
    expect(screen.getByText('Your change may have been saved.')).toBeOnTheScreen();
    if (!isReloaded) await press('Save stock');
    expect(screen.getByLabelText('Stock quantity')).toHaveProp('value', '20');
    expect(update).toHaveBeenCalledTimes(1);
    update.mockResolvedValue(listing);
    await press('Save stock');
    // Adding the difference of 8 a second time would send 28. The number sent is still 20, since
    // the form now counts from the stock that the lost save had stored.
    expect(update).toHaveBeenLastCalledWith(7, 20, 5);
  },
);

test('doesn’t add stock twice if customers have bought as much as a lost save had added', async () => {
  const readListing = jest.mocked(workspaceApi.listing).mockResolvedValue(listing);
  const update = jest.spyOn(workspaceApi, 'updateStock').mockImplementationOnce(async () => {
    // The lost save added 8 and customers bought 8, so the stock is back at 12 and looks as if
    // nothing had arrived. The new time of change is the one sign that the listing was touched,
    // and the field then shows the real 12.
    readListing.mockResolvedValue(toListing({ ...CRISPS, updated_at: '2026-01-05 09:00:00' }));
    readListing.mockRejectedValueOnce(new ReadFailed('Connection lost.'));
    throw new Unconfirmed('Lost.');
  });
  await openAndSaveStock('20');
  await press('Save stock');
  expect(update).toHaveBeenCalledTimes(1);
  expect(screen.getByLabelText('Stock quantity')).toHaveProp('value', '12');
});

test.each([true, false])(
  'keeps the number that was typed if the save never arrived (reloaded: %s)',
  async (isReloaded) => {
    const readListing = jest.mocked(workspaceApi.listing).mockResolvedValue(listing);
    // The stored listing stays exactly as it was, neither its stock nor its time of change moves.
    // That means the request was not carried out, so the typed 20 must stay in the field and be
    // sent again unchanged.
    const update = jest.spyOn(workspaceApi, 'updateStock').mockImplementationOnce(async () => {
      if (!isReloaded) readListing.mockRejectedValueOnce(new ReadFailed('Connection lost.'));
      throw new Unconfirmed('Lost.');
    });
    await openAndSaveStock('20');
    expect(screen.getByLabelText('Stock quantity')).toHaveProp('value', '20');
    update.mockResolvedValue(listing);
    await press('Save stock');
    expect(update.mock.calls).toEqual([
      [7, 20, 5],
      [7, 20, 5],
    ]);
  },
);

test.each(['saved', 'lost'])(
  'counts the next change from the new stock before the page has loaded again (first reply: %s)',
  async (firstReply) => {
    // Plays the stock on the server, which reads and saves share. The page's own detail loads once
    // and then hangs, so the page has to take newer numbers from the saves.
    let stock = 12;
    const readListing = async () => toListing({ ...CRISPS, stock_qty: stock });
    jest.mocked(workspaceApi.listing).mockImplementation(readListing);
    jest
      .spyOn(workspaceApi, 'listingDetail')
      .mockResolvedValueOnce(toListingDetail({ ...CRISPS, status: 'active' }))
      .mockReturnValue(new Promise(() => {}));
    const update = jest.spyOn(workspaceApi, 'updateStock').mockImplementation(async (_id, left) => {
      stock = left;
      return readListing();
    });
    render(<ListingPage params={{ itemId: 7 }} onNavigate={onNavigate} onBack={jest.fn()} />);
    await act(async () => {});
    // One unit is sold between typing and saving. Typing 20 over 12 adds 8 to the remaining 11 and
    // gives 19. Typing 25 over 19 adds 6 to 18 and gives 24. Typing 0 over 24 while 23 are left
    // would come to −1, and the page has to say that it is out of stock.
    const saveStock = async (left: string) => {
      await press('Update stock');
      fireEvent.changeText(screen.getByLabelText('Stock quantity'), left);
      // Sold while the merchant types.
      stock -= 1;
      await press('Save stock');
    };
    // The stock is stored before the error is thrown, so this is a lost reply and not a failed
    // save. The form stays open after it, hence the extra press on Cancel.
    if (firstReply === 'lost')
      update.mockImplementationOnce(async (_id, left) => {
        stock = left;
        throw new Unconfirmed('Lost.');
      });
    await saveStock('20');
    if (firstReply === 'lost') await press('Cancel');
    expect(screen.getByText('19 in stock')).toBeOnTheScreen();
    await saveStock('25');
    expect(stock).toBe(24);
    await saveStock('0');
    expect(screen.getByText('Out of stock')).toBeOnTheScreen();
  },
);

test('shows the newest stock when the owner comes back, and keeps what they typed', async () => {
  const detail = (stock_qty: number) => toListingDetail({ ...CRISPS, status: 'active', stock_qty });
  const read = jest.spyOn(workspaceApi, 'listingDetail').mockResolvedValue(detail(12));
  render(<ListingPage params={{ itemId: 7 }} onNavigate={onNavigate} onBack={jest.fn()} />);
  await act(async () => {});
  await press('Update stock');
  fireEvent.changeText(screen.getByLabelText('Stock quantity'), '2');
  // The reload brings 8 while the field holds an unsaved 2. The text of the page must follow the
  // server, but the field must not.
  read.mockResolvedValue(detail(8));
  await comeBack();
  expect(screen.getByText('8 in stock')).toBeOnTheScreen();
  expect(screen.getByLabelText('Stock quantity')).toHaveProp('value', '2');
});

test('a correction never undoes a new price from somebody else in the shop', async () => {
  const save = jest
    .spyOn(workspaceApi, 'saveListing')
    .mockResolvedValue({ listing, created: false });
  const onForward = jest.fn();
  const pageProps = { onNavigate, onForward, onBack: jest.fn() };
  render(<ListingEdit params={{ itemId: 7 }} {...pageProps} />);
  await act(async () => {});
  fireEvent.changeText(screen.getByLabelText('Description'), 'Salted twice.');
  // Changed after the form had loaded the price of 100. The merchant typed in the description
  // alone, so the save has to pass on 150 and not the 100 shown in the form.
  jest.mocked(workspaceApi.listing).mockResolvedValue(toListing({ ...CRISPS, price: 150 }));
  await press('Review changes');
  await press('Save changes');
  expect(save.mock.lastCall?.[1]).toMatchObject({ description: 'Salted twice.', price: 150 });
  // Back doesn't open the form again.
  expect(onForward).toHaveBeenCalledWith('merchant-listing', { itemId: 7 });
});

test('asks before leaving only if something was typed', async () => {
  // With a threshold of 0 the form opens with its default alert of 5. That differs from the stored
  // value without anybody having typed, and going back must still work without a question. After a
  // new name is typed, onBack isn't called a second time.
  const live = toListing({ ...CRISPS, status: 'active', low_stock_threshold: 0 });
  jest.spyOn(workspaceApi, 'listing').mockResolvedValue(live);
  const pageProps = { onNavigate, onForward: jest.fn(), onBack: jest.fn() };
  render(<ListingEdit params={{ itemId: 7 }} {...pageProps} />);
  const name = await screen.findByLabelText('Product name');
  await press('Go back');
  expect(pageProps.onBack).toHaveBeenCalledTimes(1);
  fireEvent.changeText(name, 'Cassava crisps');
  await press('Go back');
  expect(pageProps.onBack).toHaveBeenCalledTimes(1);
});

test('a second save never undoes a price that somebody else has changed since the first', async () => {
  const save = jest
    .spyOn(workspaceApi, 'saveListing')
    .mockResolvedValue({ listing, created: false });
  await openStep(2, { itemId: 7 });
  fireEvent.changeText(screen.getByLabelText('Selling price (KSh)'), '120');
  await press('Save as draft');
  expect(save.mock.lastCall?.[1]).toMatchObject({ price: 120 });
  jest.mocked(workspaceApi.listing).mockResolvedValue(toListing({ ...CRISPS, price: 150 }));
  // The 120 was saved before somebody else set 150, so it no longer counts as an edit. Two saves
  // in a row check that it doesn't return with the later one either, while the newly typed
  // quantity is sent each time.
  for (const left of ['13', '14']) {
    fireEvent.changeText(screen.getByLabelText('Quantity'), left);
    await press('Save as draft');
    expect(save.mock.lastCall?.[1]).toMatchObject({ price: 150, stock_qty: Number(left) });
  }
});

describe('the stock of a live listing', () => {
  /** Undefined while it isn't tracked. */
  let stock: number | undefined;
  beforeEach(() => {
    stock = 20;
    const read = async () =>
      toListing({
        ...CRISPS,
        status: 'active',
        track_stock: stock !== undefined,
        stock_qty: stock ?? 0,
      });
    jest.mocked(workspaceApi.listing).mockImplementation(read);
    jest.spyOn(workspaceApi, 'saveListing').mockImplementation(async (_, values) => {
      const { track_stock, stock_qty } = values as Wire;
      // A save without a count keeps the stored one, as number falls back to its second argument.
      // Switching tracking off forgets the count, and the reads then report 0.
      stock = track_stock ? number(stock_qty, stock) : undefined;
      return { listing: await read(), created: false };
    });
  });
  const type = (label: string, typed: string) =>
    fireEvent.changeText(screen.getByLabelText(label), typed);

  test('doesn’t change again with a second save', async () => {
    await openStep(2, { itemId: 7 });
    // This 12 is stored by the first save and stays in the field. If the second save still took it
    // for an edit, the two units sold in between would come back into stock.
    type('Quantity', '12');
    await press('Save changes');
    expect(stock).toBe(12);
    // Customers buy two.
    stock = 10;
    type('Selling price (KSh)', '150');
    await press('Save changes');
    expect(stock).toBe(10);
  });

  test('is the number shown if it wasn’t tracked before', async () => {
    await openStep(2, { itemId: 7 });
    // The first round switches tracking off, and the server forgets its count. The second switches
    // it on again with 20 still in the field. The merchant didn't retype it, but it has to be
    // sent, because there is no stored count to fall back on.
    for (const expected of [undefined, 20]) {
      const trackStock = screen.getByRole('switch', { name: 'Track stock' });
      fireEvent(trackStock, 'valueChange', expected !== undefined);
      await press('Save changes');
      expect(stock).toBe(expected);
    }
    expect(screen.getByLabelText('Quantity')).toHaveProp('value', '20');
  });

  test.each([
    ['nothing', '27', '40', 40],
    ['the price', '27', '40', 40],
    // Five more than the 30 that the merchant had counted.
    ['the stock', '35', '35', 32],
  ])('is shown as stored, if %s is changed during the save', async (...row) => {
    // The form loads 20 and three are sold, so typing 30 adds 10 to 17 and stores 27. Without a
    // further stock edit the field then shows 27, and typing 40 stores 40. If 35 is typed during
    // the save, it means five more than 30, so the field keeps 35 and the next save stores 32.
    const [changedField, shownStock, nextStock, expected] = row;
    await openStep(2, { itemId: 7 });
    // Customers buy three.
    stock = 17;
    type('Quantity', '30');
    // Not awaited, so the field in this row is changed while the request is still open.
    fireEvent.press(button('Save changes'));
    if (changedField === 'the price') type('Selling price (KSh)', '150');
    if (changedField === 'the stock') type('Quantity', '35');
    await act(async () => {});
    expect(stock).toBe(27);
    expect(screen.getByLabelText('Quantity')).toHaveProp('value', shownStock);
    type('Quantity', nextStock);
    await press('Save changes');
    expect(stock).toBe(expected);
  });
});

test.each([
  ['the save', 'Continue to review'],
  ['a change since the save', 'Save as draft'],
])('after %s, doesn’t show an old price that somebody else has changed', async (_, saveButton) => {
  jest.spyOn(workspaceApi, 'saveListing').mockResolvedValue({ listing, created: false });
  // Both openings share this one step object, so the second can find what the first left in the
  // history. With a new object each time, the test wouldn't show whether an old price is kept
  // there.
  const [step, pageProps] = [{}, { onNavigate, onBack: jest.fn() }];
  const openAgain = async () => {
    const form = <ListingForm step={2} params={{ itemId: 7 }} {...pageProps} />;
    render(<HistoryStep value={step}>{form}</HistoryStep>);
    await act(async () => {});
    return screen.getByLabelText('Selling price (KSh)');
  };
  fireEvent.changeText(await openAgain(), '120');
  await press(saveButton);
  // Here the form is left with an unsaved SKU, so there is something to restore. The 120 was
  // already saved and must not be restored with it: the price shown is the 100 that the server
  // has.
  if (saveButton === 'Save as draft')
    fireEvent.changeText(screen.getByLabelText('SKU (optional)'), 'C-7');
  screen.unmount();
  expect(await openAgain()).toHaveProp('value', '100');
});

test('keeps a new photo after a refusal, and saves it without undoing sales', async () => {
  const save = jest
    .spyOn(workspaceApi, 'saveListing')
    .mockResolvedValue({ listing, created: false });
  // The first save is refused and later ones succeed. The photo isn't stored by then, so it has to
  // stay in the picker for the second attempt.
  save.mockRejectedValueOnce(new WorkspaceError('too_long', 'The name is too long.'));
  const pageProps = { onNavigate, onForward: jest.fn(), onBack: jest.fn() };
  render(<ListingEdit params={{ itemId: 7 }} {...pageProps} />);
  await act(async () => {});
  await press('Change photo');
  // Three units were sold while the photo was being picked, and coming back to the app loads the
  // new count. The merchant didn't touch the stock, so it must be left out of the save.
  const latestListing = toListing({ ...CRISPS, stock_qty: 9, updated_at: '2026-12-24 10:00:00' });
  jest.mocked(workspaceApi.listing).mockResolvedValue(latestListing);
  await comeBack();
  await press('Review changes');
  await press('Save changes');
  // The refusal closed the review, which is why it is opened again before the second save.
  await press('Review changes');
  await press('Save changes');
  expect(save).toHaveBeenCalledTimes(2);
  expect(save.mock.lastCall?.[1]).toMatchObject({ stock_qty: undefined });
  expect(save.mock.lastCall?.[2]).toHaveLength(1);
});

test.each([
  [1, 'Description', 'Salted twice.', { name: 'Crisps XL', description: 'Salted twice.' }],
  [2, 'SKU (optional)', 'C-7', { price: 150, sku: 'C-7', stock_qty: undefined }],
])('step %d of a listing keeps what somebody else in the shop has changed', async (...row) => {
  const [step, field, typed, expected] = row;
  const oldListing = { ...CRISPS, photo_url: '/media/a.jpg', photo_count: 1 };
  jest.mocked(workspaceApi.listing).mockResolvedValue(toListing(oldListing));
  await openStep(step, { itemId: 7 });
  fireEvent.changeText(screen.getByLabelText(field), typed);
  // Somebody else has changed the name, the price and the stock since the form was opened. Each
  // step must send the newer values of its own fields next to the one typed here, and step 2 must
  // leave the stock out.
  const live = toListing({
    ...oldListing,
    name: 'Crisps XL',
    price: 150,
    stock_qty: 9,
    status: 'active',
  });
  jest.mocked(workspaceApi.listing).mockResolvedValue(live);
  // The same happens after picking a photo.
  await comeBack();
  const save = jest
    .spyOn(workspaceApi, 'saveListing')
    .mockResolvedValue({ listing: live, created: false });
  await press(step === 1 ? 'Continue to pricing' : 'Continue to review');
  expect(save.mock.lastCall?.[1]).toMatchObject(expected);
});

test('changes to a listing can’t be corrected while they are being saved', async () => {
  // A reply that the test releases itself keeps the save running long enough to look at the Back
  // button. It is answered at the end so that the save finishes within the test.
  const { promise, answer } = pendingReply<{ listing: Listing; created: boolean }>();
  jest.spyOn(workspaceApi, 'saveListing').mockReturnValueOnce(promise);
  const pageProps = { onNavigate, onForward: jest.fn(), onBack: jest.fn() };
  render(<ListingEdit params={{ itemId: 7 }} {...pageProps} />);
  await act(async () => {});
  fireEvent.changeText(screen.getByLabelText('Description'), 'Salted twice.');
  await press('Review changes');
  expect(button('Back')).toBeEnabled();
  await press('Save changes');
  expect(button('Back')).toBeDisabled();
  await act(async () => answer({ listing, created: false }));
});

test('sends a correction again under the same key if the reply was lost', async () => {
  const keys: string[] = [];
  jest.spyOn(workspaceApi, 'saveListing').mockImplementation(async () => {
    // Read inside the replaced request, so this is the key in force when the listing is sent, not
    // the one at the time of the press.
    keys.push(currentIdempotencyKey());
    if (keys.length === 1) throw new Unconfirmed('Lost.');
    return { listing, created: false };
  });
  const pageProps = { onNavigate, onForward: jest.fn(), onBack: jest.fn() };
  render(<ListingEdit params={{ itemId: 7 }} {...pageProps} />);
  await act(async () => {});
  fireEvent.changeText(screen.getByLabelText('Description'), 'Salted twice.');
  // Both presses are repeated because a lost reply closes the review too. The server can recognise
  // the second request as the same one only if the key is equal.
  for (const _ of [1, 2]) {
    await press('Review changes');
    await press('Save changes');
  }
  expect(keys).toEqual([expect.any(String), keys[0]]);
});

test('a listing on sale is never called a draft, nor saved while it is incomplete', async () => {
  const live = toListing({ ...CRISPS, status: 'active' });
  jest.mocked(workspaceApi.listing).mockResolvedValue(live);
  jest.spyOn(workspaceApi, 'saveListing').mockResolvedValue({ listing: live, created: false });
  await openStep(2, { itemId: 7 });
  await press('Save changes');
  expect(screen.getByText('Saved. Customers see it now.')).toBeOnTheScreen();
  // An empty price leaves the listing incomplete. As customers can see it already, it can't be
  // saved in that state.
  fireEvent.changeText(screen.getByLabelText('Selling price (KSh)'), '');
  expect(button('Save changes')).toBeDisabled();
});

test('no listing is called visible while its shop is paused', async () => {
  const hiddenListing = { ...CRISPS, status: 'active', shop_paused: true };
  jest.spyOn(workspaceApi, 'listingDetail').mockResolvedValue(toListingDetail(hiddenListing));
  jest.mocked(workspaceApi.listing).mockResolvedValue(toListing(hiddenListing));
  const page = <ListingPage params={{ itemId: 7 }} onNavigate={onNavigate} onBack={jest.fn()} />;
  // The listing's page and step 3 of the form both describe who can see the listing, so both are
  // checked. Each is unmounted before the next one opens, so the queries see one page at a time.
  for (const show of [async () => render(page), () => openStep(3, { itemId: 7 })]) {
    await show();
    await screen.findByText('Your shop is paused');
    expect(screen.queryByText(/^Visible to|can see this listing/)).toBeNull();
    screen.unmount();
  }
});

test('lists the changes as customers will see them', () => {
  const entries = entriesOf(listing);
  const changes = (edits: object, addedCount = 0) =>
    changesIn(listing, { ...entries, ...edits }, addedCount).map(({ label, from, to }) => [
      label,
      from,
      to,
    ]);
  // 100.4 is shown as “KSh 100” and the space after the name is trimmed, so customers would see no
  // difference and no row is listed.
  expect(changes({ price: '100.4', name: 'Crisps ' })).toEqual([]);
  // With tracking off there is no row for the low-stock alert. The rows keep the order in which
  // they are built, with the photos last.
  expect(changes({ price: '100.6', tracked: false, delivery: true }, 1)).toEqual([
    ['Price', 'KSh 100', 'KSh 101'],
    ['Stock', '12', 'Not tracked'],
    ['Delivery', 'No', 'Yes'],
    ['Photos', '0 photos', '1 new'],
  ]);
});
