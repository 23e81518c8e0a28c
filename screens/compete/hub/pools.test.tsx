/*
 * Runs the whole Compete screen against a faked backend, and checks what the member sees, what is
 * sent and where the app navigates. Most of the cases concern money: nothing may be paid before
 * the member agrees, and a payment whose reply was lost must neither be repeated nor mistaken for
 * another. Timers are fake, so a test moves on only through pass, which open and press call for
 * it. Alerts are recorded instead of shown, and a test answers one by calling its button's
 * handler.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import CompeteScreen from '@/screens/compete/Compete';
import { type AlertButton, onAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import { statsOf } from './overview/stats';
import type { View } from './views';

const go = jest.fn();
const alerts: string[] = [];
let buttons: readonly AlertButton[] = [];
// Registered once for all the tests. The listener keeps pushing to the same array, which is why
// beforeEach empties it by its length instead of replacing it.
onAlert((alert) => {
  alerts.push(`${alert.title}: ${alert.message}`);
  buttons = alert.buttons;
});

const pools = jest.spyOn(api, 'getPools');
const categories = jest.spyOn(api, 'getCategories');
const join = jest.spyOn(api, 'joinPool');
const create = jest.spyOn(api, 'createSquad');
const joinByCode = jest.spyOn(api, 'joinSquadByCode');

beforeEach(async () => {
  jest.useFakeTimers();
  // Unfinished payments outlive a closed screen, as the lost-reply tests below rely on. Without
  // this step, one test's open payment would be taken up by the next.
  await unfinishedWork.forgetMember();
  // A reset drops recorded calls as well as queued replies, which the checks on exact calls need.
  for (const mock of [go, joinByCode]) mock.mockReset();
  alerts.length = 0;
  pools.mockResolvedValue([] as never);
  categories.mockResolvedValue([] as never);
  jest.spyOn(api, 'getSquads').mockResolvedValue({ squads: [] });
  // These requests fail unless a test says otherwise, so the screen has to cope with partly loaded
  // data in nearly every test here.
  for (const name of ['getPoolHistory', 'getBattlesList', 'getMyTeam', 'call'] as const) {
    jest.spyOn(api, name).mockRejectedValue(new Error('No connection'));
  }
  jest.spyOn(api, 'getTournaments').mockRejectedValue(new Error('No connection'));
});

/**
 * Lets promises settle between the timers, and act applies the resulting state changes before the
 * test looks at the screen.
 */
const pass = (ms = 1000) => act(() => jest.advanceTimersByTimeAsync(ms));

async function open(view: View) {
  render(<CompeteScreen initialView={view} onNavigate={go} />);
  await pass();
}

async function press(name: string | RegExp) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass();
}

/** Joins with the code in the field, and agrees to pay. */
async function joinWithCode() {
  await press('Join');
  // The price behind a code isn't known yet at this point, so the question has to name a range.
  expect(alerts.at(-1)).toMatch(/^Join this squad pool\?.*between \$0\.50 and \$200/);
  // The last button is the one that agrees. Its result is dropped, so act doesn't wait for the
  // join; the pass that follows carries it on.
  await act(async () => void buttons.at(-1)?.onPress?.());
  await pass();
}

/**
 * Has no state of its own. Tests that send it as it is still expect a Join button, so a pool
 * without a state has to count as open.
 */
const POOL = { id: 7, name: 'Sport', entry_fee: 1, entry_count: 3, max_players: 5, prize_pool: 4 };

// The last column is what a press on the button leads to: "asks" opens the payment sheet,
// "nothing" has no effect, and the others are the page that must open.
test.each([
  ['open', false, 'Open (1)', 'Join $1.00', 'asks'],
  ['open', true, 'Open (1)', 'See your booking', 'pools'],
  ['upcoming', false, 'Open (1)', 'Opens Soon', 'nothing'],
  ['active', false, 'Starting (1)', 'Locked', 'nothing'],
  ['active', true, 'Starting (1)', 'Play Now', 'pool-play'],
  ['settled', false, 'Finished (1)', 'See result', 'pool-results'],
])('a pool that is %s (joined: %s) is under %s', async (state, isIn, tab, button, target) => {
  pools.mockResolvedValue({ pools: [{ ...POOL, state, is_registered: isIn }] });
  await open('Pools');
  fireEvent.press(screen.getByRole('tab', { name: tab }));
  await press(`${button}: Sport`);
  expect(screen.queryAllByText('Pay $1.00 and join')).toHaveLength(target === 'asks' ? 1 : 0);
  expect(go.mock.calls.map(([key]) => key)).toEqual(target.startsWith('pool') ? [target] : []);
  expect(join).not.toHaveBeenCalled();
});

