/*
 * Checks the rules of the listing form without rendering a page: how days become times, which
 * problems are reported, and what a save sends. The values helper supplies a valid form, and the
 * tests change only the fields they are about. Later tests pass a loaded listing as well, because
 * inputOf leaves out stock and offers that staff did not touch.
 */
import { renderHook } from '@testing-library/react-native';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import type { AdminListingRecord } from '@/screens/staff/calls';
import { kenyanDayToUtc, utcToKenyanDay } from './days';
import { checkDetails, checkPrice, inputOf, type ListingValues, valuesOf } from './form';

// East Africa is three hours ahead of UTC, so 1 October starts there at 21:00 UTC on 30 September
// and its last second is 20:59:59 UTC. 30 February has the right shape but is no real day, while
// "2026-1-5" and the text with a leading space fail on shape.
test.each([
  ['2026-10-01', '2026-09-30 21:00:00', '2026-10-01 20:59:59'],
  ['2026-03-01', '2026-02-28 21:00:00', '2026-03-01 20:59:59'],
  ['2026-02-30', undefined, undefined],
  ['2026-13-01', undefined, undefined],
  ['2026-1-5', undefined, undefined],
  [' 2026-10-01', undefined, undefined],
])('the day "%s" runs from midnight to midnight in East Africa', (day, start, end) => {
  expect([kenyanDayToUtc(day), kenyanDayToUtc(day, 'end')]).toEqual([start, end]);
  // Converting back has to give the same day from either end, or a loaded offer would show a
  // different day from the one typed.
  if (start && end) expect([utcToKenyanDay(start), utcToKenyanDay(end)]).toEqual([day, day]);
});

/**
 * Starts from the values of a new listing, which has stock tracking and the offer turned on. That
 * is why the cases below must set trackStock or hasOffer to false to skip those checks.
 */
const values = (changes: Partial<ListingValues> = {}): ListingValues => ({
  ...valuesOf(undefined),
  name: ' Kitenge dress ',
  category: 'Fashion',
  stock: '4',
  price: '1500',
  memberPrice: '1200',
  diamonds: '25',
  ...changes,
});

test.each<[Partial<ListingValues>, object]>([
  [{}, {}],
  [{ name: ' ' }, { name: 'Enter the product or service name.' }],
  [{ stock: '.' }, { stock: 'Enter how many are in stock.' }],
  [{ stock: '', trackStock: false }, {}],
  [{ price: '' }, { price: 'Enter the regular price.' }],
  [{ memberPrice: '1500' }, { memberPrice: 'The member price must be below the regular price.' }],
  [{ memberPrice: '0' }, { memberPrice: 'The member price must be below the regular price.' }],
  [{ memberPrice: '0', diamonds: '', starts: 'soon', hasOffer: false }, {}],
  [{ diamonds: '0' }, { diamonds: 'Enter how many diamonds unlock it.' }],
  [{ starts: '2026-10-01', ends: '2026-10-01' }, {}],
  [{ ends: 'never' }, { ends: 'Use the form 2026-10-31.' }],
  [
    { starts: '2026-10-31', ends: '2026-10-01' },
    { ends: 'The offer cannot end before it starts.' },
  ],
])('for %j, reports %j', (changes, expected) => {
  // The two checks report on different fields, so spreading them into one object loses nothing.
  const errors = Object.entries({
    ...checkDetails(values(changes)),
    ...checkPrice(values(changes)),
  });
  // A field without a problem holds false or is missing, so only real messages are kept for the
  // comparison.
  expect(Object.fromEntries(errors.filter(([, problem]) => problem))).toMatchObject(expected);
  // toMatchObject accepts extra keys, so an expected {} would pass whatever was reported. This
  // line makes those cases demand that there is no problem at all.
  if (Object.keys(expected).length === 0) expect(errors.some(([, problem]) => problem)).toBe(false);
});

test('sends an offer only if it is turned on', () => {
  const ends = '2026-10-31';
  expect(inputOf(values({ ends }))).toMatchObject({
    name: 'Kitenge dress',
    price: 1500,
    offer: { offerPrice: 1200, startsAt: undefined, endsAt: '2026-10-31 20:59:59' },
  });
  // A listing without tracked stock sends 0, even though the typed stock is still "4".
  expect(inputOf(values({ ends, hasOffer: false, trackStock: false }))).toMatchObject({
    stockQty: 0,
    offer: { enabled: false },
  });
  expect(inputOf(values({ hasOffer: false })).offer).toEqual({ enabled: false });
});

test('a correction keeps what the shop has changed since, and can be undone', () => {
  const listing = { name: 'Dress', price: 1500, trackStock: false } as AdminListingRecord;
  // rebase takes the newest listing and the values staff want. In this test, fields that staff
  // changed keep their text, and the others follow the newest listing.
  const { result: rebase } = renderHook(() => useRebasedValues(listing, valuesOf));
  const newValues = { ...valuesOf(listing), description: 'Made in Kisumu' };
  // Staff only wrote a description, so the price drop from 1500 to 1200 in the meantime must
  // survive the save.
  const first = inputOf(rebase.current({ ...listing, price: 1200 }, newValues));
  expect(first).toMatchObject({ name: 'Dress', price: 1200, description: 'Made in Kisumu' });
  // The reply was lost, but the listing was saved.
  const latest = { ...listing, price: 1300, description: 'Made in Kisumu' };
  // Staff now go back to the loaded values. The empty description has to be sent, since the first
  // attempt did save "Made in Kisumu", while the price still follows the shop to 1300.
  const second = inputOf(rebase.current(latest, valuesOf(listing)));
  expect(second).toMatchObject({ price: 1300, description: '' });
  // This time, the request never arrived.
  const third = inputOf(rebase.current(latest, valuesOf(listing)));
  expect(third).toMatchObject({ price: 1300, description: '' });
});

// The offer starts at 14:00 UTC, but the form shows only the day 2026-10-01. Rebuilding the offer
// from that day would move its start to midnight, so a new name alone must leave the offer out.
test('keeps the start time of an offer that staff didn’t change', () => {
  const offer = { offerPrice: 1200, diamondCost: 20, startsAt: '2026-10-01 14:00:00' };
  const listing = { name: 'Dress', price: 1500, offer } as AdminListingRecord;
  const loaded = valuesOf(listing);
  expect(inputOf({ ...loaded, name: 'Kitenge dress' }, listing).offer).toBeUndefined();
  // The regular price counts as part of the offer here, so changing it sends the offer again just
  // as new diamonds or a new start day do.
  for (const change of [{ price: '1600' }, { diamonds: '30' }, { starts: '2026-10-02' }]) {
    expect(inputOf({ ...loaded, ...change }, listing).offer).toMatchObject({ offerPrice: 1200 });
  }
  expect(inputOf({ ...loaded, hasOffer: false }, listing).offer).toEqual({ enabled: false });
});

test('doesn’t undo sales if staff didn’t change the stock', () => {
  // The loaded stock reads "4". Typing the same number sends nothing, "5" is sent, and turning
  // tracking off sends 0.
  const listing = { trackStock: true, stockQty: 4 } as AdminListingRecord;
  expect(inputOf(values({ stock: '4' }), listing).stockQty).toBeUndefined();
  expect(inputOf(values({ stock: '5' }), listing).stockQty).toBe(5);
  expect(inputOf(values({ trackStock: false }), listing).stockQty).toBe(0);
});
