/*
 * Renders the squad, pool creation, spectating and pass screens with a mocked alert and spied
 * backend calls, then checks what the member sees and where the navigation mocks are sent. The
 * mocked alert draws nothing, so `press` works on the screen while `choose` runs the handler of a
 * button passed to the latest alert. Replies have to be set before the render or press that reads
 * them. Tests that depend on polling or delayed checks switch to fake timers, and switch back
 * before they end.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { bvAlert } from '@/services/alert';
import { Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import BattlePassScreen from './BattlePass';
import CreatePoolScreen from './CreatePool';
import { xpOf } from './pass/xp';
import SpectateScreen from './Spectate';
import SquadPoolInviteScreen from './SquadPoolInvite';

jest.mock('@/services/alert');

/**
 * These stand in for the navigation props of each screen below. They are shared between tests, so
 * `beforeEach` has to reset them before calls are counted.
 */
const frame = { onNavigate: jest.fn(), onForward: jest.fn(), onBack: jest.fn() };
/**
 * Awaiting an empty async `act` lets resolved promises run and React apply their updates, so the
 * first loaded state is on the screen afterwards.
 */
const settle = () => act(async () => undefined);
/**
 * `getByRole` throws unless exactly one button matches, so a press also proves that the button is
 * there.
 */
const press = (name: string) =>
  act(async () => {
    fireEvent.press(screen.getByRole('button', { name }));
  });
/** Presses a button of the latest alert. */
const choose = (text: string) =>
  act(async () => {
    // `lastCall` is undefined until an alert has been shown. If there is no alert or no button
    // with this text, nothing is pressed, and the expectations after it have to notice.
    const buttons = jest.mocked(bvAlert).mock.lastCall?.[2];
    buttons?.find((button) => button.text === text)?.onPress?.();
  });

const join = jest.spyOn(api, 'joinSquadByCode');
const read = jest.spyOn(api, 'getSquadData');
const create = jest.spyOn(api, 'createSquad');
const squads = jest.spyOn(api, 'getSquads');
const readState = jest.spyOn(api, 'getPoolSyncState');

beforeEach(() => {
  // `squads` and `readState` aren't in this list. The defaults below replace their earlier replies
  // instead.
  for (const mock of [bvAlert, join, read, create, ...Object.values(frame)]) {
    jest.mocked(mock).mockReset();
  }
  // With no squads in the server's list, an invitation leads to the question about money unless a
  // test sets another reply.
  squads.mockResolvedValue({ success: true, squads: [] });
  // No round counts as running from this reply, so tests about a started round replace it.
  readState.mockResolvedValue({ success: false });
});

test('joins an invited member only after they agree, and keeps the code after a refusal', async () => {
  join.mockResolvedValue({ success: false, error: 'This squad is full.' });
  render(<SquadPoolInviteScreen {...frame} params={{ code: 'SQ-1A' }} />);
  await settle();
  expect(screen.queryByText('50 USD')).toBeNull();
  expect(join).not.toHaveBeenCalled();
  // The question is already open without a press, because the code came in the params. Cancelling
  // it must leave the join request unsent.
  await choose('Cancel');
  expect(join).not.toHaveBeenCalled();
  await press('Join');
  // There is no fee in the params, so the button has no price in it. With a fee of 20 it would
  // read "Pay $20.00 & Join".
  await choose('Pay & Join');
  screen.getByText('This squad is full.');
  screen.getByDisplayValue('SQ-1A');
  // The app doesn't know the price, so the server's refusal leads to the wallet.
  jest.spyOn(api, 'getWalletBalance').mockResolvedValue({ success: true, balance: 5 } as never);
  join.mockResolvedValue({ success: false, error: 'There is not enough money in My Deposits.' });
  await act(async () => pause(600));
  await press('Join');
  await choose('Pay & Join');
  // The refusal for lack of money has opened a second alert, and `choose` now works on that one.
  await choose('Add money');
  expect(frame.onNavigate).toHaveBeenCalledWith('wallet');
  join.mockResolvedValue({ success: true, squad_id: 7 });
  // The id matches the `squad_id` of 7 from the join, so this pool supplies the paid fee. Its 200
  // becomes "$200.00" in the sentence checked at the end.
  const entry = { id: 7, entry_fee: 200, state: 'open', is_registered: true };
  jest.spyOn(api, 'getPools').mockResolvedValueOnce({ success: true, pools: [entry] });
  await act(async () => pause(600));
  await press('Join');
  await choose('Pay & Join');
  // The three requests are the full squad, the lack of money and the success. The cancelled
  // question adds none.
  expect(join).toHaveBeenCalledTimes(3);
  expect(frame.onForward).toHaveBeenCalledWith('squad-pool-invite', { squadId: 7 });
  expect(jest.mocked(bvAlert).mock.lastCall?.[1]).toContain('$200.00 has left My Deposits.');
});