test('takes the entry only after the member has agreed, and shows a refusal', async () => {
  pools.mockResolvedValue({ pools: [POOL] });
  await open('Overview');
  await press('Join $1.00: Sport');
  // The refusal is queued for a single call, so the second attempt below can succeed. The sheet
  // has to be opened again for it.
  join.mockResolvedValueOnce({ success: false, error: 'Too little money.' });
  await press('Pay $1.00 and join');
  expect(alerts).toEqual(['Could not join: Too little money.']);
  expect(go).not.toHaveBeenCalled();
  await press('Join $1.00: Sport');
  join.mockResolvedValueOnce({ success: true });
  await press('Pay $1.00 and join');
  expect(go.mock.calls).toEqual([['pool-play', { poolId: 7, entryFee: 1 }]]);
});

test('asks the member to agree to the current entry, not to the one in the list', async () => {
  // The list is drawn with $0.80, and the server's price then rises to $1.00. The row keeps its
  // old label, while the sheet must ask for the new price.
  pools.mockResolvedValue({ pools: [{ ...POOL, entry_fee: 0.8 }] });
  await open('Pools');
  pools.mockResolvedValue({ pools: [POOL] });
  await press('Join $0.80: Sport');
  // A balance of 0.90 covers the listed 0.80 but not the current 1.00, so the alert is right only
  // if the current entry is what counts.
  jest.spyOn(api, 'getWalletBalance').mockResolvedValue({ success: true, balance: 0.9 } as never);
  join.mockResolvedValueOnce({ success: false, error: 'Your balance is too low.' });
  await press('Pay $1.00 and join');
  expect(alerts.at(-1)).toMatch(/^Not enough money/);
  await press('Join $0.80: Sport');
  join.mockResolvedValueOnce({ success: true });
  await press('Pay $1.00 and join');
  expect(go).toHaveBeenCalledWith('pool-play', expect.anything());
});

test('a late price doesn’t replace the one that the member is reading', async () => {
  const list = { pools: [POOL, { ...POOL, id: 8, name: 'Music', entry_fee: 20 }] };
  pools.mockResolvedValue(list);
  await open('Overview');
  // Holds back the reply for Music, while Sport is answered at once from the usual list. When the
  // late reply arrives, the sheet must still offer $1.00 and not $20.00.
  const lateReply = pendingReply<typeof list>();
  pools.mockReturnValueOnce(lateReply.promise as never);
  await press('Join $20.00: Music');
  await press('Join $1.00: Sport');
  lateReply.answer(list);
  await pass();
  screen.getByRole('button', { name: 'Pay $1.00 and join' });
});

test.each(['Overview', 'Pools'] as const)(
  '%s shows only pools that the server sent',
  async (view) => {
    await open(view);
    screen.getByText('No pools filling right now');
    // The second half needs a fresh screen, whose first load fails. An empty list and a failed
    // load must read differently, and neither may show a pool to join.
    screen.unmount();
    pools.mockRejectedValue(new Error('No connection'));
    await open(view);
    screen.getByText('Pull down to try again.');
    expect(screen.queryByText(/^Join \$/)).toBeNull();
  },
);

test('creates a squad as it was reviewed, and shows no code if the server sent none', async () => {
  categories.mockResolvedValue([{ id: 4, name: 'Kenya' }] as never);
  jest.spyOn(api, 'getSquadData').mockRejectedValue(new Error('No connection'));
  create.mockResolvedValue({ success: true, squad_id: 31 });
  await open('Pools');
  await press('$1.50');
  await press('5');
  // Five entries of $1.50 come to $7.50, of which $6.00 is the prize.
  screen.getByText('$6.00');
  await press(/^Review/);
  await press('Cancel');
  expect(create).not.toHaveBeenCalled();
  await press(/^Review/);
  await press('Create pool for $1.50');
  // The form starts with a topic that the server doesn't offer here, so the first loaded category,
  // with id 4, takes its place. One call in total shows that the cancelled review created nothing.
  expect(create.mock.calls).toEqual([[{ entry_fee: 1.5, required_members: 5, category_id: 4 }]]);
  // The text must match in full, so this fails if the notice goes on to announce a code.
  screen.getByText('Pool created.');
  await press('Go to your squad →');
  expect(go.mock.calls).toEqual([['squad-pool-invite', { squadId: 31 }]]);
  // A different choice makes a different pool.
  await press('$2.00');
  screen.getByRole('button', { name: /^Review/ });
});

test('finds the squad that was paid for after a lost reply, and then creates a new one', async () => {
  const lost = new Unconfirmed('Connection lost.');
  const squads = jest.spyOn(api, 'getSquads');
  // beforeEach leaves this mock alone, so its earlier calls are cleared here to make the count
  // further down meaningful.
  create.mockReset().mockRejectedValueOnce(lost);
  await open('Pools');
  // The next look at the squads finds none and the later ones fail, so the app can't learn whether
  // the squad was created and has to say so.
  squads.mockResolvedValueOnce({ squads: [] }).mockRejectedValue(lost);
  await press(/^Review/);
  await press('Create pool for $1.00');
  await pass(4_000);
  expect(alerts.at(-1)).toMatch(/can’t tell yet/);
  screen.unmount();

  // Matches the form's starting values, an entry of $1 and 10 taskers, and names the member as
  // host. That is how the reopened screen can recognise the squad.
  const squad = { squad_id: 31, invite_code: 'SQ-31', entry_fee: 1, required_members: 10 };
  squads.mockResolvedValue({ squads: [{ ...squad, is_host: true }] });
  await open('Pools');
  expect(alerts.at(-1)).toBe('Done: Your $1.00 squad pool was created.');
  act(() => buttons.at(-1)?.onPress?.());
  screen.getByText(/Your invite code is/);
  screen.getByText('SQ-31');
  // The squad was found and not paid for a second time.
  expect(create).toHaveBeenCalledTimes(1);
  create.mockResolvedValue({ success: true, squad_id: 32, invite_code: 'SQ-32' });
  // Changing the size clears the finished squad from the form, which brings the Review button
  // back.
  await press('5');
  await press(/^Review/);
  await press('Create pool for $1.00');
  screen.getByText('SQ-32');
});

