/*
 * Renders the whole compete screen against a faked backend, and checks what members read and where
 * their presses lead. A test puts the replies it needs into `replies`, calls `open` to render one
 * view and let its loads settle, and then looks for texts or presses something. A path without an
 * entry fails like a lost connection, so failure is the default. `beforeEach` signs Anne in and
 * empties what the tests share.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import * as clipboard from '@/platform/clipboard';
import CompeteScreen from '@/screens/compete/Compete';
import { authStore } from '@/services/auth';
import { figures } from '@/services/headerFigures';
import { pause } from '@/utils/pause';
import type { Reply } from '@/utils/reply';
import type { View } from './views';

// Jest lifts this call above the imports, so the screen and this test share one mocked module, and
// the last test can look at the calls to `copyToClipboard`.
jest.mock('@/platform/clipboard');

const [ANNE, BEN] = [11, 12];
const go = jest.fn();
const replies: Record<string, unknown> = {};
/**
 * Looks the reply up when the request is made, not when the mock is set up. That is why a test can
 * fill `replies` after `beforeEach` has run.
 */
const read = (path: string) => async () => {
  if (replies[path] === undefined) throw new Error('No connection');
  return replies[path] as Reply;
};

beforeEach(() => {
  go.mockReset();
  // The object is a constant that the mocks read from, so its keys are deleted one by one. A reply
  // that stayed would hide a failure that a later test expects.
  for (const path of Object.keys(replies)) delete replies[path];
  authStore.set({ user: { uid: ANNE, name: 'Anne' } as never, loading: false });
  jest.spyOn(api, 'getBattlesList').mockImplementation(read('battles'));
  jest.spyOn(api, 'getMyTeam').mockImplementation(read('team'));
  // The tab is the key of the reply: `replies.active` and `replies.upcoming` answer separate
  // requests.
  jest.spyOn(api, 'getTournaments').mockImplementation((tab = '') => read(tab)());
  jest.spyOn(api, 'call').mockImplementation((path) => read(path)());
  // No test sets a reply named "none", so these three reads fail in each test. The other parts of
  // the page have to work without them.
  for (const name of ['getPools', 'getPoolHistory', 'getCategories'] as const) {
    jest.spyOn(api, name).mockImplementation(read('none') as never);
  }
});

/**
 * The default `step` is a new object for each call, so nothing is carried over unless a test
 * passes the same object twice.
 */
async function open(view: View, step = {}) {
  render(
    <HistoryStep value={step}>
      <CompeteScreen initialView={view} onNavigate={go} />
    </HistoryStep>,
  );
  // Gives the mocked replies 20 ms to arrive, inside `act` so that React has applied the state
  // changes before the test looks at the screen.
  await act(async () => pause(20));
}

/**
 * Accepts a text that appears more than once, where `getByText` would throw.
 */
const expectTexts = (...texts: (string | RegExp)[]) => {
  for (const text of texts) expect(screen.queryAllByText(text)).not.toHaveLength(0);
};

// With a cut of 15%, a stake of $1 wins 2 × 1 × 0.85 = $1.70, and a stake of $2 wins $3.40. The
// duels cover a win as the opponent, where Anne's 7 comes before Ben's 4, a loss to somebody
// without a name, and a draw, which has 0 as its winner.
test('shows what a stake can win after the cut, and what past duels have paid', async () => {
  const ben = { challenger_id: BEN, challenger_name: 'Ben', opponent_name: 'Anne' };
  const anne = { challenger_id: ANNE, challenger_name: 'Anne', opponent_name: '' };
  replies['/api/battles/config'] = { config: { platform_fee_percent: 15 } };
  replies.team = { success: true };
  replies.battles = {
    stats: { total_battles: 3, wins: 0 },
    completed: [
      { ...ben, id: 1, challenger_score: 4, opponent_score: 7, winner_id: ANNE, winner_payout: 17 },
      { ...anne, id: 2, challenger_score: 3, opponent_score: 8, winner_id: BEN, wager_amount: 2 },
      { ...anne, id: 3, challenger_score: 6, opponent_score: 5, winner_id: 0, wager_amount: 2 },
    ],
  };
  await open('Duel');
  expectTexts('$1.70', 'Both stakes, minus the 15% cut', 'You are not in a team yet.', '0 teams');
  fireEvent.press(screen.getByRole('radio', { name: /^\$2\.00/ }));
  expectTexts('$3.40', '—');
  expectTexts('Ben', '7 – 4', '+$17.00', 'Opponent', '3 – 8', '−$2.00', 'Drawn', 'Refunded');
  fireEvent.press(screen.getByText('Post an open duel'));
  // Compares the full list of calls, so a second navigation or an extra argument would fail too.
  expect(go.mock.calls).toEqual([['battles-create']]);
});