test('opens the member’s own squad from its invitation, without a question', async () => {
  squads.mockResolvedValue({ success: true, squads: [{ squad_id: 7, invite_code: 'SQ-1A' }] });
  // The code is in lower case here and in upper case in the list, so the lookup has to ignore
  // case. It finds squad 7, and `useJoining` then goes forward instead of asking.
  render(<SquadPoolInviteScreen {...frame} params={{ code: 'sq-1a' }} />);
  await settle();
  expect(bvAlert).not.toHaveBeenCalled();
  expect(frame.onForward).toHaveBeenCalledWith('squad-pool-invite', { squadId: 7 });
});

test('leads members back to a squad that they have paid for, without its code', async () => {
  // Of the three entries built from this, just squad 7 should be listed. Squad 6 is settled, and
  // the last entry has no id that could be opened.
  const squad = { squad_id: 7, name: 'Quiz Night', invite_code: 'SQ-1A', entry_fee: 1 };
  squads.mockResolvedValue({
    squads: [
      { ...squad, state: 'open' },
      { ...squad, squad_id: 6, name: 'Last week', state: 'settled' },
      { name: 'Without a page' },
    ],
  });
  render(<SquadPoolInviteScreen {...frame} params={{}} />);
  await settle();
  expect(screen.queryByText(/^(Last week|Without a page)$/)).toBeNull();
  // The button's name joins the squad's name, its code and the formatted fee, so 1 is read out as
  // "$1.00 entry".
  await press('Quiz Night, SQ-1A · $1.00 entry');
  expect(frame.onNavigate).toHaveBeenCalledWith('squad-pool-invite', { squadId: 7 });
});

test('doesn’t say that places are free if they couldn’t be loaded, and still opens the round', async () => {
  squads.mockResolvedValue({ squads: [{ id: 7 }] });
  read.mockResolvedValue({ success: false, error: 'Not now.' });
  jest.spyOn(api, 'startSquad').mockResolvedValue({ success: true });
  // The squad's data fails to load, so the code on the screen can only come from the params. The
  // id is the string "7" here, but the round must be opened with the number 7.
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: '7', code: 'SQ-1A' }} />);
  await settle();
  expect(screen.queryByText(/^Squad Members/)).toBeNull();
  screen.getByText('SQ-1A');
  await press('Start Squad Pool');
  expect(frame.onForward).toHaveBeenCalledWith('pool-play', { poolId: 7 });
});

test('opens the round when the squad fills', async () => {
  // Fake timers let the test jump over the waits between reads of the squad.
  jest.useFakeTimers();
  const members = [{ name: 'Anne', status: 'joined' }, { status: 'empty' }];
  read.mockResolvedValue({ success: true, state: 'open', members });
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: 7 }} />);
  await settle();
  // One place that is taken gives "1/1". The state is still open, so a full squad alone must not
  // open the round.
  read.mockResolvedValue({ success: true, state: 'open', members: members.slice(0, 1) });
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  screen.getByText('Squad Members (1/1)');
  expect(frame.onForward).not.toHaveBeenCalled();
  read.mockResolvedValue({ success: true, state: 'active', members });
  // A minute leaves time for further reads after the state turns active. Comparing the whole list
  // of calls shows that the round is opened once and not again by a later read.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(frame.onForward.mock.calls).toEqual([['pool-play', { poolId: 7 }]]);
  // Later tests wait with `pause` in real time, which would hang on fake timers.
  jest.useRealTimers();
});

