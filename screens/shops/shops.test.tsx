/*
 * Renders the shop pages, the saved list and the reviews against a mocked backend and checks what
 * a member can read and press; three smaller tests call plain helpers for ids, phone numbers and
 * dates. A typical test first sets the backend's replies, then renders a page, then awaits
 * `settle`, because the pages load their data asynchronously and fake timers stand still until
 * they are advanced. Replies set with `mockResolvedValue` outlive the test that set them, so a
 * test must set each reply it depends on. Failures are simulated with `Unconfirmed`, which stands
 * for a reply that was lost.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppState, Text } from 'react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import { toMerchant } from '@/member-frame/data/merchants';
import { socialRepository } from '@/member-frame/data/social';
import { HistoryStep, useHistorySteps } from '@/member-frame/kit/historyStep';
import type { MapProps } from '@/platform/types';
import { bvAlert } from '@/services/alert';
import { comeBack } from '@/services/testing/comeBack';
import { Unconfirmed } from '@/utils/failure';
import V1Item from './Item';
import V1Merchant from './Merchant';
import V1Merchants from './Merchants';
import V1Offer from './Offer';
import { idIn, spacedPhone } from './parts/shop';
import { MerchantReviews } from './reviews/Reviews';
import { relativeDate } from './reviews/relativeDate';
import V1Saved from './Saved';
import { NO_FILTER, rowsOf } from './storefront/filter';

jest.mock('@/services/alert', () => ({ bvAlert: jest.fn() }));
// Without a position the pages take their "location is off" path, which the two tests of the
// merchant list rely on.
jest.mock('@/member-frame/kit/location', () => ({
  getCoords: async () => ({ status: 'denied' }),
}));
// Jest moves this call above the imports. The factory can still use `MockMap` because function
// declarations are hoisted and Jest allows outside names that begin with "mock", in upper or lower
// case.
jest.mock('@/platform/Map', () => ({ __esModule: true, default: MockMap }));
// These defaults are part of the expected numbers: 45 earned diamonds, 100 promotional ones and 2
// diamonds per correct answer lead to the texts checked in the first offer test. The functions
// without a default return undefined until a test gives them a reply.
jest.mock('@/api/backend', () => ({
  api: {
    communityMerchant: jest.fn(),
    communityMerchants: jest.fn(),
    communityMerchantReviews: jest.fn(),
    communityCategories: jest.fn(async () => ({ categories: [] })),
    communityFavourites: jest.fn(),
    communityFavouriteToggle: jest.fn(),
    communityView: jest.fn(async () => ({})),
    communityRate: jest.fn(async () => ({ diamonds_per_correct_answer: 2 })),
    communityGoldExpiry: jest.fn(async () => ({})),
    getCoinWallet: jest.fn(async () => ({ balance_earned: 45, balance_promo: 100 })),
    orderCart: jest.fn(async () => ({})),
    appVersion: jest.fn(async () => ({})),
  },
}));

/** Shows the names of the pins, and a button that moves the map. */
function MockMap({ pins, onRest }: MapProps) {
  // The button reports one fixed region around 9, 9, far from the shop at -1.28, 36.8, so
  // searching there has to leave no pins.
  return (
    <>
      {pins.map(({ id, title }) => (
        <Text key={id}>Pin {title}</Text>
      ))}
      <Text onPress={() => onRest({ lat: 9, lng: 9, latDelta: 1, lngDelta: 1 })}>Move away</Text>
    </>
  );
}

const backend = jest.mocked(api);
const alert = jest.mocked(bvAlert);
const go = jest.fn();
const props = { onNavigate: go, onBack: jest.fn() };

/**
 * Item 2 mentions ugali only in its description, which lets the search test show that descriptions
 * are searched as well as names.
 */
const ITEMS = [
  { id: 1, name: 'Ugali', price: 400 },
  { id: 2, name: 'Goat ribs', price: 500, description: 'With ugali' },
  { id: 3, name: 'Soda', price: 60 },
];
/**
 * The discount on the item of KSh 500 gives the member price of 500 - 150 = KSh 350 that many
 * tests look for.
 */
const RIBS = {
  id: 7,
  item_id: 2,
  item_name: 'Goat ribs',
  discount_amount_kes: 150,
  diamond_cost: 50,
};

/**
 * The given fields replace the defaults whole: `serve({ offers: [] })` leaves no offers, it
 * doesn't merge lists. The reply holds for later loads too, until it is replaced.
 */
