/*
 * Tests the list of pools and what its cards do with money. The backend calls are mocks and time
 * moves by fake timers, so a test sets a reply, presses a button, lets pass() deliver the reply,
 * and then reads the screen, the alerts or the calls. Where a member is asked first, alerts[0] is
 * the question and alerts[1] the outcome. Several tests change the list between the two, because
 * the page must act on the newest reply.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { authStore } from '@/services/auth';
import { collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import PoolsScreen from './Pools';

const list = jest.spyOn(api, 'getPools');
const join = jest.spyOn(api, 'joinPool');
const cancel = jest.spyOn(api, 'cancelPool');
const force = jest.spyOn(api, 'forceStartPool');
const wallet = jest.spyOn(api, 'getWalletBalance');
const go = jest.fn();
const alerts = collectAlerts();

beforeEach(() => {
  jest.useFakeTimers();
  for (const mock of [list, join, cancel, force, wallet, go]) mock.mockReset();
});

/**
 * Moves time and lets waiting promises settle, so pass(0) delivers a ready reply without reaching
 * the next poll.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Presses a button of the newest alert. If there is no such button nothing happens, which lets the
 * wallet test try Add money on alerts that should not offer it.
 */
const choose = (text: string) =>
  act(
    async () =>
      void alerts
        .at(-1)
        ?.buttons.find((button) => button.text === text)
        ?.onPress?.(),
  );

/**
 * 5 entries at $20 make the $100.00 prize pool that a later test expects. Tests add the state
 * themselves.
 */
const pool = { id: 4, name: 'Hourly', entry_fee: 20, entry_count: 5, sync_mode: true };

async function open(...pools: object[]) {
  list.mockResolvedValue({ success: true, pools });
  render(<PoolsScreen onNavigate={go} onBack={() => undefined} />);
  await pass(0);
}

test('shows a refusal, not an empty list', async () => {
  list.mockResolvedValue({ success: false, error: 'Pools are closed today.' });
  render(<PoolsScreen onNavigate={go} onBack={() => undefined} />);
  await pass(0);
  screen.getByText('Pools are closed today.');
  expect(screen.queryByText(/No pools scheduled/)).toBeNull();
});

// The second read comes after the 10 seconds between polls. Its failure must add a problem and
// leave the pools in place.
test('still opens a pool that was paid for if the list can’t be loaded again', async () => {
  await open({ ...pool, state: 'active', is_registered: true });
  list.mockRejectedValue(new Error('Connection lost'));
  await pass(10_000);
  screen.getByText('Connection lost');
  press(/Play Now/);
  expect(go).toHaveBeenCalledWith('pool-play', { poolId: 4, poolName: 'Hourly', syncMode: true });
});

// Holds back the second reply, changes the tier and then delivers it. Those late pools belong to
// the old tier and must be dropped. The calls also show that tier 0 is asked for as undefined.
test('never shows the pools of the last tier under another', async () => {
  await open({ ...pool, state: 'open' });
  let deliverReply = (_: object) => {};
  list.mockReturnValueOnce(new Promise((done) => (deliverReply = done)) as never);
  await pass(10_000);
  list.mockResolvedValue([] as never);
  fireEvent.press(screen.getByRole('tab', { name: '$50.00' }));
  await pass(0);
  deliverReply({ pools: [pool] });
  await pass(0);
  expect(list.mock.calls.map(([tier]) => tier)).toEqual([undefined, undefined, 50]);
  screen.getByText('No pools scheduled yet. Check back soon!');
});

// The second tap comes before the first join has its reply, while the button is still there to
// press.
test('pays for only one place after two taps', async () => {
  await open({ ...pool, state: 'active' });
  join.mockResolvedValue({ success: true });
  press(/Join & Play/);
  press(/Join & Play/);
  await pass(1000);
  expect(join.mock.calls).toEqual([[4]]);
  expect(go).toHaveBeenCalledTimes(1);
});

// The price is read again after consent and before payment. In the first row it rises from $20 to
// $25, and the card must then offer the new price. That row alone has a pattern as its why, which
// is how the last check tells it apart.
test.each([
  [{ pools: [{ ...pool, entry_fee: 25, state: 'open' }] }, /now costs \$25\.00.*not paid/],
  [{ pools: [{ ...pool, entry_fee: undefined }] }, 'We could not load what this pool costs.'],
  [{ pools: [] }, 'This pool is no longer available.'],
  [new ReadFailed('Connection lost.'), 'Connection lost.'],
])('takes no money if the pool’s price has risen or isn’t known: %j', async (reply, why) => {
  await open({ ...pool, state: 'open' });
  press('Join Pool — $20.00');
  if (reply instanceof Error) list.mockRejectedValueOnce(reply);
  else list.mockResolvedValue(reply);
  await choose('Pay $20.00 & Join');
  await pass(0);
  expect(alerts[1]).toMatchObject({ title: 'Error', message: expect.stringMatching(why) });
  expect(join).not.toHaveBeenCalled();
  const names = screen.queryAllByRole('button', { name: /^Join Pool — \$25/ });
  expect(names).toHaveLength(why instanceof RegExp ? 1 : 0);
});

// The poll at 10 seconds makes the pool active while the question is still open, so consent to a
// booking must not pay for a pool that has begun. A tap on the new button does pay.
test('takes no money if the pool has started while the member was asked', async () => {
  await open({ ...pool, state: 'open' });
  press('Join Pool — $20.00');
  list.mockResolvedValue({ pools: [{ ...pool, state: 'active' }] });
  await pass(10_000);
  await choose('Pay $20.00 & Join');
  await pass(0);
  expect(alerts[1]?.message).toBe('This pool has started. You have not paid anything.');
  expect(join).not.toHaveBeenCalled();
  join.mockResolvedValue({ success: true });
  press(/Join & Play/);
  await pass(0);
  expect(join).toHaveBeenCalledTimes(1);
});