test('cancels a place in a squad after the member has agreed', async () => {
  const pools = jest.spyOn(api, 'getPools');
  // This pool gives the fee of 2 shown on the cancel button. It answers one read; later reads
  // don't get it from here.
  pools.mockResolvedValueOnce({ pools: [{ id: 7, entry_fee: 2, state: 'open' }] });
  const cancel = jest.spyOn(api, 'cancelPool').mockResolvedValue({ success: true, refunded: 2 });
  read.mockResolvedValue({ success: true, members: [{ name: 'Anne', status: 'joined' }] });
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: 7 }} />);
  await settle();
  await press('Cancel your booking and get $2.00 back');
  expect(cancel).not.toHaveBeenCalled();
  await choose('Cancel & Refund');
  // Comparing the whole list of calls checks the id and also that one request was sent, after the
  // agreement.
  expect(cancel.mock.calls).toEqual([[7]]);
  expect(jest.mocked(bvAlert).mock.lastCall?.[1]).toBe('$2.00 refunded to your wallet.');
  screen.getByText('You are not in this squad');
});

test.each([
  ['countdown', { state: 'countdown', countdown: 9 }, true],
  ['a question', { state: 'question', question: { id: 1, text: 'Where?', answers: [] } }, true],
  ['a refusal', { success: false, error: 'It starts when all places are taken.' }, false],
])('if a squad has no state, %s shows whether it started', async (_, moment, isRunning) => {
  // The squad's own reply has no state, so the screen has to judge from the sync state whether the
  // round has started. A countdown or a question means that it has, while a refusal leaves the
  // start button in place.
  read.mockResolvedValue({ success: true, members: [{ name: 'Anne', status: 'joined' }] });
  jest.spyOn(api, 'getPoolSyncState').mockResolvedValue({ success: true, ...moment });
  jest.spyOn(api, 'startSquad').mockResolvedValue({ success: false, error: 'Already started' });
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: 7 }} />);
  await settle();
  if (!isRunning) await press('Start Squad Pool');
  expect(frame.onForward.mock.calls).toEqual(isRunning ? [['pool-play', { poolId: 7 }]] : []);
  // When the round is running, no alert is shown and `lastCall` is undefined. Otherwise the
  // server's refusal to start appears as the message.
  expect(jest.mocked(bvAlert).mock.lastCall?.[1]).toBe(isRunning ? undefined : 'Already started');
});

test('opens the round after a start without a reply, and invites nobody after the round', async () => {
  jest.useFakeTimers();
  read.mockResolvedValue({ success: true, invite_code: 'SQ-1A', members: [] });
  // The state changes before the error is thrown, as if the server had started the round but its
  // reply was lost. The screen can then learn of the start only by reading the state.
  jest.spyOn(api, 'startSquad').mockImplementation(async () => {
    readState.mockResolvedValue({ success: true, state: 'countdown', countdown: 9 });
    throw new Unconfirmed('Lost');
  });
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: 7 }} />);
  await settle();
  screen.getByText('SQ-1A');
  await press('Start Squad Pool');
  await act(() => jest.advanceTimersByTimeAsync(3_000));
  expect(frame.onForward).toHaveBeenCalledWith('pool-play', { poolId: 7 });
  // The full list of titles shows that the lost reply didn't also raise an error alert.
  expect(jest.mocked(bvAlert).mock.calls.map(([title]) => title)).toEqual(['Started!']);
  // The first screen is removed while the timers are still fake, so its reads can't mix with those
  // of the second render.
  screen.unmount();
  jest.useRealTimers();
  // A completed round offers its results, and the code and the buttons for sharing it must be
  // gone.
  readState.mockResolvedValue({ success: true, state: 'completed' });
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: 7 }} />);
  await settle();
  screen.getByRole('button', { name: 'See Results' });
  expect(screen.queryByText(/SQ-1A|Copy Code|Share Invite/)).toBeNull();
});

test('doesn’t open a squad’s round because another squad has started', async () => {
  jest.useFakeTimers();
  read.mockResolvedValue({ success: true, state: 'open', members: [] });
  // The reply is lost and the state still shows no round, so the start of squad 7 stays
  // unconfirmed when the screen closes.
  jest.spyOn(api, 'startSquad').mockRejectedValue(new Unconfirmed('Lost'));
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: 7 }} />);
  await settle();
  await press('Start Squad Pool');
  await act(() => jest.advanceTimersByTimeAsync(3_000));
  screen.unmount();
  // Only squad 7 now reports a countdown, and squad 8 gets a failure. The unconfirmed start of
  // squad 7 must not open a round from the page of squad 8.
  readState.mockImplementation(async (id) => ({
    success: id === 7,
    state: 'countdown',
    countdown: 9,
  }));
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: 8 }} />);
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(frame.onForward).not.toHaveBeenCalled();
  jest.useRealTimers();
});