test('opens the view that the member left', async () => {
  const step = {};
  await open('Overview', step);
  fireEvent.press(screen.getByRole('tab', { name: /^Duel/ }));
  screen.unmount();
  // Asks for Overview again, so only what was kept under the shared `step` can bring Duel back.
  await open('Overview', step);
  expect(screen.getByRole('tab', { name: /^Duel/ })).toBeSelected();
});

test.each([
  ['Duel', ['Could not load your duels.', 'Could not load your team.'], /not in a team|No duels/],
  ['Tournament', ['Could not load the cup'], /No cup|Host/],
  ['Friends', ['Could not load the board.'], /Nobody has|not on this week/],
] as const)(
  'if "%s" can’t be loaded, it says so, and not that there is nothing',
  async (view, messages, claim) => {
    // No replies are set, so each load fails. The pattern matches what an empty but successful
    // reply would show, which would be a false claim here.
    await open(view);
    expectTexts(...messages);
    expect(screen.queryByText(claim)).toBeNull();
  },
);

const CUP = { id: 5, name: 'Weekend Cup', total_rounds: 3, entry_fee: 2, prize_pool: 25.6 };

// Round 2 of 3 is running, so round 1 is played and the final is to come. The second prize has no
// amount. For a new cup, 64 entries of $100 make $6400: 20% is $1280, which leaves $5120, and half
// of that is $2560.
test('shows the rounds of the current cup, and the member’s new cup beside it', async () => {
  const prizes = [{ place: 1, amount: 12.8 }, { place: 2 }];
  const liveCup = { ...CUP, is_live: true, current_round: 2, my_state: 'eliminated', prizes };
  replies.active = { tournaments: [liveCup] };
  const state = { my_state: 'registered', state_label: 'Registration open' };
  replies.upcoming = { tournaments: [{ ...CUP, id: 6, name: 'My Cup', ...state }, CUP] };
  await open('Tournament');
  expectTexts(
    'Round 2 open',
    'Knocked out',
    'Played',
    'Open now',
    'Final',
    'To come',
    '$12.80',
    '$0.00',
  );
  fireEvent.press(screen.getByText('My Cup'));
  expect(go).toHaveBeenLastCalledWith('tournament-bracket', {
    tournamentId: 6,
    tournamentName: 'My Cup',
  });
  fireEvent.press(screen.getByText('$ 100'));
  fireEvent.press(screen.getByText('64'));
  expectTexts('$5120.00', '$2560.00', /20% of \$6400\.00/);
  fireEvent.press(screen.getByText('Create cup'));
  expect(go).toHaveBeenLastCalledWith('create-tournament', { fee: 100, size: 64 });
});

/**
 * The `rank` is 9 in each row although the first case expects "#3 of 3", so the place must come
 * from the order of the rows and not from this field.
 */
const row = (user_id: number, name: string, score: number, plays = 2) => ({
  user_id,
  name,
  score,
  plays,
  rank: 9,
});

// In the first case Ben is the nearest row above Anne, so the gap is 20 − 17 = 3. The others cover
// a leader, a member without a row, and an empty board.
test.each([
  [
    [row(1, 'Cy', 20), row(BEN, 'Ben', 20), row(ANNE, 'Anne', 17, 1)],
    /#3 of 3/,
    '3 correct behind Ben',
  ],
  [[row(ANNE, 'Anne', 4)], 'You are leading this board.', 'Nobody above you on this board.'],
  [[row(BEN, 'Ben', 4)], 'You are not on this week’s board yet.', /^Play a paid round/],
  [[], 'Nobody has finished a round in the last seven days.', /^Play a paid round/],
])('tells members their place on the leaderboard: %#', async (rows, line, gap) => {
  replies['/api/leaderboard'] = rows;
  await open('Friends');
  expectTexts(line, gap);
});

test('copies a link with the member’s own code, and invites nobody without a code', async () => {
  replies['/api/leaderboard'] = [];
  await open('Friends');
  // Has to come before the code is set, as it checks that there is no button without one.
  expect(screen.queryByText('Copy code')).toBeNull();
  act(() => figures.set({ ...figures.get(), referralCode: 'ANNE42' }));
  fireEvent.press(screen.getByText('Copy code'));
  await screen.findByText('Copied');
  expect(clipboard.copyToClipboard).toHaveBeenCalledWith(
    expect.stringMatching(/\/pools\?ref=ANNE42$/),
  );
});
