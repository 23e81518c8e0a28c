/*
 * Renders the home screen on top of mocked data sources and checks what the member reads and where
 * each press leads. `beforeEach` sets up an ordinary member, and a test replaces single mocks
 * before it opens the screen. Later tests put entries into the `unfinishedWork` store, or join a
 * pool, to check the notices about things already paid for or begun.
 */
import { act, render, screen, userEvent, waitFor } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { diamondRepository, toRedemption } from '@/member-frame/data/diamonds';
import { publicRepository, toFeaturedOffer } from '@/member-frame/data/featured';
import { joinPool } from '@/member-frame/data/pools';
import { DEMO_OFFERS } from '@/member-frame/data/samples/offers';
import { eventsRepository, toUpcomingEvent } from '@/member-frame/data/upcoming';
import { refreshDiamonds } from '@/services/balance';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed } from '@/utils/failure';
import V1MemberHome from './MemberHome';

/**
 * The cost doubles as the id and as part of the shop's name, so a test can find an offer by its
 * price: `offer(31)` belongs to "Shop 31".
 */
const offer = (cost: number) =>
  toFeaturedOffer({ id: cost, merchant_id: 7, merchant_name: `Shop ${cost}`, diamond_cost: cost });

/**
 * Refreshes the wallet before rendering, so a test must set its wallet mock first. The returned
 * `press` waits for the label to appear, which lets tests press parts that load late.
 */
async function openHome() {
  await refreshDiamonds();
  const go = jest.fn();
  render(<V1MemberHome onNavigate={go} />);
  await screen.findByText('Recommended offers');
  return { go, press: async (name: RegExp) => userEvent.press(await screen.findByLabelText(name)) };
}

beforeEach(() => {
  // The stray spaces are deliberate input: the greeting must still come out as "Hi Achieng".
  jest.spyOn(api, 'getMyProfile').mockResolvedValue({ first_name: ' Achieng  Atieno' });
  // 30 earned and 10 bonus diamonds make 40, but only the 30 pay for offers. The offers at 30 and
  // 31 therefore sit on either side of the limit.
  jest.spyOn(api, 'getCoinWallet').mockResolvedValue({ balance_earned: 30, balance_promo: 10 });
  jest.spyOn(diamondRepository, 'redemptions').mockResolvedValue([]);
  jest.spyOn(eventsRepository, 'upcoming').mockResolvedValue([]);
  jest
    .spyOn(publicRepository, 'featured')
    .mockResolvedValue({ offers: [offer(30), offer(31)], starterDiamonds: 0 });
});
// The store outlives a single test, so its entries would otherwise bring up notices in the next
// one. Real timers come back because the pool tests at the end switch to fake ones.
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
  unfinishedWork.store.set({});
});

test('doesn’t say that an offer costs too many diamonds before the wallet has loaded', async () => {
  jest.spyOn(api, 'getCoinWallet').mockRejectedValue(new Error('offline'));
  await openHome();
  expect(await screen.findByLabelText(/^Shop 31.*use 31 diamonds$/)).toBeTruthy();
});

test('opens the shop of an offer, and says if the member has too few diamonds', async () => {
  const { go, press } = await openHome();
  await press(/^Shop 30.*use 30 diamonds$/);
  expect(go).toHaveBeenLastCalledWith('community-merchant', { merchantId: 7 });
  await press(/^Shop 31.*not enough diamonds yet$/);
  // The second call shows that an offer the member can't afford still opens its shop.
  expect(go).toHaveBeenCalledTimes(2);
});

test('a sample offer opens the list of shops, because it has no shop', async () => {
  jest
    .spyOn(publicRepository, 'featured')
    .mockResolvedValue({ offers: DEMO_OFFERS, starterDiamonds: 100 });
  const { go, press } = await openHome();
  await press(/any hair treatment/);
  expect(go).toHaveBeenCalledWith('community-merchants');
});

test('greets the member and shows the next events and the last three redemptions', async () => {
  jest
    .spyOn(eventsRepository, 'upcoming')
    .mockResolvedValue([toUpcomingEvent({ id: 4, title: 'Hike' })]);
  // Four redemptions of 50 shillings, all dated now, so they count for this month. The savings add
  // up all four to 200, while the activity card lists only three.
  const redemptions = [1, 2, 3, 4].map((id) =>
    toRedemption({
      id,
      merchant_name: `M${id}`,
      shillings_saved: 50,
      date: new Date().toISOString(),
    }),
  );
  jest.spyOn(diamondRepository, 'redemptions').mockResolvedValue(redemptions);
  const { go, press } = await openHome();
  await press(/^Hike/);
  expect(go).toHaveBeenCalledWith('community-event', { id: 4 });
  expect(await screen.findByText(/^Hi Achieng /)).toBeTruthy();
  expect(await screen.findAllByText(/^Redeemed 0 Diamonds at M/)).toHaveLength(3);
  expect(
    screen.getByLabelText(
      /^40 diamonds ready to use, 30 of them for shops. Saved KSh 200 this month/,
    ),
  ).toBeTruthy();
});