const serve = (merchant: object) =>
  backend.communityMerchant.mockResolvedValue({
    merchant: { id: 5, name: 'Choma', items: ITEMS, offers: [RIBS], ...merchant },
  });

/**
 * Moves the fake clock by 400 ms inside an async `act`, so that timers run, promises resolve and
 * React renders the result before the next check.
 */
const settle = () => act(async () => jest.advanceTimersByTime(400));

beforeEach(() => jest.useFakeTimers());
// Clearing forgets the recorded calls, which keeps `toHaveBeenCalledTimes` correct for each test,
// but it leaves the mocked replies in place.
afterEach(() => {
  jest.useRealTimers();
  jest.clearAllMocks();
});

// Prices count with the offer applied: item 2 costs 350, not 500. Ascending order is therefore 60,
// 350, 400, or ids 3, 2, 1. The descending search finds 400 and 350, or ids 1, 2, where regular
// prices would give 2, 1. Sorting by offers puts item 2 first, then 60 before 400. The spaces and
// capitals in the search must not matter.
test.each([
  ['offers', '', false, [2, 3, 1]],
  ['price_asc', '', false, [3, 2, 1]],
  ['price_desc', ' UGALI ', false, [1, 2]],
  ['offers', '', true, [2]],
] as const)(
  'sorts items by %s, with the search “%s” and only offers: %s',
  (sort, q, offersOnly, ids) => {
    // `rowsOf` takes the app's own shape, with `priceKes`, and not the backend's `price`. The cast
    // below lets the test leave out fields of the shop.
    const items = ITEMS.map((item) => ({ ...item, priceKes: item.price }));
    const offers = [{ item: { id: 2 }, memberPriceKes: 350 }];
    const shop = { merchant: toMerchant(), items, offers } as unknown as Parameters<
      typeof rowsOf
    >[0];
    expect(rowsOf(shop, { ...NO_FILTER, sort, q, offersOnly }).map(({ item }) => item.id)).toEqual(
      ids,
    );
  },
);

test('keeps the reviews if more can’t be loaded, and can try again', async () => {
  const allReviews = Array.from({ length: 14 }, (_, index) => ({
    id: index,
    rating: 4,
    body: `Visit ${index}`,
  }));
  // Answers with the first `limit` reviews, counted from the start, so a larger limit returns the
  // earlier reviews again along with the new ones.
  const read = backend.communityMerchantReviews.mockImplementation(async (_, options) => ({
    total: 14,
    reviews: allReviews.slice(0, options?.limit),
  }));
  render(<MerchantReviews merchantId={5} merchantName="Choma" />);
  await settle();
  const showMore = async () => {
    fireEvent.press(screen.getByRole('button', { name: 'See all 14 reviews' }));
    await settle();
  };
  // Only the next read fails. The one after it falls back to the implementation above, which is
  // what lets the second press succeed.
  read.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  await showMore();
  // The 6 reviews of the first load must survive the failed one. After the retry there are 12,
  // still short of the total of 14.
  expect(screen.getAllByText(/^Visit/)).toHaveLength(6);
  screen.getByText('Reviews could not load.');
  await showMore();
  expect(screen.queryByText('Reviews could not load.')).toBeNull();
  expect(screen.getAllByText(/^Visit/)).toHaveLength(12);
});

const STEP = {};

/**
 * The hook is called in a component of its own so that it runs below `HistoryStep`, with the same
 * `STEP` object that is passed there.
 */
function ReviewsPage() {
  useHistorySteps(STEP);
  return <MerchantReviews merchantId={5} merchantName="Choma" />;
}