test('finds a squad that was joined on this phone if the server’s list leaves it out', async () => {
  // This entry has neither an id nor a code, so the list can't lead back to the squad that is
  // joined below.
  squads.mockResolvedValue({ squads: [{ members: 3 }] });
  join.mockResolvedValue({ success: true, squad_id: 7 });
  read.mockResolvedValue({ success: true, members: [] });
  render(<SquadPoolInviteScreen {...frame} params={{ code: 'sq-1a' }} />);
  await settle();
  await choose('Pay & Join');
  screen.unmount();
  render(<SquadPoolInviteScreen {...frame} params={{}} />);
  await settle();
  // The server gave no name for the squad, so the button falls back to "Squad Pool" with the code
  // from the join.
  await press('Squad Pool, SQ-1A');
  expect(frame.onNavigate).toHaveBeenCalledWith('squad-pool-invite', { squadId: 7 });
  screen.unmount();
  // The `not_entered` code means that the member has no place in the squad, so the entry
  // remembered on the phone must disappear from the list.
  read.mockResolvedValue({ success: false, error: 'Not yours.', code: 'not_entered' });
  render(<SquadPoolInviteScreen {...frame} params={{}} />);
  await settle();
  expect(screen.queryByRole('button', { name: 'Squad Pool, SQ-1A' })).toBeNull();
});

test('only lets members who are no longer in the squad join again', async () => {
  read.mockResolvedValue({ success: false, error: 'Not yours.', code: 'not_entered' });
  render(<SquadPoolInviteScreen {...frame} params={{ squadId: 7, code: 'SQ-1A', fee: 20 }} />);
  await settle();
  expect(screen.queryByRole('button', { name: /Start|Save/ })).toBeNull();
  await press('Join a Squad');
  // The squad's id is left out on purpose. With it, the next page would open the squad again
  // instead of asking about joining.
  const params = { code: 'SQ-1A', fee: 20 };
  expect(frame.onNavigate).toHaveBeenCalledWith('squad-pool-invite', params);
  screen.unmount();
  // The fee is shown if it is known.
  render(<SquadPoolInviteScreen {...frame} params={params} />);
  await settle();
  expect(jest.mocked(bvAlert).mock.lastCall?.[1]).toMatch(/^Your entry of \$20\.00 leaves/);
  join.mockResolvedValue({ success: false, error: 'Your My Deposits are too low.' });
  jest.spyOn(api, 'getWalletBalance').mockResolvedValue({ success: true, balance: 5 } as never);
  await choose('Pay $20.00 & Join');
  // The fee is used for the question, but the request carries just the code.
  expect(join).toHaveBeenCalledWith('SQ-1A');
  await choose('Add money');
  expect(frame.onNavigate).toHaveBeenLastCalledWith('wallet');
});

test('creates a pool after the member agrees to the price, and looks up a missing code', async () => {
  jest.spyOn(api, 'getCategories').mockResolvedValue([{ id: 4, name: 'Kenya' }] as never);
  create.mockResolvedValue({ success: true, squad_id: 7 });
  // The reply to `createSquad` has an id but no invite code. The code on the screen therefore has
  // to come from this second read.
  read.mockResolvedValue({ success: true, invite_code: 'SQ-1A', members: [] });
  render(<CreatePoolScreen {...frame} />);
  await settle();
  fireEvent.press(screen.getByRole('radio', { name: '$ 200, Mega' }));
  fireEvent.press(screen.getByText('10'));
  // The prize is the entry times the places: 200 × 10 = 2000.
  screen.getByText('$ 2000');
  await press('Create Pool');
  expect(create).not.toHaveBeenCalled();
  await choose('Pay $200.00 & Create');
  // The category wasn't pressed, so 4 is the one chosen from the loaded list without any input.
  expect(create).toHaveBeenCalledWith({ entry_fee: 200, required_members: 10, category_id: 4 });
  screen.getByText('SQ-1A');
  await press('Open your squad');
  expect(frame.onForward).toHaveBeenCalledWith('squad-pool-invite', expect.anything());
});