test('doesn’t take a friend’s squad for the one that the member tried to create', async () => {
  create.mockReset().mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  await open('Pools');
  await press(/^Review/);
  await press('Create pool for $1.00');
  await pass(4_000);
  expect(alerts.at(-1)).toMatch(/can’t tell yet/);
  joinByCode.mockResolvedValue({ success: true, squad_id: 8 });
  // The friend's squad is now the only one listed, and nothing marks the member as its host. It
  // must not settle the creation that is still open.
  jest.spyOn(api, 'getSquads').mockResolvedValue({ squads: [{ id: 8 }] });
  fireEvent.changeText(screen.getByLabelText('Invite code'), 'SQ-8A');
  await joinWithCode();
  await pass(30_000);
  screen.getByText(/^Joined\./);
  // One alert says that the creation is unclear, and the other asks about joining. A third would
  // mean that squad 8 had been taken for the created one.
  expect(alerts).toHaveLength(2);
});

test('cleans a code while it is typed, and keeps a refused one for another try', async () => {
  joinByCode.mockResolvedValue({ success: false });
  await open('Pools');
  const field = screen.getByLabelText('Invite code');
  // Becomes "SQ-", which at three characters is too short for the button to work.
  fireEvent.changeText(field, 'sq-');
  await press('Join');
  expect(joinByCode).not.toHaveBeenCalled();
  fireEvent.changeText(field, 'sq 7-kd!');
  await joinWithCode();
  // The space and the exclamation mark are gone and the letters are capitals, both in the request
  // and in the field afterwards.
  expect(joinByCode.mock.calls).toEqual([['SQ7-KD']]);
  screen.getByText('No open pool with that code. Codes expire once the pool starts.');
  expect(screen.getByLabelText('Invite code').props.value).toBe('SQ7-KD');
});

test('doesn’t take a join without a reply for a join with another code', async () => {
  const lost = new Unconfirmed('Connection lost.');
  joinByCode.mockRejectedValueOnce(lost);
  jest.spyOn(api, 'getSquads').mockRejectedValueOnce(lost);
  await open('Pools');
  const field = screen.getByLabelText('Invite code');
  fireEvent.changeText(field, 'SQ-1A');
  await joinWithCode();
  await pass(4_000);
  screen.getByText(/can’t tell yet whether your place in squad SQ-1A was booked/);
  // The first squad now turns out to be booked. The attempt with SQ-2B reports that older booking
  // first, and only the attempt after it leads to squad 2.
  const squads = [{ squad_id: 1, invite_code: 'SQ-1A' }];
  jest.spyOn(api, 'getSquads').mockResolvedValue({ squads });
  joinByCode.mockResolvedValue({ success: true, squad_id: 2 });
  fireEvent.changeText(field, 'SQ-2B');
  await joinWithCode();
  expect(alerts.at(-1)).toMatch(/^Already done: Your place in squad SQ-1A was booked\. Your new/);
  await joinWithCode();
  await press('Go to your squad →');
  expect(go.mock.calls).toEqual([['squad-pool-invite', { squadId: 2 }]]);
});

test('counts streaks, and shows this month’s shillings as dollars', () => {
  jest.setSystemTime(new Date('2026-08-15T09:00:00Z'));
  const dates = [
    '2026-08-14',
    '2026-08-01',
    '2026-07-31',
    '2026-07-30',
    '2026-07-29',
    '2026-07-28',
  ];
  // The rank of 2 splits the wins into runs of two and three. Only the first two dates lie in
  // August, so 260 shillings were won this month, which at 130 to the dollar gives "2".
  const history = [1, 1, 2, 1, 1, 1].map((rank, index) => ({
    rank,
    date: dates[index] ?? '',
    won: 130,
  }));
  const money = { fmtWalletUSD: String, fromLocal: (amount: number) => amount / 130 };
  const notLoaded = { loading: false, data: undefined };
  const stats = statsOf(
    { history: { ...notLoaded, data: history }, battles: notLoaded } as never,
    money as never,
  );
  // The dash stands for the duels, which have neither data nor a load in progress.
  expect(stats.map(({ value }) => value)).toEqual([6, '—', 3, '2']);
  expect(stats[0]?.note).toBe('6 finished in the top three');
});