// Both orders of "reply" and "Cancel" have to end with the review read again, because the member
// can't tell from the form what was stored. A lost reply counts too, since the review may have
// been saved.
test.each([
  ['comes before', true, false],
  ['comes after', false, false],
  ['is lost before', true, true],
])(
  'shows the posted review after “Cancel”, if it was corrected while it was being sent: the reply %s',
  async (_, isReplyFirst, isLost) => {
    const mine = { id: 3, rating: 5, body: '' };
    const read = backend.communityMerchantReviews.mockResolvedValue({ can_review: true, mine });
    // Holds the submission open until `answer` is called. Even the failing case waits for that, so
    // the test decides when the failure arrives.
    const { promise, answer } = pendingReply<void>();
    jest.spyOn(socialRepository, 'submitReview').mockImplementationOnce(async () => {
      await promise;
      if (isLost) throw new Unconfirmed('Connection lost.');
      return { review: {} } as never;
    });
    render(
      <HistoryStep value={STEP}>
        <ReviewsPage />
      </HistoryStep>,
    );
    await settle();
    const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
    press(/review$/);
    press('5 stars');
    press('Post review');
    await settle();
    // Changes the rating while the first submission is still waiting, which leaves the form with a
    // correction that was not sent.
    press('4 stars');
    const steps = [async () => act(async () => answer()), async () => press('Cancel')];
    // `reverse` changes the array in place, which is harmless because each run builds its own.
    for (const step of isReplyFirst ? steps : steps.reverse()) {
      // Forgets the reads of the step before, so the count after the loop covers the last step
      // alone. The mocked reply stays.
      read.mockClear();
      await step();
      await settle();
    }
    // Whichever event comes last must cause exactly one read: "Cancel" if the reply came first,
    // the reply if "Cancel" did.
    expect(read).toHaveBeenCalledTimes(1);
    expect(screen.queryByRole('button', { name: 'Post review' })).toBeNull();
  },
);

// Either spelling of the parameter works, and digits in a string become a number. The empty string
// needs its own row because `Number('')` is 0, which must not pass for an id.
test.each([
  [{ merchantId: 12 }, 12],
  [{ merchant_id: '12' }, 12],
  [{ merchantId: 'abc' }, undefined],
  [{ merchantId: '' }, undefined],
  [{}, undefined],
])('reads the shop id from %j: %s', (params, id) => {
  expect(idIn(params, 'merchantId', 'merchant_id')).toBe(id);
});

// The international number is regrouped in threes after the country code, while the local one
// comes out as it went in.
test('adds spaces to phone numbers in a known format', () => {
  expect(['+254 712345678', '0712 345678'].map(spacedPhone)).toEqual([
    '+254 712 345 678',
    '0712 345678',
  ]);
});

// The clock stands at 31 March 2026, 10:00 UTC. A date in the future counts as today, and weeks
// are rounded down: 13 days give 1 week, and 2 March is still 4 weeks ago. From 30 days on, the
// date itself is shown. Text that is no date gives an empty string.
test.each([
  ['2026-03-31 09:00:00', 'Today'],
  ['2026-04-02 09:00:00', 'Today'],
  ['2026-03-30 09:00:00', 'Yesterday'],
  ['2026-03-18 09:00:00', '1 week ago'],
  ['2026-03-02 11:00:00', '4 weeks ago'],
  ['2026-03-01 09:00:00', '1 Mar 2026'],
  ['soon', ''],
])('shows the date of a review from %s as “%s”', (date, text) => {
  // Months count from 0 in `Date.UTC`, so 2 is March.
  expect(relativeDate(date, Date.UTC(2026, 2, 31, 10))).toBe(text);
});