test.each(['open', 'active'])(
  'doesn’t let members join an %s pool whose price isn’t known',
  async (state) => {
    const { entry_fee: _, ...priceless } = pool;
    await open({ ...priceless, state });
    expect(screen.queryByRole('button', { name: /Join/ })).toBeNull();
    list.mockResolvedValue({ pools: [{ ...pool, state }] });
    press('Try again');
    await pass(0);
    expect(screen.getByRole('button', { name: /Join .* \$20\.00/ })).toBeOnTheScreen();
  },
);

// The join itself changes the list, so a read made after it sees whether the member has a place.
// With a place the refusal is good news; without one it stays an error.
test.each([
  ['ALREADY registered', true, 'Already Registered'],
  ['It has already started', false, 'Error'],
])('after “%s”, the list tells whether the member has a place', async (error, isIn, title) => {
  await open({ ...pool, state: 'open' });
  join.mockImplementation(async () => {
    list.mockResolvedValue({ pools: [{ ...pool, state: 'open', is_registered: isIn }] });
    return { success: false, error };
  });
  press(/Join Pool/);
  expect(alerts[0]?.message).toContain('Prize pool: $100.00');
  await choose('Pay $20.00 & Join');
  await pass(0);
  expect(alerts[1]?.title).toBe(title);
});

const POOR = 'Not enough money';
const DEPOSITS = 'In My Deposits: $19.99';

// The fee is $20, so a deposit of 19.99 is too little and 20 is enough. The total balance of 90
// must not hide the shortfall. A low deposit doesn't decide alone: a full pool or the code
// excluded stays an error, even with $0.
test.each([
  [19.99, { error: 'Your balance is too low.' }, POOR, `Your balance is too low.\n\n${DEPOSITS}`],
  [19.99, { error: 'insufficient_balance' }, POOR, DEPOSITS],
  [19.99, {}, POOR, DEPOSITS],
  [20, { error: 'The stake is too low.' }, 'Error', 'The stake is too low.'],
  [20, {}, 'Error', 'Could not join'],
  [19.99, { error: 'This pool is full.' }, 'Error', 'This pool is full.'],
  [0, { error: 'Not enough, as you stay out.', code: 'excluded' }, 'Error', expect.anything()],
])(
  'with $%s in My Deposits, the refusal %j leads to the wallet only if money is missing',
  async (deposit_wallet, refusal, title, message) => {
    wallet.mockResolvedValue({ balance: 90, wallets: { deposit_wallet } });
    await open({ ...pool, state: 'open' });
    join.mockResolvedValue({ success: false, ...refusal });
    press(/Join Pool/);
    await choose('Pay $20.00 & Join');
    await pass(0);
    expect(alerts[1]).toMatchObject({ title, message });
    await choose('Add money');
    expect(go.mock.calls).toEqual(title === 'Error' ? [] : [['wallet']]);
  },
);

// A refund of 0 is a real amount and must not be replaced by the fee. Without an amount, the
// $20.00 fee is named.
test.each([
  [{ refunded: 0 }, '$0.00'],
  [{}, '$20.00'],
])('says how much a cancelled booking has returned: %j', async (reply, amount) => {
  await open({ ...pool, state: 'open', is_registered: true });
  cancel.mockResolvedValue({ success: true, ...reply });
  press('Cancel Booking');
  await choose('Cancel & Refund');
  await pass(0);
  expect(alerts[1]?.message).toBe(`${amount} refunded to your wallet.`);
});

// The cancel call empties the list and then fails as unconfirmed, so the sync state has to settle
// the matter. The code not_entered shows that the member is out; a completed pool or a bare
// failure leaves it open.
test.each([
  ['has left', { success: false, code: 'not_entered' }, /^\$20\.00 refunded/],
  ['has played', { success: true, state: 'completed' }, /can’t tell yet whether your place/],
  ['may have played', { success: false }, /can’t tell yet whether your place/],
])('if a pool isn’t listed after a lost reply, the member %s', async (_, moment, message) => {
  unfinishedWork.store.set({});
  await open({ ...pool, state: 'open', is_registered: true });
  jest.spyOn(api, 'getPoolSyncState').mockResolvedValue(moment);
  cancel.mockImplementation(async () => {
    list.mockResolvedValue({ success: true, pools: [] });
    throw new Unconfirmed('Lost');
  });
  press('Cancel Booking');
  await choose('Cancel & Refund');
  await pass(3000);
  expect(alerts[1]?.message).toMatch(message);
});

test('lets only staff start a pool, after a countdown of five seconds', async () => {
  const bookedPool = { ...pool, state: 'open', is_registered: true };
  await open(bookedPool);
  expect(screen.queryByText('Admin: Start Now')).toBeNull();
  screen.unmount();
  // The user changes while no screen is mounted, so the second screen starts with a staff member.
  authStore.set({ user: { id: 13, is_system: true } as never, loading: false });
  await open(bookedPool);
  force.mockResolvedValue({ success: true });
  press('Admin: Start Now');
  await choose('Force Start');
  await pass(0);
  const labels = [];
  // Checks before each second that play hasn't opened yet. After the fifth, exactly one move to it
  // is expected.
  for (let second = 0; second < 5; second += 1) {
    expect(go).not.toHaveBeenCalled();
    labels.push(screen.getByRole('timer').props['aria-label']);
    await pass(1000);
  }
  expect(labels).toEqual([5, 4, 3, 2, 1].map((left) => `${left} seconds`));
  expect(go.mock.calls).toEqual([['pool-play', { poolId: 4, poolName: 'Hourly', syncMode: true }]]);
});