/**
 * The base row has no state. The properties passed in are spread last, so they can replace the id
 * or add a state.
 */
const row = (more = {}) => ({ id: 41, category_name: 'Kenya', ...more });

// In the first case the row without a state counts as live and the ended one doesn't, which gives
// 2. In the last case the empty `quizzes` list wins over `games`, so the count is 0 although a
// game is there.
test.each([
  ['a list', [row({ state: 'live' }), row({ id: 2, state: 'ended' }), row({ id: 3 })], '2 live'],
  ['what runs now', { live_now: [row()] }, '1 live'],
  ['one without a category', [{ id: 41, name: 'The Evening Quiz' }], 'The Evening Quiz'],
  ['the first list that is there', { quizzes: [], games: [row()] }, '0 live'],
])('shows what members can watch, from %s', async (_what, reply, count) => {
  jest.spyOn(api, 'getLiveQuizzes').mockResolvedValue(reply as never);
  render(<SpectateScreen {...frame} />);
  await act(async () => pause(20));
  screen.getByText(count);
});

// Level 2 ends at 600 XP and level 3 at 1,000, so 750 XP is 150 of 400, or 38% after rounding. The
// other cases cover coins used when there are no diamonds, XP below the start of the level (0%)
// and XP beyond its end (100%).
test.each([
  [
    { levelCode: 'L3', diamonds: 750 },
    { level: 3, title: 'Learner', nextXp: 1_000, percent: 38 },
  ],
  [{ coins: 40 }, { level: 0, title: 'Beginner', xp: 40, nextXp: 100, percent: 40 }],
  [{ levelCode: 'L12' }, { title: 'Master', nextXp: 9_100, percent: 0 }],
  [
    { level: '2', diamonds: 900 },
    { nextXp: 600, percent: 100 },
  ],
])('the XP of %j', (dashboard, expected) => {
  const emptyDashboard = { level: '', levelCode: '', diamonds: 0, coins: 0 };
  // `toMatchObject` compares just the listed properties, so a case can leave out those it isn't
  // about.
  expect(xpOf({ ...emptyDashboard, ...dashboard })).toMatchObject(expected);
});

// Level 1 ends at 300 XP, so 150 XP leaves 150 to go. From 300 on there is nothing left to count
// down, and the line must be absent.
test.each([
  [150, '150 XP to next level'],
  [300, undefined],
  [900, undefined],
])('with %s XP on level 1, the line about the next level is %s', async (coins_earned, hint) => {
  jest.spyOn(api, 'getDashboardStats').mockResolvedValue({ level_code: 'L1', coins_earned });
  render(<BattlePassScreen {...frame} />);
  await settle();
  screen.getByText('LVL 1');
  // The query returns null if the line is missing, and the optional chain turns that into the
  // undefined of the table.
  expect(screen.queryByText(/XP to next level/)?.props.children).toBe(hint);
});

test('buys the premium pass only after the member agrees', async () => {
  jest.spyOn(api, 'getDashboardStats').mockResolvedValue({ level_code: 'L1', coins_earned: 150 });
  const buy = jest.spyOn(api, 'purchaseBattlePass').mockResolvedValue({ error: 'No season.' });
  render(<BattlePassScreen {...frame} />);
  await settle();
  await press('Upgrade');
  expect(buy).not.toHaveBeenCalled();
  await choose('Upgrade');
  // The reply has an error and no `success`, and its text must reach the member unchanged.
  expect(jest.mocked(bvAlert).mock.lastCall?.slice(0, 2)).toEqual(['Error', 'No season.']);
  expect(screen.getAllByRole('button', { name: /^Claim/ })).toHaveLength(1);
  // From here on the outcome of the purchase is unknown, which differs from the refusal above.
  buy.mockRejectedValue(new Unconfirmed());
  await act(async () => pause(600));
  await press('Upgrade');
  await choose('Upgrade');
  screen.unmount();
  // A fresh render must still show the notice, so the unconfirmed purchase has to be remembered
  // outside the screen that was removed.
  render(<BattlePassScreen {...frame} />);
  await settle();
  screen.getByText(/can’t tell yet whether your Premium Pass was bought/);
});