describe('an offer', () => {
  const params = { offerId: 7, merchantId: 5 };

  // The offer costs 50 and 45 are earned, so 5 are missing; the 100 promotional diamonds would
  // cover them if they counted. At 2 per correct answer, 5 / 2 is rounded up to 3 answers. The
  // item can still be added to the cart.
  it('counts only earned diamonds, and says how to earn the missing ones', async () => {
    serve({});
    render(<V1Offer {...props} params={params} />);
    await settle();
    expect(screen.getByText('5 more diamonds needed')).toBeTruthy();
    expect(screen.getByText(/That is 3 more correct quiz answers/)).toBeTruthy();
    expect(screen.getByRole('button', { name: 'You need 5 more diamonds' })).toBeDisabled();
    expect(screen.getByRole('button', { name: 'Add to cart' })).toBeEnabled();
  });

  // A cost of 40 is within the 45 earned diamonds, so only the missing places can disable the
  // button. With 25 redemptions for 20 places, the remainder is below zero and must count as none.
  it('with no places left can’t be used', async () => {
    serve({ offers: [{ ...RIBS, diamond_cost: 40, max_redemptions: 20, redemption_count: 25 }] });
    render(<V1Offer {...props} params={params} />);
    await settle();
    expect(screen.queryByText('You can use this offer')).toBeNull();
    expect(screen.getByRole('button', { name: 'All claimed' })).toBeDisabled();
  });

  it('that the member has used shows only the regular price', async () => {
    serve({ offers: [{ ...RIBS, is_used: true }] });
    render(<V1Offer {...props} params={params} />);
    await settle();
    expect(screen.getByText(/You have used this member offer already/)).toBeTruthy();
    expect(screen.getByText('KSh 500')).toBeTruthy();
    expect(screen.queryByText(/KSh 350|diamonds/)).toBeNull();
  });

  // The item replaces the whole list and keeps its id 2, so the offer still finds it. The price
  // remains 500 - 150 = 350, with VAT named separately.
  it('says if VAT is added at the counter, and can’t be ordered if the item is sold out', async () => {
    serve({ items: [{ ...ITEMS[1], vat_inclusive: false, sold_out: true }] });
    render(<V1Offer {...props} params={params} />);
    await settle();
    expect(screen.getByText('You still pay KSh 350 + VAT at the counter.')).toBeTruthy();
    expect(screen.queryByRole('button', { name: 'Add to cart' })).toBeNull();
  });

  // Checks the item page and the offer page in turn. The first is unmounted so that it doesn't go
  // on running beside the second.
  it('of an online shop doesn’t mention a counter', async () => {
    serve({ is_online_only: true });
    const itemPage = render(<V1Item {...props} params={{ itemId: 2, merchantId: 5 }} />);
    await settle();
    expect(screen.getByText('How to use this offer')).toBeTruthy();
    expect(screen.queryByText(/counter/)).toBeNull();
    itemPage.unmount();
    render(<V1Offer {...props} params={params} />);
    await settle();
    expect(screen.getByText(/Send the seller your reference/)).toBeTruthy();
    expect(screen.queryByText(/counter/)).toBeNull();
  });

  // The discount is known from the offer alone, but no member price can be worked out without the
  // item's price. Both pages must leave it out instead of treating the missing price as 0.
  it('shows no price if the shop doesn’t list the item', async () => {
    serve({ items: [] });
    const offerPage = render(<V1Offer {...props} params={params} />);
    await settle();
    expect(screen.getByText('KSh 150 OFF')).toBeTruthy();
    expect(screen.queryByText(/KSh 0|pay KSh/)).toBeNull();
    offerPage.unmount();
    render(<V1Merchant {...props} params={params} />);
    await settle();
    expect(screen.getByText('Featured offers')).toBeTruthy();
    expect(screen.queryByText(/KSh 0/)).toBeNull();
    expect(screen.queryByLabelText(/pay KSh/)).toBeNull();
  });
});

// Each row names a page, the change in the shop, and the words that must replace the price. An
// offer or item can vanish from a shop that still loads, or the backend can refuse the whole shop.
test.each([
  [V1Offer, { offers: [] }, 'This offer is no longer available.'],
  [V1Item, { items: [] }, 'This item is no longer available'],
  [V1Item, { error: 'merchant_suspended' }, 'This merchant has been suspended.'],
  [V1Merchant, { error: 'merchant_suspended' }, 'This merchant has been suspended.'],
])(
  'removes the price if an offer is gone when the member comes back, but not after a lost reply',
  async (Page, reply, words) => {
    // Spied on before the page is rendered, so that listeners added while it mounts are recorded.
    jest.spyOn(AppState, 'addEventListener');
    const comeBackLater = async () => {
      // Two minutes pass before the return, so the data on the page is no longer fresh.
      await act(async () => jest.advanceTimersByTime(120_000));
      await comeBack();
      await settle();
    };
    serve({});
    backend.orderCart.mockResolvedValue({ order: { id: 1 } });
    render(<Page {...props} params={{ itemId: 2, offerId: 7, merchantId: 5 }} />);
    await settle();
    // Fails one load only. A lost reply says nothing about the offer, so the old price has to
    // stay.
    backend.communityMerchant.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
    await comeBackLater();
    expect(screen.getAllByText('KSh 350')).not.toHaveLength(0);

    backend.orderCart.mockResolvedValue({ success: false });
    // A refusal arrives as a normal reply with `success: false`, not as a rejected promise. That
    // is how it differs from the lost connection above, and why the price has to go this time.
    if ('error' in reply) backend.communityMerchant.mockResolvedValue({ success: false, ...reply });
    else serve(reply);
    await comeBackLater();
    expect(screen.getByText(words)).toBeTruthy();
    expect(screen.queryByText(/KSh|Couldn’t refresh/)).toBeNull();
    expect(screen.queryByRole('button', { name: /cart|counter|Save/ })).toBeNull();
  },
);