test('shows paid rounds and exams that are still open, even after the app was closed', async () => {
  const params = { attempt_id: 7 };
  const round = { code: 'kenya', name: 'Kenyan History', fee: 0.5, sent: params };
  // The sitting starts now, and the mocked status leaves 600 seconds, hence "About 10 minutes
  // left".
  const sitting = { certificationId: 5, name: 'Shops', at: Date.now() };
  unfinishedWork.store.set({
    [unfinishedWork.nameOf('paid round 7')]: round,
    [unfinishedWork.nameOf('exam sitting')]: sitting,
  });
  const status = { success: true, in_progress: true, in_progress_seconds_left: 600 };
  jest.spyOn(api, 'certStatus').mockResolvedValue(status);
  const { go, press } = await openHome();
  await press(/^Your exam is running\. “Shops” · About 10 minutes left/);
  expect(go).toHaveBeenLastCalledWith('community-exam-intro', { certificationId: 5 });
  await press(/^Your \$0\.50 round of Kenyan History is ready/);
  // `toMatchObject` lets the route's parameters hold more than the two fields named here.
  expect(go.mock.lastCall).toMatchObject(['ready-room', { quizData: params, entryFee: 0.5 }]);
  // The first screen has to go before the second is rendered, or its labels could satisfy the next
  // search.
  screen.unmount();
  // If the status can't be read, the notice stays but says only that the exam may be running.
  jest.spyOn(api, 'certStatus').mockRejectedValue(new ReadFailed());
  await openHome();
  await screen.findByLabelText(/^Your exam may be running\. “Shops”/);
});

test('links to the pools that the member has paid for, until they end', async () => {
  const pool = { id: 7, name: 'Sport', entry_fee: 1, is_registered: true };
  const list = jest.spyOn(api, 'getPools');
  jest.spyOn(api, 'joinPool').mockResolvedValue({ success: true });
  list.mockResolvedValueOnce([pool] as never);
  await joinPool(7, 1);
  list.mockResolvedValue([{ ...pool, state: 'open', start_time_display: '18:00' }] as never);
  const { go, press } = await openHome();
  await press(/^Your \$1\.00 pool “Sport” is booked\. Start: 18:00/);
  expect(go).toHaveBeenLastCalledWith('pools');
  // The same pool moves from open to active to settled. The notice leads first to the list of
  // pools, then into play, and finally disappears.
  list.mockResolvedValue([{ ...pool, state: 'active' }] as never);
  screen.unmount();
  const secondVisit = await openHome();
  await secondVisit.press(/^Your \$1\.00 pool “Sport” has started/);
  expect(secondVisit.go).toHaveBeenLastCalledWith('pool-play', { poolId: 7, entryFee: 1 });
  list.mockResolvedValue([{ ...pool, state: 'settled' }] as never);
  screen.unmount();
  await openHome();
  // Waits for the notice to be gone, because the pool's new state arrives some time after the
  // first render.
  await waitFor(() => expect(screen.queryByLabelText(/^Your \$1\.00 pool/)).toBeNull());
});

// The three names are those under which a request can be stored. Each must lead to the same notice
// for pool 7.
test.each(['pool 7', 'squad pool', 'squad entry'])(
  'shows a place that was paid for before the app was closed: %s',
  async (name) => {
    jest.useFakeTimers();
    // Moves the fake clock inside `act`. The async form also lets promises settle between timers,
    // which the mocked reads need.
    const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
    const request = { asked: [7], key: 'a', before: [], at: Date.now() };
    unfinishedWork.store.set({ [unfinishedWork.requestName(name)]: request });
    const list = jest.spyOn(api, 'getPools').mockRejectedValue(new ReadFailed());
    render(<V1MemberHome onNavigate={jest.fn()} />);
    await pass(10_000);
    // Ten seconds after a failed read there has been no second one, so failures aren't retried in
    // quick succession.
    expect(list).toHaveBeenCalledTimes(1);
    const pool = { id: 7, name: 'Sport', entry_fee: 1, is_registered: true, state: 'open' };
    list.mockResolvedValue([pool] as never);
    await pass(5 * 60_000);
    screen.getByLabelText(/^Your \$1\.00 pool “Sport” is booked/);
    list.mockResolvedValue([{ ...pool, state: 'active' }] as never);
    // The screen stays mounted here: it has to notice the pool's start by itself within 20
    // seconds.
    await pass(20_000);
    screen.getByLabelText(/^Your \$1\.00 pool “Sport” has started/);
  },
);