// The cart has a single line with a quantity of 2, so "2 items" shows that quantities are added
// up, not lines.
test.each([
  ['pickup', 'Pickup from the shop'],
  ['delivery', 'Delivered by the shop'],
])('says on the shop’s page that the cart is for %s', async (mode, words) => {
  serve({});
  const order = { lines: [{ id: 1, qty: 2 }], amounts: { total: 800 }, fulfilment: { mode } };
  backend.orderCart.mockResolvedValueOnce({ order });
  render(<V1Merchant {...props} params={{ merchantId: 5 }} />);
  await settle();
  expect(screen.getByText('2 items · KSh 800')).toBeTruthy();
  expect(screen.getByText(words)).toBeTruthy();
});

// The shop's name appears more than once because the list and the deals both show it, yet one
// request has to serve both.
test('without a position, loads all shops only once for the list and the deals', async () => {
  const best_offer = { id: 7, item_name: 'Goat ribs', discount_amount_kes: 150 };
  backend.communityMerchants.mockResolvedValue({
    merchants: [{ id: 1, name: 'Kitchen', best_offer }],
  });
  render(<V1Merchants {...props} />);
  await settle();
  expect(screen.getAllByText('Kitchen').length).toBeGreaterThan(1);
  expect(backend.communityMerchants).toHaveBeenCalledTimes(1);
});

// The online shop has no position, so it is counted beside the map and gets no pin. Once the
// searched area excludes the kitchen, "Show all" must bring its pin back without the page being
// opened again.
test('filters the shops by an area of the map, and shows all again', async () => {
  const position = { latitude: -1.28, longitude: 36.8 };
  backend.communityMerchants.mockResolvedValue({
    merchants: [
      { id: 1, name: 'Kitchen', ...position },
      { id: 2, name: 'Online shop', is_online_only: true },
    ],
  });
  render(<V1Merchants {...props} />);
  await settle();
  expect(screen.getByText('Location is off')).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: 'Map view' }));
  await settle();
  expect(screen.getByText('Pin Kitchen')).toBeTruthy();
  expect(screen.getByText('1 on the map · 1 online-only, in the list')).toBeTruthy();
  fireEvent.press(screen.getByText('Move away'));
  fireEvent.press(screen.getByText('Search this area'));
  expect(screen.getByText('No merchants in this area.')).toBeTruthy();
  expect(screen.queryByText('Pin Kitchen')).toBeNull();
  fireEvent.press(screen.getAllByText('Show all')[0] as never);
  expect(screen.getByText('Pin Kitchen')).toBeTruthy();
});

test('shows a saved item again if it could not be removed', async () => {
  const items = [1, 2].map((id) => ({ id, name: `Item ${id}`, price: 10, merchant_id: 5 }));
  // This offer is for item 1, which is saved itself as well. The page must show the two as one
  // entry.
  const offers = [{ id: 9, item_id: 1, item_name: 'Item 1' }];
  backend.communityFavourites.mockResolvedValue({ merchants: [], items, offers });
  render(<V1Saved {...props} />);
  await settle();
  expect(screen.getAllByText('Item 1')).toHaveLength(1);

  const remove = (id: number) =>
    fireEvent.press(screen.getByRole('button', { name: `Remove Item ${id} from saved` }));
  // The promise below runs its callback at once, so `fail` already holds the real reject function
  // when the first item is removed.
  let fail: (error: Error) => void = () => {};
  // The first toggle waits until the test rejects it, while later ones succeed. This keeps the
  // removal of item 1 open while item 2 is removed.
  backend.communityFavouriteToggle.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  backend.communityFavouriteToggle.mockResolvedValue({ saved: false });
  remove(1);
  remove(2);
  await act(async () => fail(new Unconfirmed('Look whether it was done.')));
  expect(screen.getByText('Item 1')).toBeTruthy();
  expect(alert).toHaveBeenCalledWith('Not confirmed yet', 'Look whether it was done.');
  // The offer for the item has to be removed too, or the item would still be shown.
  for (const save of [
    { kind: 'item', id: 1 },
    { kind: 'offer', id: 9 },
  ]) {
    expect(backend.communityFavouriteToggle).toHaveBeenCalledWith(save.kind, save.id, false);
  }
  // The "Undo" bar is now for the other item.
  expect(screen.getByText('Removed Item 2')).toBeTruthy();
  // Five seconds are enough for the bar to close by itself.
  await act(async () => jest.advanceTimersByTime(5_000));
  expect(screen.queryByText('Removed Item 2')).toBeNull();
});
